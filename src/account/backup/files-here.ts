import { souffler } from '../../phone/breathe';
import { DOCUMENTS, lister } from '../../phone/data/files';
import { leFichierEstEntier } from '../../store/files/photos-and-sounds';

/** The few files without a byte, which a cut transfer left: the list of a folder tells no sizes. */
const vides = new Set<string>();
let lesVidesSontConnus = false;

/** How many files are asked for their size at a stretch. */
const D_UN_TRAIT = 100;

export function noterSIlEstVide(adresse: string): void {
  if (!leFichierEstEntier(adresse)) vides.add(adresse);
}

/** Once a launch. Until then, an empty file passes for a whole one. */
export async function chercherLesFichiersVides(): Promise<void> {
  if (lesVidesSontConnus) return;
  const fichiers = lister(DOCUMENTS).filter(({ dossier }) => !dossier);
  for (const [rang, { adresse }] of fichiers.entries()) {
    if (rang % D_UN_TRAIT === 0) await souffler();
    noterSIlEstVide(adresse);
  }
  lesVidesSontConnus = true;
}

/**
 * Tells which files are on the phone, whole. All are listed at once: to ask for them one by one keeps a phone with
 * thousands of photos from answering for seconds.
 */
export function fichiersEntiers(): (adresse: string) => boolean {
  const ici = new Set(lister(DOCUMENTS).map(({ adresse }) => adresse));
  return (adresse) => {
    const listee = ici.has(adresse);
    if (listee && !vides.has(adresse)) return true;
    return (listee || !adresse.startsWith(DOCUMENTS)) && leFichierEstEntier(adresse);
  };
}
