import { expect, test } from 'vitest';
import {
  comptesDesFichiersEnLigne,
  fautIlComparerLesFichiers,
  lesFichiersPeuventPartir,
  planDesFichiersEnLigne,
  porteDesFichiers,
  racineDuRelais,
  reponseALEnvoiDUnFichier,
} from './online-files';

test.each([
  ['https://relais.fr/connexion', 'https://relais.fr/fichiers'],
  [' https://relais.fr/connexion/ ', 'https://relais.fr/fichiers'],
  ['https://relais.fr/', 'https://relais.fr/fichiers'],
  ['https://relais.fr/un/chemin', ''],
  ['http://relais.fr', ''],
  ['', ''],
])('the file store of "%s"', (adresse, porte) => {
  expect(porteDesFichiers(racineDuRelais(adresse))).toBe(porte);
});

const NOMS = {
  cites: ['deux.jpg', 'ici.jpg', 'la-bas.m4a', 'nulle-part.jpg', 'trouve.jpg', 'a b.jpg'],
  surLeTelephone: ['deux.jpg', 'ici.jpg', 'trouve.jpg', 'a b.jpg'],
  enLigne: ['deux.jpg', 'la-bas.m4a', 'trouve.jpg', 'vieux.jpg', 'inconnu.jpg'],
  connus: ['deux.jpg', 'la-bas.m4a', 'vieux.jpg', 'perdu.jpg'],
};

test('one pass makes phone and relay hold the same files', () => {
  expect(planDesFichiersEnLigne(NOMS)).toEqual({
    aNoter: ['trouve.jpg'],
    aOublier: ['perdu.jpg'],
    aEffacer: ['vieux.jpg'],
    aEnvoyer: ['ici.jpg'],
    aRevenir: ['la-bas.m4a'],
    perdus: ['nulle-part.jpg'],
  });
});

test('the counts that screens show', () => {
  expect(comptesDesFichiersEnLigne(NOMS)).toEqual({
    photosEnLigne: 1,
    voixEnLigne: 1,
    photosEnAttente: 2,
    voixEnAttente: 0,
    photosARevenir: 0,
    voixARevenir: 1,
  });
});

test('one heavy file is not a full space', () => {
  expect(reponseALEnvoiDUnFichier({ statut: 413, corps: { erreur: 'trop-lourd' } })).toBe('trop-lourd');
  expect(reponseALEnvoiDUnFichier({ statut: 413, corps: null })).toBe('plafond');
  expect(reponseALEnvoiDUnFichier({ raison: 'reseau' })).toBe('relais');
  expect(reponseALEnvoiDUnFichier(null)).toBe('relais');
});

test('photos take a paid connection only when the reader said so', () => {
  expect(lesFichiersPeuventPartir({ type: 'WIFI' })).toBe(true);
  expect(lesFichiersPeuventPartir({ type: 'CELLULAR' })).toBe(false);
  expect(lesFichiersPeuventPartir({ type: 'CELLULAR', aussiSansWifi: true })).toBe(true);
  expect(lesFichiersPeuventPartir({ type: 'UNKNOWN', aussiSansWifi: true })).toBe(false);
});

test('after a failure the next pass waits, whatever the network does', () => {
  const calme = {
    actif: true,
    aRegarder: true,
    enCours: false,
    reseau: 'connecte',
    porte: 'https://r/fichiers',
  } as const;
  expect(fautIlComparerLesFichiers({ ...calme, echecLe: 0, maintenant: 100_000 })).toBe(true);
  expect(fautIlComparerLesFichiers({ ...calme, echecLe: 70_000, maintenant: 100_000 })).toBe(false);
  expect(fautIlComparerLesFichiers({ ...calme, echecLe: 40_000, maintenant: 100_000 })).toBe(true);
  expect(fautIlComparerLesFichiers({ ...calme, echecLe: 500_000, maintenant: 100_000 })).toBe(true);
  expect(fautIlComparerLesFichiers({ ...calme, porte: '', echecLe: 0, maintenant: 1 })).toBe(false);
});
