/*
 * Checks how touched words become a passage and how that passage enters the text of a trace.
 * `motsDe` makes the words, `phraseDuMot` turns a touch into a selection, and `passageChoisi`
 * turns the selection into text. `modeParDefaut` needs the same words and selection, plus where
 * the lines end.
 */
import { describe, expect, test } from 'vitest';
import type { MotLu } from './page-text';
import {
  modeParDefaut,
  motQuiFinitUnePhrase,
  passageChoisi,
  phraseDuMot,
  poserLePassage,
  repereAPoser,
  selectionEntre,
} from './passage';

/** The words of a page, a text for each of its lines. */
function motsDe(...lignes: readonly string[]): MotLu[] {
  return lignes.flatMap((texte, ligne) => texte.split(' ').map((mot, rang) => ({ ligne, rang, texte: mot })));
}

const tout = (mots: readonly MotLu[]) => ({ debut: 0, fin: mots.length - 1 });

test.each([
  ['mer.', true],
  ['mer ?', true],
  ['partir…»', true],
  ['mer,', false],
  ['etc.', false],
  ['(cf.', false],
  ['J.-C.)', false],
  ['Mme', false],
])('does "%s" end a sentence: %s', (mot, fin) => {
  expect(motQuiFinitUnePhrase(mot)).toBe(fin);
});

test('touching a word takes its whole sentence', () => {
  // "M." is an abbreviation, so touching word 4 runs on to "parti." at 7 and back to 2, just after
  // "neige.". A touch at 99 is brought back to the last word, 11, which closes its sentence
  // without a full stop.
  const mots = motsDe('Il neige. Ce matin, M. Sol', 'est parti. Personne ne l’a vu');
  const phrase = (touche: number) => passageChoisi({ mots, selection: phraseDuMot(mots, touche) });
  expect(phrase(4)).toBe('Ce matin, M. Sol est parti.');
  expect(phrase(7)).toBe('Ce matin, M. Sol est parti.');
  expect(phrase(99)).toBe('Personne ne l’a vu');
  expect(phraseDuMot([], 0)).toBeNull();
  expect(selectionEntre(7, 3)).toEqual({ debut: 3, fin: 7 });
});

describe('the passage', () => {
  test.each([
    [['C’est extraor-', 'dinaire, vraiment'], 'C’est extraordinaire, vraiment'],
    [['À Saint-', 'Malo'], 'À Saint- Malo'],
    [['Déjà -', 'et encore'], 'Déjà - et encore'],
  ])('in prose, %j becomes "%s"', (lignes, passage) => {
    // A hyphen is removed when a letter stands before it and the next line starts in lower case.
    // The capital of "Malo" and the blank before the lone dash both prevent this.
    const mots = motsDe(...lignes);
    expect(passageChoisi({ mots, selection: tout(mots) })).toBe(passage);
    expect(passageChoisi({ mots, selection: tout(mots), mode: 'vers' })).toBe(lignes.join('\n'));
  });

  test('is empty without a selection', () => {
    expect(passageChoisi({ mots: motsDe('La mer'), selection: null })).toBe('');
  });

  test.each([
    [[0.4, 0.5, 0.6, 1], 'vers'],
    [[0.4, 0.5, 1, 1], 'prose'],
    [[0.4], null],
  ])('lines that end at %j look like %s', (fins, mode) => {
    // Ends below 0.75 are short, and verse needs more than half of them: 3 of 4 is enough, 2 of 4
    // stays prose.
    const mots = motsDe(...fins.map(() => 'La mer'));
    expect(modeParDefaut({ lignes: fins.map((fin) => ({ fin })), mots, selection: tout(mots) })).toBe(mode);
  });
});

test.each([
  ['into an empty text', '|', 'La mer|'],
  ['at the end, on a new line', 'Vu.|', 'Vu.\nLa mer|'],
  ['at the end, blanks left out', 'Vu.\n|  ', 'Vu.\nLa mer|'],
  ['between two words', 'Vu|ici', 'Vu La mer| ici'],
  ['between two blanks', 'Vu | ici', 'Vu La mer| ici'],
  ['at the start', '|ici', 'La mer| ici'],
])('a passage is placed %s', (_, avant, apres) => {
  // The bar marks the cursor: its index in `avant` is the cursor's place once the bar is taken
  // out.
  const pose = poserLePassage({ texte: avant.replace('|', ''), curseur: avant.indexOf('|'), passage: 'La mer' });
  expect(`${pose.texte.slice(0, pose.curseur)}|${pose.texte.slice(pose.curseur)}`).toBe(apres);
});

test('a cursor that lies nowhere in the text counts as its end', () => {
  expect(poserLePassage({ texte: 'Vu.', curseur: 9, passage: 'La mer' }).texte).toBe('Vu.\nLa mer');
});

test('a trace keeps its own page mark', () => {
  const lu = { texte: 'p. 13' };
  // A mark made of blanks counts as none, so the one that was read is given.
  expect([repereAPoser('12', lu), repereAPoser(' ', lu), repereAPoser('', null)]).toEqual([null, 'p. 13', null]);
});
