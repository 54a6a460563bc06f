import { expect, test } from 'vitest';
import { uneTrace } from '../../../tests/sample-traces';
import {
  cleDuRepere,
  exergueDuCarnet,
  filtrerLeCarnet,
  livresDuCarnet,
  ongletsDuCarnet,
  organiserLeCarnet,
  periodeDeLaTrace,
  periodesADessiner,
  periodesDuCarnet,
  tracesMontreesDuLivre,
} from './order-and-filters';
import { CARNET_AU_REPOS } from './traces';

/** A Wednesday. */
const MAINTENANT = new Date(2025, 2, 12, 10);

const textes = (traces: readonly { texte: string | null }[]) => traces.map(({ texte }) => texte);

test.each([
  ['Monday at midnight', new Date(2025, 2, 10).toISOString(), 'semaine', 'Cette semaine'],
  ['the Sunday before', new Date(2025, 2, 9, 23, 59).toISOString(), '2025-03', 'Mars'],
  ['eleven months back', '2024-04-15T12:00:00Z', '2024-04', 'Avril'],
  ['twelve months back', '2024-03-31T12:00:00Z', '2024-03', 'Mars 2024'],
  ['a day to come', '2026-01-01T12:00:00Z', 'semaine', 'Cette semaine'],
  ['no date to read', 'hier', 'sans-date', 'Sans date'],
])('the period of %s', (_, date, cle, titre) => {
  expect(periodeDeLaTrace(date, MAINTENANT)).toEqual({ cle, titre });
});

test('a period that is cut still counts all its traces', () => {
  const traces = ['03-11', '03-10', '02-04', '02-03', '02-02', '02-01', '01-05'].map((jour) =>
    uneTrace({ dateCreation: `2025-${jour}T12:00:00Z` }),
  );
  const periodes = periodesDuCarnet(traces, MAINTENANT);
  expect(periodesADessiner(periodes, 3).map(({ titre, lignes, combien }) => [titre, lignes.length, combien])).toEqual([
    ['Cette semaine', 2, 2],
    ['Février', 1, 4],
  ]);
  expect(periodesADessiner(periodes, 0)).toEqual([]);
  expect(periodesDuCarnet(traces, MAINTENANT, 3)).toEqual(periodes.slice(0, 2));
});

test.each([
  ['12', [0, 12]],
  ['P. 12', [0, 12]],
  ['page12', [0, 12]],
  ['p. 12-14', [0, 12]],
  ['112–113', [0, 112]],
  ['pp. 41 et 42', [0, 41]],
  ['p. 45, n. 3', [0, 45]],
  ['p. 1 024', [0, 1024]],
  ['1\u202f024-1\u202f025', [0, 1024]],
  ['45 haut', [0, 45]],
  ['45 %', [0, 45]],
  ['45 min', [0, 45]],
  ['45mn', [0, 45]],
  ['45:10', [0, 45]],
  ['1h05', [0, 65]],
  ['2 h', [0, 120]],
  ['2 heures 10', [0, 130]],
  ['1 h 12 min, la fin', [0, 72]],
  ['1:12:30', [0, 72]],
  ['Chap. 3, la fin', [1, 3]],
  ['ch. 3, p. 45', [1, 3]],
  ['3e partie', [2, 3]],
  ['Kindle 1024', [2, 1024]],
  ['page de garde', [2, Number.MAX_SAFE_INTEGER]],
  ['préface', [2, Number.MAX_SAFE_INTEGER]],
  [' ', [3, 0]],
])('the place of the mark "%s"', (repere, cle) => {
  expect(cleDuRepere(repere)).toEqual(cle);
});

test('traces of one instant go by id, and the newest is set apart until something is set', () => {
  const traces = [uneTrace({ texte: 'a' }), uneTrace({ texte: 'b', type: 'citation' })];
  expect(textes(organiserLeCarnet(traces, 'inconnu')[0]!.lignes)).toEqual(['b', 'a']);
  expect(textes(organiserLeCarnet(traces, 'ancien')[0]!.lignes)).toEqual(['a', 'b']);
  expect(organiserLeCarnet(traces, 'type').map(({ titre }) => titre)).toEqual(['Citations', 'Notes']);
  expect(organiserLeCarnet([], 'recent')).toEqual([]);
  expect(exergueDuCarnet(traces)?.texte).toBe('b');
  expect(exergueDuCarnet(traces, { affichage: 'livre' })).toBeNull();
  expect(exergueDuCarnet(traces, { etat: { ...CARNET_AU_REPOS, recherche: 'a' } })).toBeNull();
});

