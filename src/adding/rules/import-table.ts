import type { PrecisionDeFin } from '../../store/rules/records';

/** One book of the file. */
export interface LigneImportee {
  cle: string;
  /** Thirteen digits, or empty. */
  isbn: string;
  titre: string;
  auteur: string;
  souhait: Souhait | null;
  apport: Apport | null;
  editeur?: string;
  collection?: string;
}

/** Where the file says that the book belongs. */
export type Souhait = { envie: true } | { statut: string };

/** What the file adds to the book. */
export interface Apport {
  note: number | null;
  fin: { jour: string; precision: PrecisionDeFin } | null;
  impression: string;
}

export interface LectureDuTableau {
  lignes: LigneImportee[];
  /** The sentence that refuses the file, or empty. */
  refus: string;
}

function parCle<T>(lignes: readonly LigneImportee[], lire: (ligne: LigneImportee) => T | null): Map<string, T> {
  return new Map(
    lignes.flatMap((ligne) => {
      const valeur = lire(ligne);
      return valeur === null ? [] : [[ligne.cle, valeur] as const];
    }),
  );
}

export const souhaitsDeLImport = (lignes: readonly LigneImportee[]) => parCle(lignes, ({ souhait }) => souhait);

export const apportsDeLImport = (lignes: readonly LigneImportee[]) => parCle(lignes, ({ apport }) => apport);
