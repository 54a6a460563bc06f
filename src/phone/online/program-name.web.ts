/** A browser gives its own name, and asks a site's leave before it sends any other. */
export const ENTETE_DU_PROGRAMME: Readonly<Record<string, string>> = {};
