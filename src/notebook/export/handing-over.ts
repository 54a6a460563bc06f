import { adresseDe, CACHE, ecrire } from '../../phone/data/files';
import { estLa as lePartageEstLa, partagerLeFichier } from '../../phone/sharing/share';
import { nomAuBout } from '../../store/rules/file-names';
import { messageDe } from '../../store/rules/texts';
import type { ExportReussi, ResultatDeLExport } from '../rules/export-choices';

const SORTES_DE_FICHIER = {
  pdf: { extension: 'pdf', type: 'application/pdf', uti: 'com.adobe.pdf' },
  texte: { extension: 'md', type: 'text/markdown', uti: 'net.daringfireball.markdown' },
  tableur: { extension: 'csv', type: 'text/csv', uti: 'public.comma-separated-values-text' },
  zip: { extension: 'zip', type: 'application/zip', uti: 'public.zip-archive' },
} as const;

type Sorte = keyof typeof SORTES_DE_FICHIER;

export interface FichierPret extends Omit<ExportReussi, 'reussi' | 'nom'> {
  adresse: string;
  sorte: Sorte;
}

export const nomDuFichier = (nom: string, sorte: Sorte) => `${nom}.${SORTES_DE_FICHIER[sorte].extension}`;

export function ecrireDansLeCache(nom: string, sorte: Sorte, contenu: string): FichierPret {
  const adresse = adresseDe(CACHE, nomDuFichier(nom, sorte));
  ecrire(adresse, contenu);
  return { adresse, sorte };
}

/** Makes a file and waits until the share sheet has closed on it. What `fabriquer` throws is told to the reader. */
export async function remettreAuLecteur(
  titre: string,
  fabriquer: () => FichierPret | Promise<FichierPret>,
): Promise<ResultatDeLExport> {
  try {
    const { adresse, sorte, ...manques } = await fabriquer();
    if (!(await lePartageEstLa())) return { reussi: false, message: 'Le partage n’existe pas sur cet appareil.' };
    const { type, uti } = SORTES_DE_FICHIER[sorte];
    await partagerLeFichier(adresse, { type, uti, titre });
    return { reussi: true, nom: nomAuBout(adresse), ...manques };
  } catch (erreur) {
    return { reussi: false, message: messageDe(erreur) };
  }
}
