import { CACHE, lister, supprimer } from '../../phone/data/files';
import { fichiersQueLaBibliothequeCite } from '../backup/online-files';

/**
 * A phone empties its cache folder when it is short of room; a browser never does, and would keep every shared
 * image and every photo that was given up. Run at launch, when nothing is under way.
 */
export function viderLeCache(): void {
  try {
    const restes = lister(CACHE);
    if (restes.length === 0) return;
    const citees = fichiersQueLaBibliothequeCite().map(({ uri }) => uri);
    for (const { adresse, dossier } of restes) {
      if (!citees.some((citee) => (dossier ? citee.startsWith(adresse) : citee === adresse))) supprimer(adresse);
    }
  } catch {
    // What stays goes at the next launch.
  }
}
