/*
 * Pins down the rules behind the page editor: which book, themes and words it proposes, and what
 * it says or asks before a page is left. Each case passes plain objects to a function and compares
 * the result, with no state carried from one test to the next. Lists are compared whole, so their
 * order is part of what is checked.
 */
import { expect, test } from 'vitest';
import {
  laPageAChange,
  livreProposePourUneTrace,
  livresDuChoix,
  motsDuTexte,
  motsProposesPourLaPage,
  phraseDeQuitterLaPage,
  themesAvecLEcriture,
  themesProposesPourLaPage,
} from './editor';

const [SILO, BRUME] = [
  { id: 'silo', titre: 'Le Silo', auteurs: ['Ana Sol'] },
  { id: 'brume', titre: 'La Brume', auteurs: ['Paul Roc'] },
] as const;

test('a trace is proposed for the book that was open last', () => {
  // Adds the date of the last reading, where null means that none is known.
  const lu = (livre: typeof SILO | typeof BRUME, derniereLecture: string | null) => ({ ...livre, derniereLecture });
  const enCours = [lu(SILO, null), lu(BRUME, '2025-03-01T10:00:00Z')];
  // The session's book wins even over one with a reading date. Without it the dated book is taken,
  // then the first of the list when no date is known.
  expect(livreProposePourUneTrace({ seance: { livre: SILO }, enCours })?.id).toBe('silo');
  expect(livreProposePourUneTrace({ seance: {}, enCours })?.id).toBe('brume');
  expect(livreProposePourUneTrace({ enCours: [lu(SILO, null), lu(BRUME, null)] })?.id).toBe('silo');
  expect(livreProposePourUneTrace({})).toBeNull();
});

test('a book is chosen by its title or its author', () => {
  const ids = (recherche: string) =>
    livresDuChoix([SILO, BRUME], recherche)
      .map(({ id }) => id)
      .join(' ');
  // Words may come from title and author together. Both titles hold an "l", so "roc" decides the
  // second search; a blank search keeps the whole list in order.
  expect([ids('silo sol'), ids('l roc'), ids('z'), ids(' ')]).toEqual(['silo', 'brume', '', 'silo brume']);
});

test('of forty volumes, the one that is named comes first', () => {
  const volumes = [17, 7, 40, 1].map((numero) => ({ titre: `Naruto. ${numero}`, auteurs: ['Masashi Kishimoto'] }));
  // The number ranks and doesn't filter: 7 moves to the front, and 17, 40 and 1 follow in the
  // order given.
  expect(livresDuChoix(volumes, 'naruto 7').map(({ titre }) => titre)).toEqual([
    'Naruto. 7',
    'Naruto. 17',
    'Naruto. 40',
    'Naruto. 1',
  ]);
});

const NOTE = {
  type: 'note',
  texte: 'Un phare',
  repere: '12',
  photo: null,
  themes: ['mer'],
  livreId: 'silo',
  retranscription: '',
};

// Each row holds a name, the expected answer, then the kept page (null for a new one) and the page
// as it stands. Outer spaces, or an empty photo in place of null, are no change, and neither is a
// new recording; the order of themes is one.
test.each<[string, boolean, Parameters<typeof laPageAChange>]>([
  ['an empty new page', false, [null, { type: 'note', texte: ' ', themes: [] }]],
  ['a new photo alone', true, [null, { type: 'photo', photo: 'file:///a.jpg' }]],
  ['a theme alone', true, [null, { type: 'note', themes: ['mer'] }]],
  ['a kept note left as it was', false, [NOTE, { ...NOTE, texte: ' Un phare ', photo: '' }]],
  [
    'a kept voice recorded again',
    false,
    [
      { ...NOTE, type: 'voix', son: 'a' },
      { ...NOTE, type: 'voix', son: 'b' },
    ],
  ],
  [
    'its themes in another order',
    true,
    [
      { ...NOTE, themes: ['mer', 'nuit'] },
      { ...NOTE, themes: ['nuit', 'mer'] },
    ],
  ],
  [
    'another photo',
    true,
    [
      { ...NOTE, type: 'photo', photo: 'a' },
      { ...NOTE, type: 'photo', photo: 'b' },
    ],
  ],
  ['no page', false, [null, null]],
])('something to lose: %s', (_, change, page) => {
  expect(laPageAChange(...page)).toBe(change);
});

