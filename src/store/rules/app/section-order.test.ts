import { expect, test } from 'vitest';
import {
  ANCIEN_ORDRE_DE_L_ACCUEIL,
  accueilDeLEnvoi74,
  accueilDeLEnvoi75,
  accueilDeLEnvoi76,
  accueilDuCinqNovembre,
  annulerLeRetrait,
  type DispositionDeLAccueil,
  deplacerUneRubrique,
  fichesDeLaPileCeSoir,
  lignesDeLAccueil,
  lignesDeLAccueilEnReglage,
  ORDRE_DE_L_ENVOI_73,
  ORDRE_DE_L_ENVOI_74,
  ORDRE_DU_PAQUET_32,
  ordreAvecLesVisibles,
  ordreDeLAccueil,
  ordreDeLAccueilAMontrer,
  ordreDesLignesEnReglage,
  RUBRIQUES_DE_L_ACCUEIL,
  rangDUneRubrique,
  remettreUneRubrique,
  retirerUneRubrique,
  rubriquesRetirees,
  rubriquesSurLAccueil,
} from './section-order';

const PAR_DEFAUT = [...RUBRIQUES_DE_L_ACCUEIL];

test.each<[string, unknown, readonly string[]]>([
  ['nothing stored', null, PAR_DEFAUT],
  ['no list', 'lecture', PAR_DEFAUT],
  ['the first default order', ANCIEN_ORDRE_DE_L_ACCUEIL, PAR_DEFAUT],
  ['a later one', ORDRE_DE_L_ENVOI_73, PAR_DEFAUT],
  ['another one', ORDRE_DU_PAQUET_32, PAR_DEFAUT],
  [
    'a chosen order from before the pile',
    ['cartographie', 'lecture', 'trace', 'nouveauxVenus'],
    ['envies', 'cartographie', 'lecture', 'pile', 'nouveauxVenus', 'trouver'],
  ],
  [
    'an order with unknown keys and repeats',
    ['trouver', 'pile', 'lune', 'trouver', 'auFil', 3],
    ['trouver', 'pile', 'lecture', 'envies', 'cartographie', 'nouveauxVenus'],
  ],
  ['an order in which every section was dragged', [...PAR_DEFAUT].reverse(), [...PAR_DEFAUT].reverse()],
])('the order of the home page from %s', (_, stocke, ordre) => {
  expect(ordreDeLAccueil(stocke)).toEqual(ordre);
  expect(ordreDeLAccueil(ordre)).toEqual(ordre);
});

/** As the store runs them at the first launch of this release. */
function toutesLesConversions(ordre: unknown, retirees: unknown): DispositionDeLAccueil {
  const conversions = [accueilDeLEnvoi74, accueilDeLEnvoi75, accueilDeLEnvoi76, accueilDuCinqNovembre];
  return conversions.reduce<{ ordre: unknown; retirees: unknown }>(
    (disposition, convertir) => convertir(disposition.ordre, disposition.retirees),
    { ordre, retirees },
  ) as DispositionDeLAccueil;
}

test.each<[string, unknown, unknown, readonly string[], string[]]>([
  ['a new install', null, null, PAR_DEFAUT, ['nouveauxVenus']],
  ['an order never changed', ANCIEN_ORDRE_DE_L_ACCUEIL, [], PAR_DEFAUT, ['nouveauxVenus']],
  [
    'a later default order, which the first conversion no longer shows to the second',
    ORDRE_DE_L_ENVOI_74,
    ['envies'],
    ['lecture', 'pile', 'cartographie', 'envies', 'nouveauxVenus', 'trouver'],
    ['envies'],
  ],
  ['a removed pile', PAR_DEFAUT, ['pile'], PAR_DEFAUT, []],
])('the four conversions on %s', (_, ordre, retirees, nouvelOrdre, nouvellesRetirees) => {
  expect(toutesLesConversions(ordre, retirees)).toEqual({ ordre: nouvelOrdre, retirees: nouvellesRetirees });
});

test('the later conversions, for those who had the first', () => {
  expect(accueilDeLEnvoi75(ORDRE_DE_L_ENVOI_74, ['envies', 'auFil'])).toEqual({
    ordre: PAR_DEFAUT,
    retirees: ['auFil'],
  });
  expect(accueilDuCinqNovembre(PAR_DEFAUT, ['pile']).retirees).toEqual(['decouverte', 'auFil']);
});

