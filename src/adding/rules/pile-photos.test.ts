import { expect, test } from 'vitest';
import type { TrancheLue } from '../../online/rules/relay-answers';
import {
  type EtatDeLaPile,
  lectureRecue,
  memeTranche,
  PILE_VIDE,
  photoPartieEnLigne,
  photoPrise,
  photoRevenueDeLigne,
  photosDeLaPile,
  rangDeLaLecture,
} from './pile-photos';

function tranche(titre: string, auteur = ''): TrancheLue {
  return { titre, auteur, complet: true };
}

function lue(...tranches: TrancheLue[]) {
  return { ok: true as const, tranches, sansTexte: 0 };
}

test('one book photographed twice is one spine, shown again as just read', () => {
  let pile = lectureRecue(PILE_VIDE, lue(tranche('L’Île', 'Dupont, Jeanne'), tranche('La Mer', 'Ana Sol')));
  pile = lectureRecue(pile, lue(tranche('ÎLE', 'Jeanne Dupont')));
  expect(pile.tranches.map(({ cle, titre }) => [cle, titre])).toEqual([
    ['tranche-1', 'L’Île'],
    ['tranche-2', 'La Mer'],
  ]);
  expect(pile.dernier).toBe(pile.tranches[0]);
});

test('an author whom only the next photo shows is told of the spine that is known', () => {
  const pile = [tranche('La Mer'), tranche('LA MER', 'Michelet'), tranche('La Mer')].reduce<EtatDeLaPile>(
    (avant, une) => lectureRecue(avant, lue(une)),
    PILE_VIDE,
  );
  expect(pile.tranches).toEqual([{ cle: 'tranche-1', titre: 'LA MER', auteur: 'Michelet', complet: true }]);
});

test('a photo with nothing to read still counts; one that failed does not', () => {
  let pile = [1, 2, 3].reduce<EtatDeLaPile>(photoPrise, PILE_VIDE);
  pile = lectureRecue(pile, { ok: false, raison: 'rien-lu' });
  expect([photosDeLaPile(pile), rangDeLaLecture(pile), pile.echec]).toEqual([3, 2, 'rien-lu']);
  pile = lectureRecue(pile, null);
  expect([photosDeLaPile(pile), rangDeLaLecture(pile), pile.echec]).toEqual([2, 2, 'ia']);
  pile = lectureRecue(pile, { ok: true, tranches: [], sansTexte: 4 });
  expect(pile).toMatchObject({ sansTexte: 4, echec: null, dernier: null, finies: 3 });
});

test('a phone that could read nothing has read the photo all the same: the rest may be offered online', () => {
  const pile = lectureRecue(photoPrise(PILE_VIDE), { ok: false, raison: 'rien-lu', surLeTelephone: true });
  expect(pile).toMatchObject({ surLeTelephone: true, ratees: 0 });
});

/** A photo that the phone has read, then the relay. */
function deuxFoisLue(duTelephone: string[], duRelais: TrancheLue[], sansTexte = 0): EtatDeLaPile {
  const telephone = { ...lue(...duTelephone.map((texte) => tranche(texte))), surLeTelephone: true };
  const partie = photoPartieEnLigne(lectureRecue(photoPrise(PILE_VIDE), telephone));
  return photoRevenueDeLigne(partie, { ...lue(...duRelais), sansTexte });
}

