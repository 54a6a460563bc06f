import { beforeEach, expect, test } from 'vitest';
import { viderLaBibliotheque } from '../../../tests/library-rows';
import { unLivre } from '../../../tests/sample-books';
import { base } from '../database/base';
import { changerLaLigne } from '../database/row-writing';
import { ecrireReglage, lireReglage } from '../database/setting-rows';
import { ajouterAuCarnet } from '../notebook/traces';
import {
  acquerirLaBarre,
  aDejaEuUnLivre,
  auteursDeLaBibliotheque,
  chiffresDuHaut,
  derniersLivresAjoutes,
  garderLesRubriquesRetirees,
  garderLOrdreDeLAccueil,
  laBarreEstAcquise,
  laBaseEstVide,
  laRubriqueTrouverEstDeplacee,
  lireLesRubriquesRetirees,
  lireLOrdreDeLAccueil,
  marquerTrouverDeplacee,
} from './home';

beforeEach(viderLaBibliotheque);

const uneEnvie = () => changerLaLigne('livres', unLivre({ titre: 'Envie' }), { etatLecture: 'envie' });

const partir = (id: string) => changerLaLigne('livres', id, { plusChezMoi: '{"quoi":"donne"}' });

test('the figures count what has left, not what is only wished for', () => {
  expect(chiffresDuHaut()).toEqual({ livres: 0, aLire: 0, entrees: 0 });
  uneEnvie();
  partir(unLivre());
  changerLaLigne('livres', unLivre({ titre: 'Sans statut' }), { etatLecture: null });
  ajouterAuCarnet(unLivre({ titre: 'Lu', statut: 'Lu' }), { type: 'note', texte: 'x' });
  expect(chiffresDuHaut()).toEqual({ livres: 3, aLire: 1, entrees: 1 });
});

test('what the reader has reached stays reached when the books are gone', () => {
  expect([laBaseEstVide(), laBarreEstAcquise(), aDejaEuUnLivre()]).toEqual([true, false, false]);
  uneEnvie();
  expect([laBaseEstVide(), laBarreEstAcquise(), aDejaEuUnLivre()]).toEqual([false, true, false]);
  unLivre();
  expect(aDejaEuUnLivre()).toBe(true);
  const reglages = base.toutes<{ cle: string; valeur: string }>('SELECT * FROM reglages');
  viderLaBibliotheque();
  for (const { cle, valeur } of reglages) ecrireReglage(cle, valeur);
  expect([laBaseEstVide(), laBarreEstAcquise(), aDejaEuUnLivre()]).toEqual([true, true, true]);
});

test('the tab bar can be reached without a book', () => {
  acquerirLaBarre();
  expect(laBarreEstAcquise()).toBe(true);
});

test('the last books added come first, those without a date last', () => {
  unLivre({ titre: 'Ancien', pages: 120 }, '2024-01-01T00:00:00.000Z');
  partir(unLivre({ titre: 'Récent' }, '2026-01-01T00:00:00.000Z'));
  changerLaLigne('livres', unLivre({ titre: 'Sans date' }), { dateAjout: null });
  uneEnvie();
  expect(derniersLivresAjoutes(5).map(({ titre }) => titre)).toEqual(['Récent', 'Ancien', 'Sans date']);
  expect(derniersLivresAjoutes(2)[1]).toMatchObject({
    titre: 'Ancien',
    pages: 120,
    auteurs: ['Ana Sol'],
    triTitre: 'ancien',
  });
});

test('the persons of the library come with their books', () => {
  const [zone, aube] = ['Zone', 'Aube'].map((titre) => unLivre({ titre, statut: 'Lu' }));
  changerLaLigne('livres', unLivre({ titre: 'Envie', auteur: 'Bo Lin' }), { etatLecture: 'envie' });
  expect(auteursDeLaBibliotheque()).toMatchObject([
    {
      nomAffichage: 'Ana Sol',
      livres: [
        { id: aube, titre: 'Aube', etatLecture: 'Lu' },
        { id: zone, titre: 'Zone', etatLecture: 'Lu' },
      ],
    },
  ]);
});

// ---------------------------------------------------------------------------
// Sections
// ---------------------------------------------------------------------------

const ORDRE_PAR_DEFAUT = ['lecture', 'pile', 'envies', 'cartographie', 'nouveauxVenus', 'trouver'];

const CONVERSIONS = ['accueilDeLEnvoi74', 'accueilDeLEnvoi75', 'accueilDeLEnvoi76', 'accueilDuCinqNovembre'];

test('a new home page has the default sections', () => {
  expect(lireLOrdreDeLAccueil()).toEqual(ORDRE_PAR_DEFAUT);
  expect(lireLesRubriquesRetirees()).toEqual(['nouveauxVenus']);
  expect(CONVERSIONS.map((marque) => lireReglage(marque, null))).toEqual(['oui', 'oui', 'oui', 'oui']);
  // Put back by the reader, it is not removed again.
  garderLesRubriquesRetirees([]);
  expect(lireLesRubriquesRetirees()).toEqual([]);
});

test.each<[string, string[], string | null, string | null, string[], string[]]>([
  [
    'a pile removed whole is removed card by card',
    CONVERSIONS.slice(0, 3),
    null,
    '["pile"]',
    ORDRE_PAR_DEFAUT,
    ['decouverte', 'auFil'],
  ],
  [
    'an order that was chosen stays',
    CONVERSIONS,
    '["trouver","pile"]',
    '["envies"]',
    ['trouver', 'pile', 'lecture', 'envies', 'cartographie', 'nouveauxVenus'],
    ['envies'],
  ],
  ['a damaged one is forgotten', CONVERSIONS, '["trouver"', '{}', ORDRE_PAR_DEFAUT, []],
  [
    'unknown sections are left out',
    CONVERSIONS,
    '[]',
    '["envies","x","decouverte","envies"]',
    ORDRE_PAR_DEFAUT,
    ['decouverte', 'envies'],
  ],
])('%s', (_, faites, ordre, retirees, ordreLu, retireesLues) => {
  for (const marque of faites) ecrireReglage(marque, 'oui');
  ecrireReglage('ordreDeLAccueil', ordre);
  ecrireReglage('rubriquesRetirees', retirees);
  expect(lireLesRubriquesRetirees()).toEqual(retireesLues);
  expect(lireLOrdreDeLAccueil()).toEqual(ordreLu);
  expect(lireReglage('deTesAuteurs', null)).toBe(retireesLues.includes('auFil') ? 'non' : null);
});

test('the card "auFil" and its switch tell the same choice', () => {
  garderLesRubriquesRetirees(['auFil', 'envies']);
  expect(lireReglage('deTesAuteurs', null)).toBe('non');
  ecrireReglage('rubriquesRetirees', '["envies"]');
  expect(lireLesRubriquesRetirees()).toContain('auFil');
  garderLesRubriquesRetirees(['envies']);
  expect(lireLesRubriquesRetirees()).not.toContain('auFil');
});

test('the order that the reader gave is kept', () => {
  lireLOrdreDeLAccueil();
  garderLOrdreDeLAccueil(['trouver', 'pile', 'lecture']);
  expect(lireLOrdreDeLAccueil().slice(0, 3)).toEqual(['trouver', 'pile', 'lecture']);
  expect(laRubriqueTrouverEstDeplacee()).toBe(false);
  marquerTrouverDeplacee();
  expect(laRubriqueTrouverEstDeplacee()).toBe(true);
});