test('only what can be removed is removed', () => {
  expect(rubriquesRetirees(['nouveauxVenus', 'lecture', 'auFil', 'auFil'])).toEqual(['auFil', 'nouveauxVenus']);
  expect(retirerUneRubrique(['nouveauxVenus'], 'envies')).toEqual(['envies', 'nouveauxVenus']);
  expect(retirerUneRubrique([], 'lecture')).toEqual([]);
  expect(annulerLeRetrait(['envies', 'auFil'], 'envies')).toEqual(['auFil']);
});

test('a section comes back last, a card comes back into the pile', () => {
  expect(remettreUneRubrique(PAR_DEFAUT, ['envies'], 'envies')).toEqual({
    ordre: ['lecture', 'pile', 'cartographie', 'nouveauxVenus', 'trouver', 'envies'],
    retirees: [],
  });
  expect(remettreUneRubrique(PAR_DEFAUT, ['auFil'], 'auFil')).toEqual({ ordre: PAR_DEFAUT, retirees: [] });
});

test('the pile goes with its last card', () => {
  expect(rubriquesSurLAccueil(PAR_DEFAUT, ['auFil'])).toContain('pile');
  expect(rubriquesSurLAccueil(PAR_DEFAUT, ['auFil', 'decouverte'])).not.toContain('pile');
});

test('a reader without books gets only a discovery found for them', () => {
  const presentes = { decouverte: true, auFil: true };
  expect(fichesDeLaPileCeSoir({ presentes })).toEqual(['auFil']);
  expect(fichesDeLaPileCeSoir({ presentes, decouverteSansLivre: true })).toEqual(['decouverte', 'auFil']);
  expect(fichesDeLaPileCeSoir({ presentes, livres: 3, retirees: ['auFil'] })).toEqual(['decouverte']);
  expect(fichesDeLaPileCeSoir({ livres: 3 })).toEqual([]);
  expect(ordreDeLAccueilAMontrer([...PAR_DEFAUT].reverse(), 0)).toEqual(PAR_DEFAUT);
});

const SANS_LA_PILE = ['lecture', 'envies', 'cartographie', 'nouveauxVenus', 'trouver'];

test('a section that isn’t on screen keeps its place', () => {
  const arrangees = ['envies', 'lecture', 'cartographie', 'nouveauxVenus', 'trouver'];
  const attendu = ['envies', 'pile', 'lecture', 'cartographie', 'nouveauxVenus', 'trouver'];
  expect(ordreAvecLesVisibles(PAR_DEFAUT, SANS_LA_PILE, arrangees)).toEqual(attendu);
  expect(deplacerUneRubrique(PAR_DEFAUT, SANS_LA_PILE, 1, -4)).toEqual(attendu);
});

test('a screen out of date never scrambles the page', () => {
  expect(ordreAvecLesVisibles(PAR_DEFAUT, SANS_LA_PILE, ['envies', 'lecture'])).toEqual(PAR_DEFAUT);
  expect(ordreAvecLesVisibles(PAR_DEFAUT, ['lecture', 'envies'], ['envies', 'trouver'])).toEqual(PAR_DEFAUT);
  for (const [de, vers] of [
    [4, 9],
    [2.5, 0],
    [5, 0],
    [-1, 0],
  ] as const) {
    expect(deplacerUneRubrique(PAR_DEFAUT, SANS_LA_PILE, de, vers)).toEqual(PAR_DEFAUT);
  }
});

test('two buttons that follow each other share a row', () => {
  expect(lignesDeLAccueil(['lecture', 'envies', 'cartographie'])).toEqual([['lecture'], ['envies', 'cartographie']]);
  expect(lignesDeLAccueil(['cartographie', 'lecture', 'envies'])).toHaveLength(3);
  expect(lignesDeLAccueil(['lecture', 'envies', 'cartographie'], true)).toHaveLength(3);
});

test('the settings list the cards in place of the pile', () => {
  const lignes = lignesDeLAccueilEnReglage(['lecture', 'pile', 'envies'], ['auFil', 'decouverte']);
  expect(lignes).toEqual(['lecture', 'decouverte', 'auFil', 'envies']);
  expect(ordreDesLignesEnReglage(lignes)).toEqual(['lecture', 'pile', 'envies']);
  expect(lignesDeLAccueilEnReglage(['lecture', 'pile'])).toEqual(['lecture']);
  expect([rangDUneRubrique(1, 6), rangDUneRubrique(3, 6)]).toEqual(['1re sur 6', '3e sur 6']);
});
