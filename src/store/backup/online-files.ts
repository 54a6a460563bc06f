import { type FichierCite, fichiersDeLaSauvegarde } from '../../account/rules/backup/file-addresses';
import { SQL_DES_FICHIERS_EN_LIGNE, TABLE_DES_FICHIERS_EN_LIGNE } from '../../account/rules/backup/online-files';
import { decrireColonnes, identifiant, type LigneBrute, laTableExiste, listerTables } from '../app/inspector';
import { lireLaPhotoDeProfil } from '../app/settings';
import { base } from '../database/base';
import { leJournalEstActif } from './journal';

/** Only the rows that cite a file: a whole library is asked. */
function lignesAvecUneAdresse(table: string, ailleursQue: string | null): LigneBrute[] {
  const colonnes = decrireColonnes(table);
  const cle = colonnes.find(({ clePrimaire }) => clePrimaire) ?? colonnes[0]!;
  // All that begins with "file://" stands between these two: comparing costs half as much as looking for a pattern.
  const citent = colonnes
    .map(({ nom }) => identifiant(nom))
    .map((colonne) => `(${colonne} BETWEEN 'file://' AND 'file:/0' AND instr(${colonne}, ?1) IS NOT 1)`);
  return base.toutes<LigneBrute>(
    `SELECT * FROM ${identifiant(table)} WHERE ${citent.join(' OR ')} ORDER BY ${identifiant(cle.nom)}`,
    ailleursQue,
  );
}

/**
 * The photos and voices that the library's rows name. The settings are no part of it. With `ailleursQue`, only rows
 * that name one outside of this folder are read.
 */
export function fichiersQueLaBibliothequeCite(ailleursQue: string | null = null): FichierCite[] {
  const tables = listerTables().filter((table) => table !== 'reglages');
  return fichiersDeLaSauvegarde(
    Object.fromEntries(tables.map((table) => [table, lignesAvecUneAdresse(table, ailleursQue)])),
  );
}

export function compterLesFichiersDuTelephone(): number {
  return fichiersQueLaBibliothequeCite().length + (lireLaPhotoDeProfil() === '' ? 0 : 1);
}

// ---------------------------------------------------------------------------
// The names that this phone knows to be online, while the online backup is on
// ---------------------------------------------------------------------------

export function fichiersConnusEnLigne(): string[] {
  if (!laTableExiste(TABLE_DES_FICHIERS_EN_LIGNE)) return [];
  return base
    .toutes<{ nom: string }>(`SELECT nom FROM ${TABLE_DES_FICHIERS_EN_LIGNE} ORDER BY nom`)
    .map(({ nom }) => nom);
}

/** False while the online backup is off. `octets`: the size that the relay tells. */
export function noterUnFichierEnLigne(nom: string, octets: number | null = null): boolean {
  if (!leJournalEstActif()) return false;
  base.transaction(() => {
    base.executer(SQL_DES_FICHIERS_EN_LIGNE);
    base.lancer(
      `INSERT INTO ${TABLE_DES_FICHIERS_EN_LIGNE} (nom, octets, depuis) VALUES (?, ?, ?)
       ON CONFLICT (nom) DO UPDATE SET octets = excluded.octets`,
      nom,
      Number.isFinite(octets) ? octets : null,
      new Date().toISOString(),
    );
  });
  return true;
}

interface FichierEnLigne {
  nom: string;
  octets: number | null;
}

/** All at once: a library that comes back finds thousands. */
export function noterDesFichiersEnLigne(fichiers: readonly FichierEnLigne[]): void {
  if (fichiers.length === 0) return;
  base.transaction(() => {
    for (const { nom, octets } of fichiers) noterUnFichierEnLigne(nom, octets);
  });
}

export function oublierUnFichierEnLigne(nom: string): void {
  if (!laTableExiste(TABLE_DES_FICHIERS_EN_LIGNE)) return;
  base.lancer(`DELETE FROM ${TABLE_DES_FICHIERS_EN_LIGNE} WHERE nom = ?`, nom);
}

// ---------------------------------------------------------------------------
// The names that it knew before a new sign-in, until the next backup has seen which of them are online
// ---------------------------------------------------------------------------

const TABLE_D_AVANT = '_fichiers_d_avant';

/** Only known files are ever deleted online: forgotten, those that the reader removed meanwhile would stay for good. */
export function retenirLesFichiersConnus(): void {
  if (!laTableExiste(TABLE_DES_FICHIERS_EN_LIGNE)) return;
  base.transaction(() => {
    base.executer(`CREATE TABLE IF NOT EXISTS ${TABLE_D_AVANT} (nom TEXT PRIMARY KEY NOT NULL)`);
    base.lancer(`INSERT OR IGNORE INTO ${TABLE_D_AVANT} SELECT nom FROM ${TABLE_DES_FICHIERS_EN_LIGNE}`);
  });
}

/** Those that the relay lists are known again. `enLigne`: the size of each of its files, by name. */
export function reconnaitreLesFichiersDAvant(enLigne: ReadonlyMap<string, number | null>): void {
  if (!laTableExiste(TABLE_D_AVANT)) return;
  base.transaction(() => {
    for (const { nom } of base.toutes<{ nom: string }>(`SELECT nom FROM ${TABLE_D_AVANT}`)) {
      if (enLigne.has(nom)) noterUnFichierEnLigne(nom, enLigne.get(nom));
    }
    oublierLesFichiersDAvant();
  });
}

export function oublierLesFichiersDAvant(): void {
  base.executer(`DROP TABLE IF EXISTS ${TABLE_D_AVANT}`);
}
