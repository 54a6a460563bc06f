import type { PossessionStockee } from '../../store/rules/records';
export type CleChezMoi = 'tous' | 'pretes' | 'empruntes' | 'plusChezMoi';

export interface GroupeChezMoi {
  cle: CleChezMoi;
  libelle: string;
  possession: PossessionStockee | null;
  /** Joins the sentence that sums up what the list shows. */
  mot?: string;
}

const TOUS_MES_LIVRES: GroupeChezMoi = { cle: 'tous', libelle: 'Tous mes livres', possession: null };

/** The library by where its copies are. */
export const CHEZ_MOI: readonly GroupeChezMoi[] = [
  TOUS_MES_LIVRES,
  { cle: 'pretes', libelle: 'Prêtés', possession: 'Prêté', mot: 'prêté' },
  { cle: 'empruntes', libelle: 'Empruntés', possession: 'Emprunté', mot: 'emprunté' },
  { cle: 'plusChezMoi', libelle: 'Plus chez moi', possession: null },
];

export interface ChoixChezMoi {
  cle: CleChezMoi;
  /** The oldest loan first, in place of the list's own order. */
  parLePret: boolean;
}

export const CHEZ_MOI_AU_REPOS: Readonly<ChoixChezMoi> = Object.freeze({ cle: 'tous', parLePret: false });

export function groupeChezMoi(cle: string | null | undefined): GroupeChezMoi {
  return CHEZ_MOI.find((groupe) => groupe.cle === cle) ?? TOUS_MES_LIVRES;
}

/** @public */
export function possessionDeChezMoi(cle: string | null | undefined): string | null {
  return groupeChezMoi(cle).possession;
}

/** Whoever looks at their loans wants to see the one they may have forgotten. */
export function choisirChezMoi(cle: string | null | undefined): ChoixChezMoi {
  const groupe = groupeChezMoi(cle);
  return { cle: groupe.cle, parLePret: groupe.possession !== null };
}
