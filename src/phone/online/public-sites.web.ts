import type { EnvoiPublic } from './public-sites';

/** They let a page read their answer only when it says that it is anonymous, and sends no header of its own. */
export function pourUnSitePublic(adresse: string, _entetes: Record<string, string>): EnvoiPublic {
  const sansOrigine = adresse.includes('/w/api.php?') && !adresse.includes('&origin=*');
  return { adresse: sansOrigine ? `${adresse}&origin=*` : adresse };
}