test.each<[string, string[], TrancheLue[], string[]]>([
  [
    'takes the place of the phone’s, which keeps its key, and adds what the phone missed',
    ['ANA SOL La Mer LE PHARE', 'SOL LES NUITS II', 'VAN HAMME XIII 5 DARGAUD', 'COE NUMÉRO 11'],
    [
      ...[tranche('Neige', 'Luc Roy'), tranche('La Mer', 'Ana Sol'), tranche('Les Nuits, 2', 'Ana Sol')],
      ...[tranche('XIII, 5'), tranche('Numéro 11', 'Jonathan Coe')],
    ],
    ['1 La Mer', '2 Les Nuits, 2', '3 XIII, 5', '4 Numéro 11', '5 Neige'],
  ],
  [
    'is no part of a longer word, nor a book of someone else',
    ['BELLE DU SEIGNEUR COHEN', 'LA MER MICHELET'],
    [tranche('Elle', 'Philippe Djian'), tranche('La Mer', 'Ana Sol')],
    ['1 BELLE DU SEIGNEUR COHEN', '2 LA MER MICHELET', '3 Elle', '4 La Mer'],
  ],
  ['is that of the closest title', ['SAND ELLE ET LUI', 'ELLE'], [tranche('Elle')], ['1 SAND ELLE ET LUI', '2 Elle']],
  [
    'leaves two volumes two if it told no number',
    ['RACINE ŒUVRES I', 'RACINE ŒUVRES II'],
    [tranche('Œuvres', 'Jean Racine'), tranche('Œuvres', 'Jean Racine')],
    ['1 Œuvres', '2 RACINE ŒUVRES II'],
  ],
  [
    'knows its spine where the phone has lost a blank, or taken a letter for another',
    [
      'ALBERTCAMUS LA PESIE FOLIO',
      'MALLARMÉ POÉSIES COMPLÈTES',
      'MARÉES DE BRESI 2025 SHOM',
      'BUZZATI LE DÉSERT POCKET',
      'HUGO LES MISÉRABLES',
    ],
    [
      ...[tranche('La Peste', 'Albert Camus'), tranche('Poésies complètes', 'Arthur Rimbaud')],
      ...[tranche('Marées de Brest 2026', 'SHOM'), tranche('Le K', 'Dino Buzzati'), tranche('Misery')],
    ],
    [
      ...['1 La Peste', '2 MALLARMÉ POÉSIES COMPLÈTES', '3 MARÉES DE BRESI 2025 SHOM', '4 BUZZATI LE DÉSERT POCKET'],
      ...['5 HUGO LES MISÉRABLES', '6 Poésies complètes', '7 Marées de Brest 2026', '8 Le K', '9 Misery'],
    ],
  ],
  [
    'changes nothing if it is less than whole',
    ['ANA SOL LA MER'],
    [{ ...tranche('La M…', 'Ana Sol'), complet: false }],
    ['1 ANA SOL LA MER'],
  ],
])('a reading online %s', (_, duTelephone, duRelais, attendues) => {
  const pile = deuxFoisLue(duTelephone, duRelais);
  expect(pile).toMatchObject({ finies: 1, ratees: 0, enLigne: 0, parties: 1, surLeTelephone: true });
  expect(pile.tranches.map(({ cle, titre }) => `${cle.replace('tranche-', '')} ${titre}`)).toEqual(attendues);
  expect(photoRevenueDeLigne(pile, lue(...duRelais)).tranches, 'once more').toBe(pile.tranches);
});

test('a reading that fails online leaves the phone’s', () => {
  const partie = photoPartieEnLigne(lectureRecue(photoPrise(PILE_VIDE), lue(tranche('La Mer'))));
  expect(photoRevenueDeLigne(partie, { ok: false, raison: 'reseau' })).toEqual({ ...partie, enLigne: 0 });
});

test('the spines for which an answer had no room are counted, but for those that the phone has read', () => {
  const quarante = Array.from({ length: 40 }, (_, n) => tranche(`Carnet ${n}`));
  const restes = Array.from({ length: 9 }, (_, n) => `JOURNAL ${n}`);
  expect(lectureRecue(PILE_VIDE, { ...lue(...quarante), sansTexte: 12 }).sansTexte).toBe(12);
  expect(deuxFoisLue([], quarante, 12).sansTexte).toBe(12);
  expect(deuxFoisLue(restes, quarante, 12).sansTexte).toBe(3);
  expect(deuxFoisLue(restes, quarante.slice(1), 2).sansTexte, 'unreadable, for this answer had room').toBe(2);
});

test.each<[string, TrancheLue, TrancheLue, boolean]>([
  ['the same title by someone else', tranche('La Mer', 'Ana Sol'), tranche('La Mer', 'Paul Martin'), false],
  ['the author missing once', tranche('La Mer', 'Ana Sol'), tranche('Mer'), true],
  ['titles in another script', tranche('海と灯台'), tranche('山の手紙'), false],
  ['no title', tranche('', 'Ana Sol'), tranche('', 'Ana Sol'), false],
])('%s', (_, a, b, meme) => {
  expect(memeTranche(a, b)).toBe(meme);
});