// The expected sentence also serves as the test's name. A title, when given, is worked into it,
// and a modified page speaks of changes instead.
test.each([
  ['Ta voix sur La Mer n’est pas gardée.', { type: 'voix', titre: 'La Mer' }],
  ['Ta trace n’est pas gardée.', { type: 'dessin' }],
  ['Tes changements ne sont pas gardés.', { type: 'note', modification: true }],
])('%s', (phrase, page) => {
  expect(phraseDeQuitterLaPage(page)).toBe(phrase);
});

test('the theme still in the field is kept with the others, once', () => {
  expect(themesAvecLEcriture(['mer'], ' #Voyage ')).toEqual(['mer', 'voyage']);
  // Case and accents don't make a new theme, and the spelling already there stays.
  expect(themesAvecLEcriture(['voyagé'], 'Voyage')).toEqual(['voyagé']);
  // Comparison must keep letters outside the Latin alphabet: reduced to "1", these two themes
  // would pass for one.
  expect(themesAvecLEcriture(['мир 1'], 'море 1')).toEqual(['мир 1', 'море 1']);
  expect(themesAvecLEcriture(['mer'], ' # ')).toEqual(['mer']);
});

test('themes are proposed when the text names them, or the book has them', () => {
  // `combien` grows with the rank, from 0 for "mer" to 4 for "ville", which settles the order
  // expected below.
  const themes = ['mer', 'nuit', 'exil', 'été', 'ville'].map((nom, rang) => ({ nom, combien: rang }));
  const proposer = (texte: string, plus = {}) => themesProposesPourLaPage({ texte, themes, ...plus });
  // Whole words count: the "mer" inside "amertume" proposes nothing.
  expect(proposer('L’amertume de la nuit')).toEqual(['nuit']);
  // "mer" is named but already chosen, whatever its case; "exil" comes from the book, in the
  // spelling of the known themes.
  expect(proposer('La mer', { themesDuLivre: ['Exil'], choisis: ['MER'] })).toEqual(['exil']);
  // All five are named, "ete" standing for "été", and the three with the highest `combien` stay:
  // 4, 3, 2.
  expect(proposer('Mer, nuit, exil, ete, ville')).toEqual(['ville', 'été', 'exil']);
});

test('words lose their elision and know where they stand', () => {
  // The capital of "L’" goes with the elision, so "océan" opens the sentence without one. An
  // opening quotation mark doesn't hide the start of a sentence.
  expect(motsDuTexte('L’océan dort. « Lumière ! » dit Anne-Lise')).toEqual([
    { mot: 'océan', debutDePhrase: true, majuscule: false },
    { mot: 'dort', debutDePhrase: false, majuscule: false },
    { mot: 'Lumière', debutDePhrase: true, majuscule: true },
    { mot: 'dit', debutDePhrase: false, majuscule: false },
    { mot: 'Anne-Lise', debutDePhrase: false, majuscule: true },
  ]);
});

test.each<[string, string[], string]>([
  ['four words say too little', [], 'Lumière sur océan calme'],
  [
    'names are no themes, and a first word may be one',
    ['lumière', 'océan'],
    'Lumière à Lisbonne, doucement, sur l’océan',
  ],
  ['three at most, each once', ['phare', 'brume', 'marée'], 'Phare, brume, phare, marée, tempête, aujourd’hui'],
])('%s', (_, mots, texte) => {
  // "Lisbonne" is left out for its capital inside a sentence, while "Lumière" comes first and is
  // proposed in lower case. In the last row "tempête" would be a fourth word.
  expect(motsProposesPourLaPage({ texte })).toEqual(mots);
});

test('a word that is a theme already isn’t proposed again', () => {
  const texte = 'Le phare et la brume sur la marée';
  // "Brumé" rules out "brume" despite case and accent, and "phare" is already chosen, which leaves
  // one word.
  expect(motsProposesPourLaPage({ texte, themes: [{ nom: 'Brumé' }], choisis: ['phare'] })).toEqual(['marée']);
});
