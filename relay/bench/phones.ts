import { randomUUID } from 'node:crypto';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { RelaisDuBanc } from '../../tests/relay';
import { lancerLeRelais, type Processus } from '../tests/process';

export interface Ligne {
  t: string;
  cle: string;
  contenu: object | null;
}

/** Prints a figure; one that misses its goal is marked. */
export type Dire = (texte: string, tenu?: boolean) => void;

const dossiers: string[] = [];
process.on('exit', () => {
  for (const dossier of dossiers) rmSync(dossier, { recursive: true, force: true });
});

export function unDossier(): string {
  const dossier = mkdtempSync(join(tmpdir(), 'pagelin-relais-'));
  dossiers.push(dossier);
  return dossier;
}

/** A data folder whose readers have signed in, since one caller gets no fifty codes; and how to run the relay on it. */
export function desLecteurs(nombre: number) {
  const donnees = unDossier();
  const banc = new RelaisDuBanc(join(donnees, 'relais.db'));
  // Filling the sample library has set this process's Date back; the relay's own clock is right.
  banc.maintenant = () => Math.round(performance.timeOrigin);
  const jetons = Array.from({ length: nombre }, (_, rang) => banc.ouvrirUneSession(`lecteur-${rang}@exemple.fr`));
  async function lancer(): Promise<Processus> {
    const relais = await lancerLeRelais('relay/dist/relay.mjs', donnees, { RELAIS_MO_PAR_FICHIER: '1000' });
    const arreter = () => void relais.arreter();
    process.on('exit', arreter);
    return { ...relais, arreter: () => relais.arreter().finally(() => process.off('exit', arreter)) };
  }
  return { donnees, jetons, lancer };
}

/** The relay answered, and not what it should have. */
export class Faute extends Error {}

export async function reussir(relais: Processus, chemin: string, jeton: string, demande?: object) {
  const { statut, corps } = await relais.appeler(chemin, jeton, demande);
  if (statut !== 200) throw new Faute(`${chemin} answered ${statut}`);
  return corps;
}

export const commencer = (relais: Processus, jeton: string) =>
  reussir(relais, '/sauvegarde/commencer', jeton, {
    telephone: `tel-${randomUUID()}`,
    format: 8,
    versionDesDonnees: 2,
  });

/** The contents by table and key. */
export type Copie = Map<string, string>;

export function copieApres(avant: Copie, lignes: readonly Ligne[]): Copie {
  const copie = new Map(avant);
  for (const { t, cle, contenu } of lignes) {
    if (contenu) copie.set(`${t} ${cle}`, JSON.stringify(contenu));
    else copie.delete(`${t} ${cle}`);
  }
  return copie;
}

export const memesCopies = (une: Copie, autre: Copie) =>
  une.size === autre.size && [...une].every(([cle, contenu]) => autre.get(cle) === contenu);

/** Reads a backup back as a phone does. */
export async function restaurer(relais: Processus, jeton: string): Promise<Copie> {
  const { comptes } = await reussir(relais, '/sauvegarde/etat', jeton);
  const lignes: { t: string; cle: string; contenu: string }[] = [];
  for (let page = 500; page === 500; ) {
    const suite = await reussir(relais, '/sauvegarde/lire', jeton, { apres: lignes.at(-1) ?? null });
    lignes.push(...suite.lignes);
    page = suite.lignes.length;
  }
  const attendues = Object.values<number>(comptes).reduce((somme, nombre) => somme + nombre, 0);
  if (attendues !== lignes.length) throw new Faute(`${lignes.length} rows for a count of ${attendues}`);
  return new Map(lignes.map(({ t, cle, contenu }) => [`${t} ${cle}`, contenu]));
}
