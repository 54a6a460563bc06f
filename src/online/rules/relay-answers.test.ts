import { expect, test } from 'vitest';
import {
  decouvertesDeLaReponse,
  editionLue,
  envieAEnvoyer,
  etatDuReseau,
  laLectureEstReglee,
  laLectureSeReessaie,
  pourquoiDeLaReponse,
  raisonDuRelais,
  rechercheDeLaLecture,
  rechercheDeLaTranche,
  rechercheDuTitreSeul,
  tranchesDeLaReponse,
} from './relay-answers';

test.each([
  [null, 'inconnu'],
  [{}, 'inconnu'],
  [{ isConnected: true }, 'connecte'],
  [{ isConnected: true, isInternetReachable: false }, 'sans-reseau'],
  [{ isConnected: false }, 'sans-reseau'],
])('a phone that says %o is "%s"', (etat, mot) => {
  expect(etatDuReseau(etat)).toBe(mot);
});

test('nothing is sent without a safe address and a session', () => {
  expect(laLectureEstReglee({ adresse: 'https://r.fr/lire-couverture', jeton: 'abc' })).toBe(true);
  expect(laLectureEstReglee({ adresse: 'http://r.fr/lire-couverture', jeton: 'abc' })).toBe(false);
  expect(laLectureEstReglee({ adresse: 'https://r.fr/lire-couverture', jeton: ' ' })).toBe(false);
});

test.each<[number, unknown, string]>([
  [429, 'rien', 'rien'],
  [400, 'refus', 'rien-lu'],
  [429, undefined, 'plafond'],
  [401, undefined, 'session'],
  [413, undefined, 'reglage'],
  [500, undefined, 'ia'],
])('a refusal %i "%s" means "%s"', (statut, erreur, raison) => {
  expect(raisonDuRelais(statut, erreur)).toBe(raison);
});

test('the spines of a photo', () => {
  const tranches = [
    { titre: ' La Mer ', auteur: 'Ana', complet: true, editeur: ' Lune\n noire ', collection: '' },
    { titre: '', auteur: 'Luc', complet: true },
    { titre: ' ', auteur: null },
    'rien',
  ];
  expect(tranchesDeLaReponse({ tranches, sansTexte: '3' })).toEqual({
    tranches: [
      { titre: 'La Mer', auteur: 'Ana', complet: true, editeur: 'Lune noire' },
      { titre: '', auteur: 'Luc', complet: false },
    ],
    sansTexte: 3,
  });
  const beaucoup = Array.from({ length: 50 }, () => tranches[0]);
  expect(tranchesDeLaReponse({ tranches: beaucoup, sansTexte: 75 })).toMatchObject({ sansTexte: 40 });
  expect(tranchesDeLaReponse({ tranches: beaucoup }).tranches).toHaveLength(40);
  expect(tranchesDeLaReponse({ tranches: {}, sansTexte: 2.5 })).toEqual({ tranches: [], sansTexte: 0 });
  expect(tranchesDeLaReponse(null)).toEqual({ tranches: [], sansTexte: 0 });
  expect(editionLue({ editeur: `${'a'.repeat(199)}🌙` })).toEqual({ editeur: 'a'.repeat(199) });
});

test('the next reads, each book once and with a reason', () => {
  const prochaines = [
    { n: 2, pourquoi: ' Pour la mer. ' },
    { n: 2, pourquoi: 'Encore.' },
    { n: 0, pourquoi: 'Rien.' },
    { n: 4, pourquoi: ' ' },
    { n: 5, pourquoi: 'Pour la nuit.' },
  ];
  expect(pourquoiDeLaReponse(prochaines)).toEqual([
    { n: 2, pourquoi: 'Pour la mer.' },
    { n: 5, pourquoi: 'Pour la nuit.' },
  ]);
});

test('the discoveries of an answer', () => {
  const decouvertes = [
    { titre: 'La Mer', auteur: ' Ana ', n: -1, traits: ['x'], pourToi: ' ', naissance: 1950, pays: ' France ' },
    { titre: 'Sans auteur' },
  ];
  expect(decouvertesDeLaReponse(decouvertes)).toEqual([
    {
      titre: 'La Mer',
      auteur: 'Ana',
      titreOriginal: '',
      n: 0,
      lien: '',
      court: '',
      traits: ['x'],
      naissance: 1950,
      pays: 'France',
    },
  ]);
});

test('a wish leaves on one line, cut between two signs', () => {
  expect(envieAEnvoyer('  un livre\n qui sent   la mer ')).toBe('un livre qui sent la mer');
  expect([...envieAEnvoyer('🌙'.repeat(700))]).toHaveLength(600);
});

test('what the catalogues are asked for', () => {
  expect(rechercheDeLaTranche({ titre: 'La M…', auteur: 'Ana ...' })).toBe('La M Ana');
  expect(rechercheDuTitreSeul({ titre: 'La M…', auteur: 'Ana' })).toBe('La M');
  expect(rechercheDuTitreSeul({ titre: 'La Mer', auteur: ' ' })).toBe('');
  expect(rechercheDeLaLecture({ titre: ' La Mer ', auteur: '' })).toBe('La Mer');
});

test('only some failures are worth another try', () => {
  expect(laLectureSeReessaie({ ok: false, raison: 'delai' })).toBe(true);
  expect(laLectureSeReessaie({ ok: false, raison: 'plafond' })).toBe(false);
  expect(laLectureSeReessaie({ ok: true })).toBe(false);
});
