/*
 * Covers the directory of themes, the search of a notebook by tags, the proposals made while
 * typing, and the underlining of what was found. `CARNET` is shared by the filter and proposal
 * tests, so a new trace there can change both the letters kept and the counts.
 */
import { expect, test } from 'vitest';
import { uneTrace } from '../../../tests/sample-traces';
import {
  filtrerParEtiquettes,
  ligneDuRepertoire,
  morceauxSoulignes,
  propositionsDeRecherche,
  repertoireDesThemes,
  themesEnTete,
} from './themes-and-search';
import type { EtiquetteDeRecherche } from './traces';

test('the most used themes lead, and the directory files all of them', () => {
  const themes = Object.entries({ nuit: 2, été: 2, exil: 0, 1984: 1, mer: 5 }).map(([nom, combien]) => ({
    nom,
    combien,
  }));
  // "exil" is used by no trace and is left out here, though the directory below keeps it. "été"
  // and "nuit" tie at 2 and follow the alphabet.
  expect(themesEnTete(themes).map(({ nom }) => nom)).toEqual(['mer', 'été', 'nuit', '1984']);
  // Accents do not count in the order: by character code, "été" would come after "exil".
  expect(repertoireDesThemes(themes).map(({ lettre, themes }) => `${lettre} ${themes.map(({ nom }) => nom)}`)).toEqual([
    '# 1984',
    'E été,exil',
    'M mer',
    'N nuit',
  ]);
  // These arrays hold no themes at all, so the length alone decides: 8 give no line, 9 do.
  expect(ligneDuRepertoire(Array(8))).toBeNull();
  expect(ligneDuRepertoire(Array(9))).toBe('Les 9 thèmes, de A à Z');
});

const CARNET = [
  uneTrace({ texte: 'a', livre: { titre: 'Mer', auteurs: ['Léa Hugo', 'Lea HUGO'] }, themes: ['humour'] }),
  uneTrace({ texte: 'b phare', livre: { titre: 'Nuit', auteurs: ['Léa Hugo'] }, themes: ['humour'] }),
  uneTrace({ texte: 'c phare', livre: { titre: 'La Hune' }, themes: ['humour'] }),
  uneTrace({ texte: 'd huit', livre: { titre: 'Zone' } }),
];

const livre = (titre: string): EtiquetteDeRecherche => ({ genre: 'livre', valeur: titre, cle: `B-${titre}` });
const HUGO: EtiquetteDeRecherche = { genre: 'auteur', valeur: 'Léa Hugo', cle: 'lea hugo' };
const mot = (valeur: string): EtiquetteDeRecherche => ({ genre: 'mot', valeur, cle: valeur });

test.each([
  ['two books widen each other', [livre('Mer'), livre('La Hune')], 'ac'],
  ['an author narrows them', [livre('Mer'), livre('La Hune'), HUGO], 'a'],
  ['every word is needed', [mot('Phare'), mot('hugo')], 'b'],
  ['signs alone are found everywhere', [mot('!!')], 'abcd'],
])('tags: %s', (_, etiquettes, gardees) => {
  // The first letter of its text names a trace. "b" has "phare" in its text and "hugo" in its
  // author, so words may be found in different fields.
  expect(
    filtrerParEtiquettes(CARNET, etiquettes)
      .map(({ texte }) => texte![0])
      .join(''),
  ).toBe(gardees);
});

test('books, authors and themes are proposed, then the word, and never what is already chosen', () => {
  const proposees = (...suite: Parameters<typeof propositionsDeRecherche>) =>
    propositionsDeRecherche(...suite).map(({ genre, valeur, combien }) => `${genre} ${valeur} ${combien}`);
  // The author is written twice on the first trace, yet counts 2 and not 3: traces are counted,
  // not names. The word counts 4 because "huit" in the last trace matches too.
  expect(proposees(CARNET, ' Hu')).toEqual(['livre La Hune 1', 'auteur Léa Hugo 2', 'theme humour 3', 'mot Hu 4']);
  // The chosen "HU" and "Humour" differ in case from what would be proposed, and still rule it
  // out.
  expect(proposees(CARNET, 'hu', { etiquettes: [HUGO, mot('HU'), livre('La Hune')], themes: ['Humour'] })).toEqual([]);
  expect(proposees(CARNET, 'h')).toEqual([]);
  const russes = ['Толстой', 'Лосев'].map((nom) => uneTrace({ livre: { titre: nom, auteurs: [`Лев ${nom}`] } }));
  // Equal counts follow the alphabet, so "Лосев" comes first although its trace was given second.
  expect(proposees(russes, 'лев')).toEqual(['auteur Лев Лосев 1', 'auteur Лев Толстой 1', 'mot лев 2']);
  const sixLivres = [...'abcdef'].map((lettre) => uneTrace({ livre: { titre: `Tome ${lettre}` } }));
  // After three entries, book "d" is followed at once by the word: the list stops at four books,
  // while the word still counts all 6 traces.
  expect(proposees(sixLivres, 'tome').slice(3)).toEqual(['livre Tome d 1', 'mot tome 6']);
});

test.each([
  ['L’été, Été', ['ete'], 'L’[été], [Été]'],
  ['une amitié', ['a', 'ami', 'mit'], 'une [amit]ié'],
  ['le petit, le, petit', ['le petit'], '[le petit], le, petit'],
  ['🌊 au cœur', ['coeur'], '🌊 au [cœur]'],
  ['Моя Книга', ['книга'], 'Моя [Книга]'],
  ['मेरी किताब', ['किताब'], 'मेरी [किताब]'],
])('underlining in "%s"', (texte, mots, attendu) => {
  const morceaux = morceauxSoulignes(texte, mots);
  // The brackets show where pieces begin and end: "ami" and "mit" overlap and must come out as one
  // piece, "[amit]". In "cœur", five letters searched cover four in the text, so the cuts must
  // follow the original characters.
  expect(morceaux.map(({ texte, souligne }) => (souligne ? `[${texte}]` : texte)).join('')).toBe(attendu);
});
