import { net } from '../../store/rules/texts';

/** The stock of independent bookshops; the ISBN ends the address of a book. */
export const PLACE_DES_LIBRAIRES = 'https://www.placedeslibraires.fr/livre/';
/** A bookshop that delivers; the ISBN leads to the page of the book. */
export const LES_LIBRAIRES = 'https://www.leslibraires.fr/article/';

function lienDuLivre(debut: string, isbn: string | null | undefined): string | null {
  const chiffres = (isbn ?? '').replace(/[\s-]/g, '');
  return /^97[89]\d{10}$/.test(chiffres) ? debut + chiffres : null;
}

export function lienPlaceDesLibraires(isbn: string | null | undefined): string | null {
  return lienDuLivre(PLACE_DES_LIBRAIRES, isbn);
}

export function lienLesLibraires(isbn: string | null | undefined): string | null {
  return lienDuLivre(LES_LIBRAIRES, isbn);
}

export const COMMANDER_CHEZ_UN_LIBRAIRE = {
  titre: 'Le commander chez un libraire',
  precision: 'Livré chez toi ou en librairie, sur leslibraires.fr',
  parleEnCours: 'Le commander chez un libraire. Recherche en cours.',
  echec: 'leslibraires.fr ne connaît pas ce livre, ou ne répond pas. Réessaie plus tard.',
} as const;

export function TITRE_D_OU_LE_TROUVER(titre: string | null | undefined): string {
  return `Où trouver ${net(titre)}`;
}

export const SOUS_TITRE_D_OU_LE_TROUVER = 'Chez un libraire, ou à emprunter.';

export const LIBRAIRIES_PROCHES = {
  titre: 'Les librairies près de toi',
  precision: 'Par ta position approchée, jamais gardée',
  enCours: 'Je cherche près de toi…',
  aucune: 'Aucune librairie trouvée près de toi.',
  sansPosition: 'Sans ta position, je ne peux pas chercher près de toi.',
} as const;
