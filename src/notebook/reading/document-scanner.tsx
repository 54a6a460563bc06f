import { estLa, scanner } from '../../phone/pictures/document-scanner';
import { jeterLaPhotoDuCache } from '../../store/files/photos-and-sounds';

export const LIBELLE_DU_CADRAGE = 'Cadrer la couverture toute seule';

/** Why a facility stays in sight and can't be used. */
export const PAS_SUR_CE_TELEPHONE = 'Pas sur ce téléphone';

export function leScannerEstLa(): boolean {
  return estLa();
}

/** The picture of a cover, cut out and straightened; null when the reader gave up. */
export async function cadrerUneCouverture(): Promise<string | null> {
  if (!estLa()) return null;
  const [couverture = null, ...autres] = await scanner();
  for (const page of autres) jeterLaPhotoDuCache(page);
  return couverture;
}
