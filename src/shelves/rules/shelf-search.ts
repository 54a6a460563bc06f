import { motsDeLaRecherche, pourComparerALaRecherche } from '../../store/rules/search';

/** Fewer letters find everything: on the shelves, and among the books offered to one of them. */
export const SIGNES_POUR_CHERCHER_LES_ETAGERES = 2;
export const SIGNES_POUR_CHOISIR = 2;

/** A match further than `loin` would be out of sight: the excerpt begins at least `avant` signs before it. */
export const DEBUT_D_EXTRAIT = { loin: 40, avant: 22 } as const;

/** A long text from shortly before the first word found; whole when that word stands near its beginning. */
export function extraitDeLaDescription(description: string | null | undefined, recherche: unknown): string {
  const signes = [...(description ?? '')];
  // One sign can fold to two letters, as œ does: each letter remembers where it comes from.
  const plies = signes.map((signe) => pourComparerALaRecherche(signe) || ' ');
  const places = plies.flatMap((lettres, place) => Array.from(lettres, () => place));
  const texte = plies.join('');
  const trouvees = motsDeLaRecherche(recherche).flatMap((mot) => places[texte.indexOf(mot)] ?? []);
  const premiere = Math.min(...trouvees);
  if (trouvees.length === 0 || premiere <= DEBUT_D_EXTRAIT.loin) return signes.join('');
  const espace = signes.slice(0, premiere - DEBUT_D_EXTRAIT.avant).lastIndexOf(' ');
  return `…${signes.slice(espace + 1).join('')}`;
}
