import { expect, test } from 'vitest';
import { lancer } from './launch';
import type { Document } from './phone/documents';
import { CACHE } from './phone/files';
import type { Telephone } from './reader';

const COUVERTURE = 'https://images.exemple.fr/germinal.jpg';

test('a book is looked up while the cover of another one still comes down', async () => {
  const tel = await lancer({
    bibliotheque: 'quelques-livres',
    preparer: (telephone) => void telephone.sql(`UPDATE editions SET couvertureUrl = '${COUVERTURE}' WHERE rowid = 1`),
    serveur: ({ url }) => (url.startsWith(COUVERTURE) ? { reponse: new Response('jpeg'), duree: 120_000 } : undefined),
  });
  await tel.jusquA(() => tel.reseau.demandes.some((demande) => demande.includes(COUVERTURE)));
  await tel.ouvrirLeScanner();
  await tel.montrerLeCode('9782040110109');
  await tel.voit('Le Phare de Brumeval');
});

/** Answers what lay in the cache folder before. */
async function choisirLaSauvegarde(tel: Telephone, choisie: Partial<Document>): Promise<string[]> {
  await tel.toucher(/^Réglages/);
  await tel.toucher(/^Tes livres à l’abri/);
  await tel.toucher(/^Préparer un fichier/);
  const { nom, octets } = await tel.jusquA(() => tel.partages[0]);
  tel.reglages.fichierAChoisir = { nom: nom!, contenu: octets!, duree: 20_000, ...choisie };
  const cache = tel.disque.lister(CACHE);
  await tel.toucher(/^Reprendre depuis un fichier/);
  return cache;
}

test.each<[string, Partial<Document>]>([
  ['takes its time over it', { nom: 'Ma bibliothèque, l’été (1).json' }],
  ['sends it through a pipe', { parUnTuyau: true }],
])('a backup file comes back from a drive that %s', async (_, choisie) => {
  const tel = await lancer({ bibliotheque: 'quelques-livres' });
  const cache = await choisirLaSauvegarde(tel, choisie);
  await tel.toucher('Remplacer');
  await tel.voit(/Ta bibliothèque a été remplacée : 18 livres/);
  expect(tel.disque.lister(CACHE)).toEqual(cache);
});

test.each(['tout', 'la fin'] as const)(
  'of a picked file, "%s" is missing: the reader is told, and no half of it stays',
  async (manque) => {
    const tel = await lancer({ bibliotheque: 'quelques-livres' });
    const cache = await choisirLaSauvegarde(tel, { manque });
    await tel.voit(/Vérifie qu’il est toujours là/);
    expect(tel.disque.lister(CACHE)).toEqual(cache);
  },
);
