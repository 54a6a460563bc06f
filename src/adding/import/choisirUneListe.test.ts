import { afterEach, expect, test } from 'vitest';
import { CACHE, lister } from '../../phone/data/files';
import { choisirUneListe } from './choisirUneListe';

const ILLISIBLE = { erreur: 'Ce fichier ne se lit pas. Choisis un tableau (.csv ou .txt).' };

function poserLeFichier(contenu: string | Uint8Array | null, isConnected = true): void {
  globalThis.__PAGELIN_TELEPHONE_DU_BANC__ = {
    reponses: { 'file-picker': contenu === null ? null : { nom: 'livres.csv', contenu }, network: { isConnected } },
  };
}

afterEach(() => {
  globalThis.__PAGELIN_TELEPHONE_DU_BANC__ = undefined;
});

const TABLEAU = 'titre\tauteur\r\nL’Été à Noël — tome 1\tAndré\r\n';

/** As spreadsheets of older systems write it. */
function enUnOctet(texte: string): Uint8Array {
  const autres: Record<string, number> = { '’': 0x92, '—': 0x97 };
  return Uint8Array.from([...texte], (signe) => autres[signe] ?? signe.charCodeAt(0));
}

function enDeuxOctets(texte: string): Uint8Array {
  return Uint8Array.from(
    [...`\uFEFF${texte}`].flatMap((signe) => [signe.charCodeAt(0) & 255, signe.charCodeAt(0) >> 8]),
  );
}

test.each<[string, string | Uint8Array]>([
  ['UTF-8', TABLEAU],
  ['UTF-8 with its mark', `\uFEFF${TABLEAU}`],
  ['one byte a letter', enUnOctet(TABLEAU)],
  ['two bytes a letter', enDeuxOctets(TABLEAU)],
])('the accents of a table are read, written in %s', async (_, contenu) => {
  poserLeFichier(contenu);
  const choix = await choisirUneListe();
  expect(choix).toMatchObject({ lu: { refus: '', lignes: [{ titre: 'L’Été à Noël — tome 1', auteur: 'André' }] } });
  expect(lister(`${CACHE}DocumentPicker/`)).toEqual([]);
});

test.each<[string, string | Uint8Array | null, object]>([
  ['a closed picker says nothing', null, { annule: true }],
  ['a spreadsheet’s own file is no table', Uint8Array.from([80, 75, 3, 4, 20, 0, 6, 0]), ILLISIBLE],
  ['a film is not even read', new Uint8Array(60 * 1024 * 1024).fill(32), ILLISIBLE],
  ['an empty file is told', ' \n', { lu: { lignes: [], refus: 'Ce fichier est vide.' } }],
])('%s', async (_, contenu, attendu) => {
  poserLeFichier(contenu);
  expect(await choisirUneListe()).toEqual(attendu);
});

test('without a network, the picker does not open', async () => {
  poserLeFichier(TABLEAU, false);
  expect(await choisirUneListe()).toEqual({
    erreur: 'Pas de connexion : il faut du réseau pour chercher les livres de ta liste.',
  });
});

test('a long table lets the page draw while it is read', async () => {
  poserLeFichier(
    `titre;avis\n${Array.from({ length: 60_000 }, (_, i) => `Titre ${i};"Un avis,\nsur deux lignes"`).join('\n')}`,
  );
  const parts: number[] = [];
  let images = 0;
  const images60 = setInterval(() => {
    images += 1;
  }, 1);
  const choix = await choisirUneListe((part) => parts.push(part));
  clearInterval(images60);
  expect('lu' in choix && choix.lu.lignes.length).toBe(60_000);
  expect(parts.length).toBeGreaterThan(1);
  expect(parts).toEqual([...parts].sort((a, b) => a - b));
  expect(images).toBeGreaterThan(1);
});

test.each<[string, Uint8Array, string]>([
  [
    'one stray byte in UTF-8 spoils no accent',
    Uint8Array.from([...new TextEncoder().encode('titre;auteur\nLe Maître et Marguerite, l'), 0x92, 0x75, 0x6e]),
    'Le Maître et Marguerite, l’un',
  ],
  [
    'three single bytes that look like one letter stay three',
    enUnOctet('titre\n«\u00a0Été\u00a0»'),
    '«\u00a0Été\u00a0»',
  ],
])('%s', async (_, contenu, titre) => {
  poserLeFichier(contenu);
  expect(await choisirUneListe()).toMatchObject({ lu: { lignes: [{ titre }] } });
});
