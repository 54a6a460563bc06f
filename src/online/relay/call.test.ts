import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { internetDe, RELAIS, RelaisDuBanc } from '../../../tests/relay';
import { adresseDe, DOCUMENTS, ecrire, lireLeTexte } from '../../phone/data/files';
import { appelerLeRelais, envoyerUnFichierAuRelais, relireUnFichierDuRelais } from './call';

let relais: RelaisDuBanc;

beforeEach(() => {
  relais = new RelaisDuBanc();
  relais.ouvrirUneSession('lea@exemple.fr', 'un');
  vi.stubGlobal('fetch', internetDe(relais));
});

afterEach(() => relais.fermer());

test.each<[string, Parameters<typeof appelerLeRelais>[1], string, string | undefined]>([
  ['without a body, it reads', {}, 'GET', undefined],
  ['with one, it sends', { corps: {}, jeton: 'un' }, 'POST', 'Bearer un'],
  ['with an empty key, it says nothing of a key', { methode: 'DELETE', jeton: '' }, 'DELETE', undefined],
])('%s', async (_, options, methode, autorisation) => {
  const recu = vi.spyOn(relais, 'repondre');
  vi.stubGlobal('fetch', internetDe(relais));
  await appelerLeRelais(`${RELAIS}/fichiers`, options);
  const demande = recu.mock.calls[0]![0];
  expect([demande.method, demande.headers.get('content-type')]).toEqual([methode, 'application/json']);
  expect(demande.headers.get('authorization') ?? undefined).toBe(autorisation);
});

test.each([
  ['an empty body', 200, ''],
  ['a page of a proxy', 404, '<html>'],
  ['half of an answer', 200, '{"a":'],
])('%s leaves the status alone', async (_, statut, corps) => {
  relais.impose.set('/sauvegarde/etat', { statut, corps });
  expect(await appelerLeRelais(`${RELAIS}/sauvegarde/etat`)).toEqual({ statut, corps: null });
});

const HORS_LIGNE = { isConnected: false };

test.each<[string, object | null, () => unknown, object]>([
  [
    'without a network nothing has left',
    HORS_LIGNE,
    () => relais.couper('/sauvegarde/etat', 'avant'),
    { raison: 'reseau' },
  ],
  [
    'with one, the relay may have acted',
    null,
    () => relais.couper('/sauvegarde/etat', 'apres'),
    { raison: 'sans-reponse' },
  ],
  [
    'so it may behind a proxy that lost it',
    null,
    () => relais.impose.set('/sauvegarde/etat', { statut: 502, corps: '<html>' }),
    { raison: 'sans-reponse' },
  ],
  ['a phone that sees no network still asks', HORS_LIGNE, () => {}, { statut: 401 }],
])('%s', async (_, network, abimer, attendu) => {
  globalThis.__PAGELIN_TELEPHONE_DU_BANC__ = { reponses: { network } };
  abimer();
  expect(await appelerLeRelais(`${RELAIS}/sauvegarde/etat`)).toMatchObject(attendu);
});

test('a photo goes up, comes back and goes away', async () => {
  const photo = adresseDe(DOCUMENTS, 'carnet-1.jpg');
  const enLigne = `${RELAIS}/fichiers/carnet-1.jpg`;
  ecrire(photo, 'octets');
  const cle = { jeton: 'un', type: 'image/jpeg' };
  await appelerLeRelais(`${RELAIS}/sauvegarde/adopter`, { ...cle, corps: { telephone: 'tel-de-lea' } });
  expect(await envoyerUnFichierAuRelais(enLigne, photo, cle)).toEqual({ statut: 200, corps: { octets: 6 } });
  ecrire(photo, 'autre chose');
  expect(await relireUnFichierDuRelais(enLigne, photo, cle)).toEqual({ fichier: photo });
  expect(lireLeTexte(photo)).toBe('octets');
  expect(await appelerLeRelais(`${RELAIS}/fichiers`, cle)).toEqual({
    statut: 200,
    corps: { fichiers: [{ nom: 'carnet-1.jpg', octets: 6 }] },
  });
  expect(await appelerLeRelais(enLigne, { ...cle, methode: 'DELETE' })).toMatchObject({ statut: 200 });
  expect(await relireUnFichierDuRelais(enLigne, photo, cle)).toMatchObject({ raison: 'reseau' });
  expect(lireLeTexte(photo)).toBe('octets');

  relais.plafonds.octetsParFichier = 5;
  expect(await envoyerUnFichierAuRelais(enLigne, photo, cle)).toEqual({ statut: 413, corps: { erreur: 'trop-lourd' } });
  vi.stubGlobal('fetch', () => Promise.reject(new TypeError('coupé')));
  expect(await envoyerUnFichierAuRelais(enLigne, photo, cle)).toEqual({ raison: 'reseau', message: 'coupé' });
});
