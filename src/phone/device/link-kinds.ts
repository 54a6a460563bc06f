export const estUnePage = (adresse: string) => /^https?:/i.test(adresse);

/**
 * Addresses come from catalogues, encyclopedias and readers. Any other kind could run a script with the journal's
 * rights, or give orders to another app.
 */
export const peutSOuvrir = (adresse: string) => estUnePage(adresse) || /^(?:mailto|tel|geo):/i.test(adresse);
