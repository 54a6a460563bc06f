import { createServer, type RequestListener, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { adresseDe, DOCUMENTS, ecrire, existe, lireLeTexte } from '../data/files';
import { demander } from './http';
import { envoyerLeFichier, telecharger } from './transfers';

let serveur: Server;
let racine: string;

const reponses: Record<string, RequestListener> = {
  '/echo': async (demande, reponse) => {
    let corps = '';
    for await (const morceau of demande) corps += morceau;
    reponse.end(JSON.stringify([demande.method, demande.headers['x-essai'], corps]));
  },
  '/ailleurs': (_, reponse) => reponse.writeHead(302, { location: '/echo' }).end(),
  '/panne': (_, reponse) => reponse.writeHead(500).end('<html>'),
  '/muet': () => {},
  '/lent': (_, reponse) => void reponse.writeHead(200).write('le début'),
  '/tardif': (_, reponse) => {
    setTimeout(() => reponse.writeHead(200).write('le début'), 100);
    setTimeout(() => reponse.end(' et la fin'), 200);
  },
  '/coupe': (_, reponse) => {
    reponse.writeHead(200, { 'content-length': '1000' }).write('le début');
    setTimeout(() => reponse.destroy(), 20);
  },
};

beforeAll(async () => {
  serveur = createServer((demande, reponse) => reponses[demande.url ?? '']?.(demande, reponse));
  await new Promise<void>((pret) => serveur.listen(0, '127.0.0.1', pret));
  racine = `http://127.0.0.1:${(serveur.address() as AddressInfo).port}`;
});

afterAll(() => {
  serveur.closeAllConnections();
  serveur.close();
});

test('a request carries its method, headers and body, and tells where it ended', async () => {
  const demande = { methode: 'POST', entetes: { 'x-essai': 'oui' }, corps: 'été', delai: 2000 } as const;
  expect(await demander(`${racine}/echo`, demande)).toEqual({
    statut: 200,
    adresse: `${racine}/echo`,
    texte: '["POST","oui","été"]',
  });
  expect(await demander(`${racine}/ailleurs`, { delai: 2000 })).toMatchObject({ adresse: `${racine}/echo` });
});

test.each([
  ['an error page is an answer', '/panne', { statut: 500, texte: '<html>' }],
  ['no answer in time', '/muet', { raison: 'delai' }],
  ['a body that stays unfinished', '/lent', { statut: 200, texte: null }],
  ['a body cut short', '/coupe', { statut: 200, texte: null }],
])('%s', async (_, chemin, attendu) => {
  const debut = Date.now();
  expect(await demander(racine + chemin, { delai: 150 })).toMatchObject(attendu);
  expect(Date.now() - debut).toBeLessThan(1000);
});

test('an answer slow to begin leaves its body the time it needs, and no more', async () => {
  const debut = Date.now();
  const demande = { delai: 150, delaiDuCorps: 150 };
  expect(await demander(`${racine}/tardif`, demande)).toMatchObject({ statut: 200, texte: 'le début et la fin' });
  expect(Date.now() - debut).toBeGreaterThan(150);
  expect(await demander(`${racine}/lent`, demande)).toEqual({ raison: 'delai' });
  expect(await demander(`${racine}/coupe`, demande)).toMatchObject({ statut: 200, texte: null });
});

test('a machine that refuses is no network, not a time limit', async () => {
  expect(await demander('http://127.0.0.1:1/', { delai: 2000 })).toEqual({ raison: 'reseau' });
});

test('a file goes up as it is, and comes down whole or not at all', async () => {
  const photo = adresseDe(DOCUMENTS, 'carnet-1.jpg');
  ecrire(photo, 'octets');
  expect(await envoyerLeFichier(photo, `${racine}/echo`, { 'x-essai': 'oui' })).toEqual({
    statut: 200,
    texte: '["PUT","oui","octets"]',
  });
  expect(await envoyerLeFichier(adresseDe(DOCUMENTS, 'perdue.jpg'), `${racine}/echo`, {})).toHaveProperty('message');

  expect(await telecharger(`${racine}/echo`, photo)).toEqual({ fichier: photo });
  expect(lireLeTexte(photo)).toContain('GET');
  for (const chemin of ['/panne', '/coupe']) {
    const absente = adresseDe(DOCUMENTS, 'carnet-2.jpg');
    expect(await telecharger(racine + chemin, absente)).toHaveProperty('message');
    expect(existe(absente)).toBe(false);
  }
});