const DATEES = ['2025-01-01', '2025-01-02', '2025-01-02', '2025-01-03', '2025-01-04'].map((dateCreation) =>
  uneTrace({ dateCreation }),
);

test.each([
  ['as the store lists them', [4, 3, 2, 1, 0]],
  ['the oldest first', [0, 1, 2, 3, 4]],
  ['found by their book, then by their words', [3, 1, 4, 2, 0]],
  ['in no order', [2, 4, 0, 3, 1]],
  ['one alone', [2]],
])('traces are put in order, given %s', (_, places) => {
  const traces = places.map((place) => DATEES[place]!);
  const attendues = DATEES.filter((trace) => traces.includes(trace));
  expect(organiserLeCarnet(traces, 'ancien')[0]!.lignes).toEqual(attendues);
  expect(organiserLeCarnet(traces, 'recent')[0]!.lignes).toEqual(attendues.reverse());
});

test('books come by their last trace, title or author, each in the order of its pages', () => {
  const zone = { titre: 'Zone', triTitre: 'zone', triAuteur: 'abel' };
  const traces = [
    uneTrace({ livre: zone, texte: 'sans' }),
    uneTrace({ livre: { titre: 'Été' }, texte: 'été' }),
    uneTrace({ livre: zone, texte: 'chapitre', repere: 'ch. 1' }),
    uneTrace({ livre: zone, texte: 'cent', repere: '100' }),
    uneTrace({ livre: zone, texte: 'neuf', repere: 'p. 9' }),
    uneTrace({ livre: { titre: 'Mer', triTitre: 'mer', triAuteur: 'roc' } }),
  ];
  const titres = (tri: string) => livresDuCarnet(traces, tri).map(({ titre }) => titre);
  expect(titres('derniere')).toEqual(['Mer', 'Zone', 'Été']);
  expect(titres('titre')).toEqual(['Été', 'Mer', 'Zone']);
  expect(titres('auteur')).toEqual(['Zone', 'Été', 'Mer']);
  expect(textes(livresDuCarnet(traces)[1]!.lignes)).toEqual(['neuf', 'cent', 'chapitre', 'sans']);

  expect(tracesMontreesDuLivre(traces)).toEqual({ lignes: traces.slice(0, 5), toutes: 'Les 6 traces' });
  expect(tracesMontreesDuLivre(traces, { filtrePose: true })).toEqual({ lignes: traces, toutes: null });
  expect(tracesMontreesDuLivre(traces.slice(1)).toutes).toBeNull();
});

test('an author’s books come in the order of their series', () => {
  const cles = ['nuit (port 001', 'port 002', 'aube (port 003'];
  const traces = [2, 0, 1].map((place) =>
    uneTrace({
      livreId: `B${9 - place}`,
      livre: { titre: cles[place]!, triTitre: cles[place]!, triAuteur: 'sol ana' },
    }),
  );
  expect(livresDuCarnet(traces, 'auteur').map(({ titre }) => titre)).toEqual(cles);
});

const CARNET = [
  uneTrace({ texte: 'Hugo au cœur', themes: ['Été', 'mer', '🌊'] }),
  uneTrace({ texte: 'son livre', type: 'citation', livre: { auteurs: ['Léa Hugo'] }, themes: ['mer'] }),
  uneTrace({ texte: 'voix', type: 'voix', retranscription: 'Le phare', themes: ['ночь'] }),
];

test.each([
  ['one letter filters nothing', { recherche: 'z' }, ['Hugo au cœur', 'son livre', 'voix']],
  ['an author’s books come first', { recherche: 'hugo' }, ['son livre', 'Hugo au cœur']],
  ['words may be in the book and in the trace', { recherche: 'brume PHARE' }, ['voix']],
  ['a ligature is spelt out', { recherche: 'coeur' }, ['Hugo au cœur']],
  ['every theme is needed', { themes: ['ete', 'Mer'] }, ['Hugo au cœur']],
  ['a theme in another script', { themes: ['ночь'] }, ['voix']],
  ['a theme that is an emoji', { themes: ['🌊'] }, ['Hugo au cœur']],
  ['kinds', { types: ['citation', 'voix'] }, ['son livre', 'voix']],
])('filtering: %s', (_, criteres, gardees) => {
  expect(textes(filtrerLeCarnet(CARNET, criteres))).toEqual(gardees);
});

test('every kind has its tab, with or without traces', () => {
  expect(ongletsDuCarnet(CARNET, 'photo').map(({ libelle, nombre, actif }) => [libelle, nombre, actif])).toEqual([
    ['Citations', 1, false],
    ['Photos', 0, true],
    ['Notes', 1, false],
    ['Voix', 1, false],
  ]);
});
