import { DOSSIER_DES_FICHIERS_DE_LA_SAUVEGARDE } from './document-reader';

/** What is read whole into memory. The document of 10,000 books weighs a fifth of it. */
export const OCTETS_LUS_AU_PLUS = 200 * 1024 * 1024;

/** Photos and voices hardly shrink in an archive: this is for the few that do. */
const MARGE_DES_FICHIERS = 16 * 1024 * 1024;

const DOSSIER = `${DOSSIER_DES_FICHIERS_DE_LA_SAUVEGARDE}/`;

/** A name as the app gives them. Any other one could mean a folder, or a way out of the documents. */
export function estUnNomDeFichierSimple(nom: string): boolean {
  return /^[A-Za-z0-9][A-Za-z0-9._-]*\.[A-Za-z0-9]{2,5}$/.test(nom) && !nom.includes('..');
}

export function entreeDuFichier(nom: string): string {
  return DOSSIER + nom;
}

const sansSonDossier = (nom: string) => nom.slice(nom.lastIndexOf('/') + 1);

/**
 * A computer may unpack each download by itself: the folder, compressed again, is still the reader's backup. Of several,
 * the latest, which its name tells. Undefined for an archive without one.
 */
function documentDeLaSauvegarde(noms: readonly string[]): string | undefined {
  const dansUnDossier = noms
    .filter((nom) => /\/lectaro-[^/]+\.json$/.test(nom))
    .sort((a, b) => sansSonDossier(b).localeCompare(sansSonDossier(a)) || a.length - b.length);
  return noms.find((nom) => !nom.includes('/') && nom.endsWith('.json')) ?? dansUnDossier[0];
}

export type ContenuDeLArchive =
  /** `racine`: the folder of the archive that holds them, empty or with its slash. */
  { racine: string; document: string; fichiers: string[] } | { refus: 'sansSauvegarde' | 'nomsEtrangers' | 'demesure' };

/**
 * The entry of the document and the names of the photos and voices, before anything is unpacked. What a computer
 * leaves in a folder is passed over; an archive made to do harm is refused whole.
 */
export function contenuDeLArchive(
  entrees: readonly { nom: string; octets: number }[],
  octetsDeLArchive: number,
): ContenuDeLArchive {
  const nomDuDocument = documentDeLaSauvegarde(entrees.map(({ nom }) => nom));
  const document = entrees.find(({ nom }) => nom === nomDuDocument);
  if (!document) return { refus: 'sansSauvegarde' };
  if (entrees.some(({ nom }) => /(?:^|[/\\])\.\.(?:[/\\]|$)|%2f|%5c/i.test(nom))) return { refus: 'nomsEtrangers' };

  const racine = document.nom.slice(0, document.nom.lastIndexOf('/') + 1);
  const debut = racine + DOSSIER;
  const fichiers = entrees.filter(
    ({ nom }) => nom.startsWith(debut) && estUnNomDeFichierSimple(nom.slice(debut.length)),
  );
  const enTout = fichiers.reduce((somme, { octets }) => somme + octets, 0);
  const demesure =
    [document, ...fichiers].some(({ octets }) => octets > OCTETS_LUS_AU_PLUS) ||
    enTout > 2 * octetsDeLArchive + MARGE_DES_FICHIERS;
  if (demesure) return { refus: 'demesure' };
  return { racine, document: document.nom, fichiers: fichiers.map(({ nom }) => nom.slice(debut.length)) };
}

/** The name of a library that is set aside. One that is taken gives way to the next minute, so that names sort in time. */
export function nomDeLaBibliothequeDAvant(quand: Date, pris: readonly string[]): string {
  for (let instant = quand.getTime(); ; instant += 60_000) {
    const nom = `lectaro-avant-${new Date(instant).toISOString().slice(0, 16).replace(/[T:]/g, '-')}.json`;
    if (!pris.includes(nom)) return nom;
  }
}
