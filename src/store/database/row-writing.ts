import { valeursSQL } from '../../phone/data/sql';
import type {
  EditionBrute,
  EtagereBrute,
  LectureBrute,
  LivreBrut,
  MaisonBrute,
  PersonneBrute,
  PlaceSurLEtagere,
  Refus,
  SeanceBrute,
  TraceBrute,
} from '../rules/records';
import { messageDe } from '../rules/texts';
import { base } from './connection';

// Tables and columns go into the SQL unchanged: names of the code, or of rows that this library gave.

interface LienDUnePersonne {
  auteurId: string;
  role: string;
  ordre: number | null;
}

interface Tables {
  auteurs: PersonneBrute;
  carnet: TraceBrute;
  editeurs: MaisonBrute;
  edition_personne: LienDUnePersonne & { editionId: string };
  editions: EditionBrute;
  etagere_livre: PlaceSurLEtagere;
  etageres: EtagereBrute;
  lectures: LectureBrute;
  livre_auteur: LienDUnePersonne & { livreId: string };
  livres: LivreBrut;
  seances: SeanceBrute;
}

type Table = keyof Tables;

/** The columns that a row may be born without. Any other has to be given: a field that nobody wrote would be lost. */
interface EcritesPlusTard extends Record<Table, string> {
  auteurs: Exclude<keyof PersonneBrute, 'id' | 'nomAffichage' | 'prenom' | 'nom' | 'nomNormalise' | 'languesEcriture'>;
  carnet: never;
  editeurs: Exclude<keyof MaisonBrute, 'id' | 'nom' | 'nomNormalise'>;
  edition_personne: never;
  editions: 'acquisition' | 'dedicace' | 'dureeMinutes' | 'repereLe' | 'repereOu' | 'teinteCouverture';
  etagere_livre: never;
  etageres: 'imageEnregistreeLe' | 'inclureDescription' | 'partageeLe' | 'recommande';
  lectures: never;
  livre_auteur: never;
  livres:
    | 'anneePublication'
    | 'dateFin'
    | 'gardeeLe'
    | 'lieuEnvie'
    | 'motEnvie'
    | 'pageAtteinte'
    | 'plusChezMoi'
    | 'rangEnvie'
    | 'recherche'
    | 'triAuteur'
    | 'triTitre'
    | 'wikidata';
  seances: 'duree' | 'fin' | 'pageFin' | 'pauseDepuis' | 'secondesEnPause';
}

/** SQLite takes a boolean for 0 or 1. */
type Colonnes<T extends Table> = {
  [colonne in keyof Tables[T]]: Tables[T][colonne] | (number extends Tables[T][colonne] ? boolean : never);
};

type LigneNeuve<T extends Table> = Omit<Colonnes<T>, EcritesPlusTard[T]> & Partial<Colonnes<T>>;

interface Options {
  /** A row whose key is taken is left out. */
  siLibre?: boolean;
}

export function insererLaLigne<T extends Table>(table: T, ligne: LigneNeuve<T>, options?: Options): void {
  remettreLaLigne(table, ligne, options);
}

/** A row just as it was read, from whatever table. */
export function remettreLaLigne(table: string, ligne: object, { siLibre = false }: Options = {}): void {
  const colonnes = Object.keys(ligne);
  base.lancer(
    `INSERT ${siLibre ? 'OR IGNORE ' : ''}INTO ${table} (${colonnes.join(', ')})
     VALUES (${colonnes.map(() => '?').join(', ')})`,
    Object.values(ligne),
  );
}

/** Rows of one form, by one statement: an imported list brings thousands. */
export function insererLesLignes<T extends Table>(
  table: T,
  lignes: readonly LigneNeuve<T>[],
  { siLibre = false }: Options = {},
): void {
  if (lignes.length === 0) return;
  const colonnes = Object.keys(lignes[0]!);
  base.lancer(
    `INSERT ${siLibre ? 'OR IGNORE ' : ''}INTO ${table} (${colonnes.join(', ')})
     SELECT ${colonnes.map((_, rang) => `value ->> ${rang}`).join(', ')} FROM json_each(?)`,
    JSON.stringify(lignes.map((ligne) => valeursSQL(Object.values(ligne)))),
  );
}

export function changerLaLigne<T extends Table>(table: T, id: string, champs: Partial<Colonnes<T>>): void {
  const colonnes = Object.keys(champs);
  if (colonnes.length === 0) return;
  base.lancer(`UPDATE ${table} SET ${colonnes.map((colonne) => `${colonne} = ?`).join(', ')} WHERE id = ?`, [
    ...Object.values(champs),
    id,
  ]);
}

/** The fields of the list that the changes define: one that is left out keeps its value, null and empty texts replace it. */
export function champsDefinis<T extends object, C extends keyof T>(champs: readonly C[], changements: T) {
  const definis = champs.filter((champ) => changements[champ] !== undefined);
  return Object.fromEntries(definis.map((champ) => [champ, changements[champ]])) as {
    [champ in C]?: Exclude<T[champ], undefined>;
  };
}

/** The engine's refusal as an answer: its transaction has left nothing written. */
export function echecDEcriture(erreur: unknown): Refus {
  return { ok: false, raison: 'ecriture', message: messageDe(erreur) };
}

/** The same for a name, which only one row may bear. */
export function echecDuNom(erreur: unknown): Refus {
  const echec = echecDEcriture(erreur);
  return echec.message?.includes('UNIQUE') ? { ok: false, raison: 'nom-deja-pris' } : echec;
}
