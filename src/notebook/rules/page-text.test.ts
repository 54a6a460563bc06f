/*
 * Follows a page from the phone's raw reading to the rows drawn on the screen. `page` builds a
 * reading and sends it through `resumeDeLaLecture`; such summaries go on to `lignesDUnePageLue` or
 * `lignesDesPagesLues`, whose lines feed `motsDeLaLecture` and `repereLu`. `replierUneLigne` is
 * tested apart, from bare widths. `PAGE_12` serves both the line cases and the page number cases,
 * so moving one of its frames can break either group.
 */
import { describe, expect, test } from 'vitest';
import {
  languesEnClair,
  lignesDesPagesLues,
  lignesDUnePageLue,
  motsDeLaLecture,
  type ReconnaissanceDeTexte,
  repereLu,
  replierUneLigne,
  resumeDeLaLecture,
  rienNAEteLu,
} from './page-text';

type Ligne = [texte: string, gauche: number, haut: number, droite: number, bas?: number];

/** A page as the phone reads it, in a single block. Lines are 20 pixels high. */
function reconnue(...lignes: readonly Ligne[]): ReconnaissanceDeTexte {
  const lines = lignes.map(([text, left, top, right, bottom = top + 20]) => ({
    text,
    frame: { left, top, right, bottom },
    recognizedLanguages: ['fr'],
  }));
  return { blocks: [{ lines }] };
}

const page = (...lignes: readonly Ligne[]) => resumeDeLaLecture(reconnue(...lignes));
const textes = (lignes: readonly { texte: string }[]) => lignes.map(({ texte }) => texte);

describe('what the phone recognised', () => {
  test('whatever is missing counts as nothing', () => {
    expect(resumeDeLaLecture(null)).toMatchObject({ blocs: 0, lignes: [], signesAuPlus: 0 });
    // The missing sides of the frame count as 0, which makes it 5 wide and 0 high. The blank line
    // is dropped once trimmed, but the block whose lines are null still counts in `blocs`.
    const lecture = { blocks: [{ lines: null }, { lines: [{ text: ' ' }, { text: ' Seul ', frame: { right: 5 } }] }] };
    expect(resumeDeLaLecture(lecture)).toMatchObject({
      blocs: 2,
      lignes: [{ texte: 'Seul', cadre: { gauche: 0, haut: 0, largeur: 5, hauteur: 0 }, couchee: false, langues: [] }],
      langues: new Map([['?', 1]]),
    });
  });

  test('lying and long lines are told apart, and languages counted', () => {
    // 20 wide and 200 high makes a lying line. A length of 50 is still within the limit, so the
    // line of 51 is the one counted as too long.
    const lecture = page(['La Mer', 0, 0, 20, 200], ['x'.repeat(50), 0, 0, 20], ['x'.repeat(51), 0, 0, 20]);
    expect(lecture).toMatchObject({ couchees: 1, tropLongues: 1, signesAuPlus: 51 });
    expect(languesEnClair(lecture.langues)).toBe('fr 3');
    const langues = new Map([
      ['la', 3],
      ['en', 3],
      ['fr', 12],
    ]);
    // "en" and "la" tie at 3, so the alphabet decides, not the order of the map.
    expect(languesEnClair(langues)).toBe('fr 12 · en 3 · la 3');
    expect(languesEnClair()).toBe('aucune');
  });
});

/** The second paragraph starts further right; the last line is short. */
const PAGE_12 = page(
  ['du soir.', 100, 40, 160],
  ['La mer montait', 100, 10, 300],
  ['Elle  attendait', 130, 70, 300],
  ['12', 190, 200, 210],
  ['au dos du livre', 400, 0, 420, 300],
);

