import { auDixieme } from '../../store/rules/numbers';

export interface Ancre {
  x: number;
  y: number;
  largeur: number;
  hauteur: number;
}

export interface PlaceDuMenu {
  haut: number;
  /** One of the two edges holds the menu, the nearer one. */
  gauche?: number;
  droite?: number;
  largeurMinimale: number;
}

interface Autour {
  ancre: Ancre | null | undefined;
  largeurEcran: number;
  /** Where the screen begins in the window that the anchor was measured in. */
  gaucheEcran?: number;
  ecart?: number;
  marge?: number;
  /** Without it, or as long as the menu hasn't been measured, the menu opens below. */
  hauteurEcran?: number | null;
  hauteurMenu?: number;
}

/** A menu opens under what was touched, above it where the screen ends, and never against an edge. */
export function placeDuMenuAuContact({
  ancre,
  largeurEcran,
  gaucheEcran = 0,
  ecart = 4,
  marge = 16,
  hauteurEcran = null,
  hauteurMenu = 0,
}: Autour): PlaceDuMenu | null {
  if (!ancre) return null;
  const gauche = ancre.x - gaucheEcran;
  const aDroite = gauche + ancre.largeur / 2 > largeurEcran / 2;
  return {
    haut: hautDuMenu(ancre, ecart, marge, hauteurEcran, hauteurMenu),
    ...(aDroite
      ? { droite: Math.max(marge, largeurEcran - (gauche + ancre.largeur)) }
      : { gauche: Math.max(marge, gauche) }),
    largeurMinimale: ancre.largeur,
  };
}

function hautDuMenu(ancre: Ancre, ecart: number, marge: number, ecran: number | null, menu: number): number {
  const dessous = ancre.y + ancre.hauteur + ecart;
  if (ecran === null || menu === 0 || dessous + menu + marge <= ecran) return dessous;
  const dessus = ancre.y - ecart - menu;
  return dessus >= marge ? dessus : Math.max(marge, ecran - marge - menu);
}

/** The dot's centre sits on the rim of the circle, at its upper right. */
export function placeDuPointSurLeRond(taille: number, point: number, cerne = 0): { left: number; top: number } {
  const rayon = taille / 2;
  const decalage = rayon * Math.SQRT1_2;
  const moitie = (point + 2 * cerne) / 2;
  return { left: auDixieme(rayon + decalage - moitie), top: auDixieme(rayon - decalage - moitie) };
}

export type EtatDEntree = 'ordinaire' | 'destructive' | 'empechee';

export function etatDEntreeDeMenu(entree: { raison?: string | null; destructif?: boolean } = {}): EtatDEntree {
  if (entree.raison) return 'empechee';
  return entree.destructif ? 'destructive' : 'ordinaire';
}
