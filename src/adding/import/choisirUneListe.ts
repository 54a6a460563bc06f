import { choisirUnFichier } from '../../phone/data/file-picker';
import { lireLesOctets } from '../../phone/data/files';
import { lireLEtatDuReseau } from '../../shell/relay/network';
import { jeterLaPhotoDuCache } from '../../store/files/photos-and-sounds';
import {
  IMPORT_SANS_RESEAU,
  type LectureDuTableau,
  lireUnTableauPeuAPeu,
  REFUS_DE_L_IMPORT,
} from '../rules/import-table';
import { texteDuFichier } from './file-text';
import { sansFiger } from './without-freezing';

export type ListeChoisie = { annule: true } | { erreur: string } | { lu: LectureDuTableau };

/** The reader picks a table. `avancer` is told how much of a long one is read, from 0 to 1. */
export async function choisirUneListe(avancer: (part: number) => void = () => {}): Promise<ListeChoisie> {
  if ((await lireLEtatDuReseau()) === 'sans-reseau') return { erreur: IMPORT_SANS_RESEAU };
  try {
    const choisi = await choisirUnFichier();
    if (!choisi) return { annule: true };
    try {
      return { lu: await sansFiger(lireUnTableauPeuAPeu(texteDuFichier(lireLesOctets(choisi.adresse))), avancer) };
    } finally {
      jeterLaPhotoDuCache(choisi.adresse);
    }
  } catch (erreur) {
    // Some phones report a closed picker as a failure.
    return /cancel/i.test(String(erreur)) ? { annule: true } : { erreur: REFUS_DE_L_IMPORT.illisible };
  }
}