describe('the lines of a page', () => {
  test('stand in reading order, with their page number, indent and end', () => {
    const lignes = lignesDUnePageLue(PAGE_12);
    expect(textes(lignes)).toEqual(['La mer montait', 'du soir.', 'Elle attendait', '12']);
    expect(lignes.map(({ numero }) => numero)).toEqual([false, false, false, true]);
    // "Elle" starts 30 past the margin, more than the mean line height of 20.
    expect(lignes.map(({ retrait }) => retrait)).toEqual([false, false, true, false]);
    // The margin is 100 and the text 200 wide, because the lying line is left out before
    // measuring. That gives (160 - 100) / 200 = 0.3, and (210 - 100) / 200 = 0.55 for the number.
    expect(lignes.map(({ fin }) => fin)).toEqual([1, 0.3, 1, 0.55]);
    expect(lignes.map(({ enHaut }) => enHaut)).toEqual([true, false, false, false]);
    // The double blank in the source line becomes one, or an empty word would push "attendait" to
    // rank 2.
    expect(motsDeLaLecture(lignes).at(-1)).toEqual({ ligne: 2, rang: 1, texte: 'attendait' });
  });

  test('two pieces at one height are one row, read from left to right', () => {
    // The middles of "a" and "b" are 14 and 10, closer than half a height (10), so they share a
    // row although "b" starts higher.
    const lignes = lignesDUnePageLue(
      page(['b', 200, 0, 300], ['d', 200, 31, 300], ['a', 0, 4, 100], ['c', 0, 30, 100]),
    );
    expect(textes(lignes)).toEqual(['a', 'b', 'c', 'd']);
  });

  test.each<[string, Ligne[], string[], boolean]>([
    [
      'a year inside the text',
      [
        ['En', 0, 0, 50],
        ['2024', 0, 30, 50],
        ['il neige.', 0, 60, 50],
      ],
      [],
      false,
    ],
    ['a number alone on its page', [['12', 0, 0, 20]], ['12'], true],
    ['nothing', [], [], true],
  ])('%s', (_, lignes, numeros, rien) => {
    // "2024" has the shape of a page number, but it is neither the first nor the last line, so it
    // stays text.
    const lues = lignesDesPagesLues([page(...lignes)]);
    expect(textes(lues.filter(({ numero }) => numero))).toEqual(numeros);
    expect(rienNAEteLu(lues)).toBe(rien);
  });
});

describe('the mark read on the photo', () => {
  const enHaut = page(['13', 190, 0, 210], ['La marée', 0, 40, 100]);
  const sansNumero = page(['La marée', 0, 40, 100]);

  test.each([
    ['on one page', [PAGE_12], 'p. 12', 'en bas de page'],
    ['from one page to the next', [PAGE_12, enHaut], 'p. 12-13', 'en bas de page'],
    ['the second page shows no number', [PAGE_12, sansNumero], 'p. 12', 'en bas de page'],
    ['at the top', [enHaut, enHaut], 'p. 13', 'en haut de page'],
  ])('%s', (_, pages, texte, ou) => {
    const lignes = lignesDesPagesLues(pages);
    const mots = motsDeLaLecture(lignes);
    // A second page without a number falls back on the first one, and two equal numbers are
    // written once.
    expect(repereLu({ lignes, mots, selection: { debut: 0, fin: mots.length - 1 } })).toEqual({ texte, ou });
  });

  test('there is none without a number on the first page, nor without a passage', () => {
    const lignes = lignesDesPagesLues([sansNumero, enHaut]);
    const mots = motsDeLaLecture(lignes);
    expect(repereLu({ lignes, mots, selection: { debut: 0, fin: 3 } })).toBeNull();
    // With no words chosen, the lowest page comes out as `Infinity`, which no line has, hence
    // null.
    expect(repereLu({ lignes, mots, selection: null })).toBeNull();
  });
});

test.each([
  ['what does not fit goes on below', [50, 50, 50], 0, ['0-2', '2-3 suite']],
  ['the first row may start further right', [50, 50, 50], 18, ['0-1', '1-2 suite', '2-3 suite']],
  ['a word too wide has a row of its own', [10, 300, 10], 0, ['0-1', '1-2 suite', '2-3 suite']],
])('%s', (_, largeurs, retrait, attendues) => {
  // 50 + 5 + 50 = 105 fits in 120, but not in the 102 left by an indent of 18. Rows that go on
  // have 120 - 36 = 84, so there two such words never fit together.
  const rangees = replierUneLigne({ largeurs, espace: 5, largeur: 120, retrait });
  expect(rangees.map(({ debut, fin, suite }) => `${debut}-${fin}${suite ? ' suite' : ''}`)).toEqual(attendues);
});
