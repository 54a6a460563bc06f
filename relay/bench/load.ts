import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { Readable } from 'node:stream';
import Database from 'libsql';
import type { Processus } from '../tests/process';
import {
  commencer,
  copieApres,
  type Dire,
  desLecteurs,
  Faute,
  type Ligne,
  memesCopies,
  restaurer,
  reussir,
  unDossier,
} from './phones';

const TELEPHONES = 50;
/** After that a phone gives up. */
const ATTENTE_DU_TELEPHONE = 20_000;
const FOIS_LE_SQL_AU_PLUS = 3;
/** Of what was carried more. The garbage collector alone makes the memory come and go by some tens of megabytes. */
const PART_EN_MEMOIRE_AU_PLUS = 0.1;

async function duree(faire: () => unknown): Promise<number> {
  const debut = performance.now();
  await faire();
  return performance.now() - debut;
}

const milieu = (temps: number[]) => temps.sort((a, b) => a - b)[temps.length >> 1]!;

/** The same rows under other keys. */
const variante = (lot: readonly Ligne[], rang: number) =>
  lot.map((ligne) => ({ ...ligne, cle: `${rang}${ligne.cle}` }));

export async function mesurerLAffluence(dire: Dire, lots: readonly Ligne[][]): Promise<void> {
  const { jetons, lancer } = desLecteurs(TELEPHONES);
  const relais = await lancer();
  const attentes: number[] = [];
  const enTout = await duree(() =>
    Promise.allSettled(
      jetons.map(async (jeton) => {
        attentes.push(await duree(() => commencer(relais, jeton)));
        for (const lignes of lots)
          attentes.push(await duree(() => reussir(relais, '/sauvegarde/envoyer', jeton, { lignes })));
        attentes.push(await duree(() => reussir(relais, '/sauvegarde/terminer', jeton, {})));
      }),
    ),
  );
  const attendue = copieApres(new Map(), lots.flat());
  let echecs = 0;
  for (const jeton of jetons) if (!memesCopies(await restaurer(relais, jeton), attendue)) echecs += 1;
  await relais.arreter();

  const pire = Math.max(...attentes);
  dire(
    `${TELEPHONES} first backups of ${attendue.size} rows at once: ${(enTout / 1000).toFixed(1)} s, ${echecs} failed, longest wait ${pire.toFixed(0)} ms`,
    echecs === 0 && pire < ATTENTE_DU_TELEPHONE,
  );
}

/** From the request to its answer, over https, beside one durable transaction that is handed the rows ready-made. */
export async function mesurerUnLot(dire: Dire, sorte: string, lot: readonly Ligne[]): Promise<void> {
  const { jetons, lancer } = desLecteurs(1);
  const [relais, jeton] = [await lancer(), jetons[0]!];
  await commencer(relais, jeton);
  const nue = new Database(join(unDossier(), 'nue.db'));
  nue.exec(`PRAGMA journal_mode = WAL; PRAGMA synchronous = FULL;
    CREATE TABLE lignes (compte INTEGER, t TEXT, cle TEXT, contenu TEXT, PRIMARY KEY (compte, t, cle))`);
  const inserer = nue.prepare('INSERT OR REPLACE INTO lignes VALUES (1, ?, ?, ?)');

  const [parLeRelais, parLeSql]: [number[], number[]] = [[], []];
  for (let rang = 0; rang < 200; rang += 1) {
    const lignes = variante(lot, rang);
    const corps = Buffer.from(JSON.stringify({ lignes }));
    const valeurs = lignes.map(({ t, cle, contenu }) => [t, cle, JSON.stringify(contenu)]);
    const envoyer = async () => {
      if ((await relais.brut('POST', '/sauvegarde/envoyer', jeton, corps)).statut !== 200)
        throw new Faute('Batch refused');
    };
    parLeRelais.push(await duree(envoyer));
    parLeSql.push(await duree(nue.transaction(() => valeurs.map((ligne) => inserer.run(ligne)))));
  }
  await relais.arreter();

  const [avec, sans] = [milieu(parLeRelais), milieu(parLeSql)];
  dire(
    `A batch of ${lot.length} rows ${sorte}: ${avec.toFixed(1)} ms, plain SQL ${sans.toFixed(1)} ms, × ${(avec / sans).toFixed(1)}`,
    avec <= sans * FOIS_LE_SQL_AU_PLUS,
  );
}

/** The most that the process has held so far, in megabytes. */
const sommetDe = ({ pid }: Processus) =>
  Number(/VmHWM:\s+(\d+)/.exec(readFileSync(`/proc/${pid}/status`, 'utf8'))![1]) / 1000;

async function porterUnFichier(relais: Processus, jeton: string, megaoctets: number): Promise<void> {
  const morceaux = Readable.from(Array(megaoctets).fill(Buffer.alloc(1_000_000, 1)));
  await relais.brut('PUT', '/fichiers/voix.m4a', jeton, morceaux);
  let revenus = 0;
  for await (const morceau of await relais.ouvrir('GET', '/fichiers/voix.m4a', jeton)) revenus += morceau.length;
  if (revenus !== megaoctets * 1_000_000) throw new Faute(`${revenus} bytes came back`);
}

async function porterUneSauvegarde(relais: Processus, jeton: string, megaoctets: number, lot: readonly Ligne[]) {
  for (let rang = 0; rang < (megaoctets * 1_000_000) / JSON.stringify(lot).length; rang += 1) {
    await reussir(relais, '/sauvegarde/envoyer', jeton, { lignes: variante(lot, rang) });
  }
  await reussir(relais, '/sauvegarde/terminer', jeton, {});
  let apres: object | undefined;
  do apres = (await reussir(relais, '/sauvegarde/lire', jeton, { apres })).lignes.at(499);
  while (apres);
}

export async function mesurerLaMemoire(dire: Dire, lot: readonly Ligne[]): Promise<void> {
  if (process.platform !== 'linux') return dire('Memory is measured on Linux only');
  const charges: [string, number, number, typeof porterUneSauvegarde][] = [
    ['a file', 100, 800, porterUnFichier],
    ['a backup', 50, 400, porterUneSauvegarde],
  ];
  for (const [quoi, petite, grande, porter] of charges) {
    const { jetons, lancer } = desLecteurs(2);
    const relais = await lancer();
    const sommets: number[] = [];
    for (const [rang, jeton] of jetons.entries()) {
      await commencer(relais, jeton);
      await porter(relais, jeton, rang === 0 ? petite : grande, lot);
      sommets.push(sommetDe(relais));
    }
    await relais.arreter();
    const [avant = 0, apres = 0] = sommets;
    dire(
      `Memory for ${quoi} there and back: ${avant.toFixed(0)} MB for ${petite} MB, ${apres.toFixed(0)} MB for ${grande} MB`,
      apres - avant < (grande - petite) * PART_EN_MEMOIRE_AU_PLUS,
    );
  }
}
