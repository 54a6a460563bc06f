import type { RoleDIcone } from '../icons/glyphs';
import { type CleDOnglet, LIBELLES_DES_ONGLETS } from '../rules/page-labels';
import { COULEURS } from './colours';
import { ROLES } from './roles';
import { ESPACES, MESURES } from './spacing';

export const ONGLETS: Readonly<Record<CleDOnglet, { cle: CleDOnglet; libelle: string; picto: RoleDIcone }>> = {
  accueil: { cle: 'accueil', libelle: LIBELLES_DES_ONGLETS.accueil, picto: 'ongletAccueil' },
  bibliotheque: { cle: 'bibliotheque', libelle: LIBELLES_DES_ONGLETS.bibliotheque, picto: 'ongletBibliotheque' },
  etagere: { cle: 'etagere', libelle: LIBELLES_DES_ONGLETS.etagere, picto: 'ongletEtagere' },
  carnet: { cle: 'carnet', libelle: LIBELLES_DES_ONGLETS.carnet, picto: 'ongletCarnet' },
};

export const ONGLETS_ORDRE: readonly CleDOnglet[] = ['accueil', 'bibliotheque', 'etagere', 'carnet'];

export const ONGLET_AU_DEMARRAGE: CleDOnglet = 'accueil';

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
