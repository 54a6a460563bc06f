import { expect, test } from 'vitest';
import { uneTrace } from '../../../tests/sample-traces';
import type { EcritDeLaTrace } from '../../store/rules/records';
import { choixDeLExport } from './export-choices';
import { caseDuTableur, caseRelue } from './export-table';
import { tableurDuCarnetExporte, texteDuCarnetExporte } from './notebook-export';
import { pageDuCarnetExporte } from './notebook-page';

const CARNET = [
  uneTrace({ type: 'voix', son: 'file:///d/v.m4a?x', dureeSon: 64_600, retranscription: 'Dit', livre: { titre: '' } }),
  uneTrace({ texte: 'Un <b> ; "deux"\nlignes', dateCreation: '2024-03-31T23:30:00.000Z' }),
  uneTrace({ type: 'photo', photo: 'file:///d/ma%20page.jpg', repere: 'ch. 2' }),
  uneTrace({ type: 'citation', texte: ' - Un phare. ', repere: '12', themes: ['enfance', 'mer'] }),
];

const entier = (morceaux: Iterable<string>) => [...morceaux].join('');

test('the text goes book by book and page by page, on local days', () => {
  expect(entier(texteDuCarnetExporte(CARNET, ' Chez nous '))).toBe(`# Mon carnet

Chez nous · 4 traces · du 3 mars 2024 au 1er avril 2024

## Sans titre
Ana Sol

Voix, 1 min 05 (voix/v.m4a)
«\u00A0Dit\u00A0»
*3 mars 2024*

## La Brume
Ana Sol

«\u00A0- Un phare.\u00A0»
*p. 12 · 3 mars 2024 · enfance · mer*

![Photo](photos/ma%20page.jpg)
*ch. 2 · 3 mars 2024*

Un <b> ; "deux"
lignes
*1er avril 2024*
`);
  expect(entier(texteDuCarnetExporte([]))).toBe('# Mon carnet\n\n0 trace\n');
  expect(entier(texteDuCarnetExporte([uneTrace(), uneTrace()]))).toContain('2 notes · le 3 mars 2024');
});

test('a caption in several paragraphs, or with brackets, leaves its photo in the text', () => {
  const texte = 'La tour [nord],\n\nun soir \\';
  const photo = uneTrace({ type: 'photo', photo: 'file:///d/a.jpg', texte });
  expect(entier(texteDuCarnetExporte([photo]))).toContain(`\n![La tour nord, un soir](photos/a.jpg)\n${texte}\n`);
});

test('the table has a row a trace', () => {
  expect(entier(tableurDuCarnetExporte(CARNET)).split('\r\n')).toEqual([
    '\uFEFFtype;texte;livre;auteur;repère;date de création;thèmes;fichier;retranscription',
    'voix;;;Ana Sol;;2024-03-03;;voix/v.m4a;Dit',
    "citation;'- Un phare.;La Brume;Ana Sol;p. 12;2024-03-03;enfance · mer;;",
    'photo;;La Brume;Ana Sol;ch. 2;2024-03-03;;photos/ma page.jpg;',
    'note;"Un <b> ; ""deux""\nlignes";La Brume;Ana Sol;;2024-04-01;;;',
    '',
  ]);
});

test('whatever a reader writes of a trace is in every file of the notebook', () => {
  const ecrit: Record<Exclude<EcritDeLaTrace, 'type' | 'photo' | 'retranscriptionEtat'>, string> = {
    texte: 'Un mot',
    repere: '1 h 12',
    retranscription: 'Dit tout bas',
  };
  const carnet = [uneTrace({ type: 'voix', ...ecrit })];
  for (const fichier of [texteDuCarnetExporte, tableurDuCarnetExporte, pageDuCarnetExporte]) {
    const contenu = entier(fichier(carnet));
    for (const texte of Object.values(ecrit)) expect(contenu).toContain(texte);
  }
});

test.each([
  ['=1+1', "'=1+1"],
  ['+33', "'+33"],
  ['@ana', "'@ana"],
  ["'=déjà", "''=déjà"],
  ["'Tis", "'Tis"],
])('the cell %s never runs as a formula, and is read back as it was', (texte, ecrite) => {
  expect(caseDuTableur(texte)).toBe(ecrite);
  expect(caseRelue(ecrite)).toBe(texte);
});

test('nothing that a reader wrote becomes part of the printed page’s markup', () => {
  const livre = { titre: '<i>', auteurs: ['<i>'] };
  const traces = [...CARNET, uneTrace({ livre, repere: '<i>', themes: ['<i>'] })];
  const page = entier(pageDuCarnetExporte(traces, { signature: 'A & B' }));
  expect(page).toContain('Un &lt;b&gt; ; &quot;deux&quot;<br>lignes');
  expect(page).toContain('<div class="qui">A &amp; B</div>');
  expect(page.match(/&lt;i&gt;/g)).toHaveLength(4);
  expect(page).toContain('<div class="photo vide"></div>');
});

test('picked traces are offered in place of the shown ones', () => {
  const offerts = (...listes: Parameters<typeof choixDeLExport>) =>
    choixDeLExport(...listes).map(({ libelle, compte }) => `${libelle} ${compte}`.trim());
  expect(offerts(CARNET, [], [CARNET[0]!])).toEqual([
    'Tout le carnet 4 traces',
    'Les traces choisies 1 voix',
    'Un livre',
  ]);
  expect(offerts(CARNET, [])[1]).toBe('Ce qui est affiché 0 trace');
});
