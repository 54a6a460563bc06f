export interface EnvoiPublic {
  adresse: string;
  entetes?: Record<string, string>;
}

/** A request to one of the encyclopedias, as this device may send it. A phone sends it as it is. */
export function pourUnSitePublic(adresse: string, entetes: Record<string, string>): EnvoiPublic {
  return { adresse, entetes };
}
