import { lireLEtatDuReseau } from '../../online/relay/network';
import { choisirUnFichier } from '../../phone/data/file-picker';
import { lireLesOctets, taille } from '../../phone/data/files';
import { jeterLaPhotoDuCache } from '../../store/files/photos-and-sounds';
import {
  IMPORT_SANS_RESEAU,
  type LectureDuTableau,
  lireUnTableauPeuAPeu,
  REFUS_DE_L_IMPORT,
} from '../rules/import-table';
import { texteDuFichier } from './file-text';
import { sansFiger } from './without-freezing';

/** What is read whole into memory. A list of 100,000 books weighs half of it. */
const OCTETS_LUS_AU_PLUS = 50 * 1024 * 1024;

export type ListeChoisie = { annule: true } | { erreur: string } | { lu: LectureDuTableau };

/** The reader picks a table. `avancer` is told how much of a long one is read, from 0 to 1. */
export async function choisirUneListe(avancer: (part: number) => void = () => {}): Promise<ListeChoisie> {
  if ((await lireLEtatDuReseau()) === 'sans-reseau') return { erreur: IMPORT_SANS_RESEAU };
  try {
    const choisi = await choisirUnFichier(() => avancer(0));
    if (!choisi) return { annule: true };
    try {
      if (taille(choisi.adresse) > OCTETS_LUS_AU_PLUS) return { erreur: REFUS_DE_L_IMPORT.illisible };
      return { lu: await sansFiger(lireUnTableauPeuAPeu(texteDuFichier(lireLesOctets(choisi.adresse))), avancer) };
    } finally {
      jeterLaPhotoDuCache(choisi.adresse);
    }
  } catch (erreur) {
    // Some phones report a closed picker as a failure.
    return /cancel/i.test(String(erreur)) ? { annule: true } : { erreur: REFUS_DE_L_IMPORT.illisible };
  }
}
