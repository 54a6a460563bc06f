import type { RoleDIcone } from '../icons/glyphs';
import { COULEURS } from './colours';
import { ROLES } from './roles';
import { ESPACES, MESURES } from './spacing';

export type CleDOnglet = 'accueil' | 'bibliotheque' | 'etagere' | 'carnet';

export const ONGLETS: Readonly<Record<CleDOnglet, { cle: CleDOnglet; libelle: string; picto: RoleDIcone }>> = {
  accueil: { cle: 'accueil', libelle: 'Accueil', picto: 'ongletAccueil' },
  bibliotheque: { cle: 'bibliotheque', libelle: 'Livres', picto: 'ongletBibliotheque' },
  etagere: { cle: 'etagere', libelle: 'Étagère', picto: 'ongletEtagere' },
  carnet: { cle: 'carnet', libelle: 'Carnet', picto: 'ongletCarnet' },
};

export const ONGLETS_ORDRE: readonly CleDOnglet[] = ['accueil', 'bibliotheque', 'etagere', 'carnet'];

export const ONGLET_AU_DEMARRAGE: CleDOnglet = 'accueil';

/** What the way back is called on a page opened from the shelves, and from the wishes. */
export const RETOUR_DES_ETAGERES = 'Étagères';
export const RETOUR_DES_ENVIES = 'Envies';

/** How the library shows its books until the reader chooses. */
export const MODE_PAR_DEFAUT: 'couverture' | 'liste' = 'couverture';

export const BARRE_ONGLETS = {
  fond: COULEURS.fondCarte,
  filet: COULEURS.bordure,
  epaisseurFilet: MESURES.filet,
  marge: ESPACES.petit,
  hauteurOnglet: 52,
  ecart: 4,
  encreIcone: 22,
  cadreIcone: 22,
  actif: ROLES.choisi,
  inactif: COULEURS.texteSecondaire,
  opaciteAuToucher: 0.6,
} as const;
