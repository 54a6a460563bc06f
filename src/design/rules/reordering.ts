import { borner } from '../../store/rules/numbers';

/** What a screen reader offers on a row that can be moved. */
export const ACTIONS_DE_RANGEMENT = [
  { name: 'monter', label: 'Monter d’un rang' },
  { name: 'descendre', label: 'Descendre d’un rang' },
  { name: 'enTete', label: 'Mettre en tête' },
  { name: 'enBas', label: 'Mettre en bas' },
] as const;

/** A row's top within its list, and its height. */
export interface MesureDeLigne {
  y: number;
  h: number;
}

/** As the list stood when a row was lifted; a row that was never drawn has no measure. */
export type Mesures = readonly (MesureDeLigne | null | undefined)[];

function milieu({ y, h }: MesureDeLigne): number {
  return y + h / 2;
}

/** Where the row lifted from `depuis` would land now. It passes a neighbour once its middle is past the neighbour's. */
export function placeDuGlisser(mesures: Mesures, depuis: number, decalage = 0): number {
  const soulevee = mesures[depuis];
  if (!soulevee) return depuis;
  const centre = milieu(soulevee) + decalage;
  const passe = (i: number, sens: 1 | -1) => {
    const voisine = mesures[i];
    return voisine !== undefined && voisine !== null && (centre - milieu(voisine)) * sens > 0;
  };
  let vers = depuis;
  while (passe(vers + 1, 1)) vers += 1;
  let plusHaut = depuis;
  while (passe(plusHaut - 1, -1)) plusHaut -= 1;
  return plusHaut < depuis ? plusHaut : vers;
}

/** How far row `i` steps aside for the lifted one. */
export function decalageDeLaVoisine(i: number, depuis: number, vers: number, hauteur: number): number {
  if (depuis < i && i <= vers) return -hauteur;
  return vers <= i && i < depuis ? hauteur : 0;
}

/** The top at which the lifted row settles. */
export function hautDeLaPlace(mesures: Mesures, depuis: number, vers: number): number {
  const soulevee = mesures[depuis];
  if (!soulevee) return 0;
  const cible = mesures[vers] ?? soulevee;
  return vers > depuis ? cible.y + cible.h - soulevee.h : cible.y;
}

/** The new place of a row after one of `ACTIONS_DE_RANGEMENT`; nothing when it wouldn't move. */
export function placeDeLAction(action: string, position: number, n: number): number | null {
  const places = new Map([
    ['monter', position - 1],
    ['descendre', position + 1],
    ['enTete', 0],
    ['enBas', n - 1],
  ]);
  const vers = places.get(action);
  if (vers === undefined || position < 0 || vers < 0 || vers >= n || vers === position) return null;
  return vers;
}

export function deplacerDansLaListe<T>(liste: readonly T[] | null | undefined, depuis: number, vers: number): T[] {
  const ordre = [...(liste ?? [])];
  if (depuis < 0 || depuis >= ordre.length) return ordre;
  const deplaces = ordre.splice(depuis, 1);
  ordre.splice(borner(vers, 0, ordre.length), 0, ...deplaces);
  return ordre;
}

interface LigneMesuree {
  y: number;
  hauteur: number;
}

/** The place under the middle of a dragged row, for a list whose rows don't step aside. */
export function placeApresGlissement(lignes: readonly LigneMesuree[], depuis: number, decalage = 0): number {
  const tiree = lignes[depuis];
  if (!tiree || !lignes.every((ligne) => ligne.hauteur > 0)) return depuis;
  const centre = tiree.y + tiree.hauteur / 2 + decalage;
  const vers = lignes.findIndex((ligne) => ligne.y + ligne.hauteur > centre);
  return vers < 0 ? lignes.length - 1 : vers;
}

/** @public */
export function apercuDuGlissement<T>(
  ordre: readonly T[],
  depuis: number,
  lignes: readonly LigneMesuree[],
  decalage = 0,
): { vers: number; ordre: T[] } {
  const vers = placeApresGlissement(lignes, depuis, decalage);
  return { vers, ordre: deplacerDansLaListe(ordre, depuis, vers) };
}
