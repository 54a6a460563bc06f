import { adresseDe, DOCUMENTS, lireLeTexte, lister } from '../../phone/data/files';

/** The libraries that were here before an online backup came back. Their photos and voices stay where they are. */
const NOM_DU_DOSSIER = 'bibliotheques-rangees';
export const DOSSIER_DES_RANGEES = adresseDe(DOCUMENTS, NOM_DU_DOSSIER);

/** The names of their files, oldest first. */
export function bibliothequesRangees(): string[] {
  return lister(DOSSIER_DES_RANGEES)
    .map(({ nom }) => nom)
    .filter((nom) => nom.endsWith('.json'))
    .sort();
}

/** The names of all photos and voices that they may cite; null when one of them can't be read. */
export function fichiersDesBibliothequesRangees(): Set<string> | null {
  try {
    if (!lister(DOCUMENTS).some(({ nom }) => nom === NOM_DU_DOSSIER)) return new Set();
    const textes = bibliothequesRangees().map((nom) => lireLeTexte(adresseDe(DOSSIER_DES_RANGEES, nom)));
    return new Set(textes.flatMap((texte) => [...texte.matchAll(/\/([\w.-]+)"/g)].map(([, nom]) => nom!)));
  } catch {
    return null;
  }
}
