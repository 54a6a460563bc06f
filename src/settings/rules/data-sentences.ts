import {
  MOTS_DU_FICHIER,
  type PhotosEtVoix,
  phraseDesFichiersDeLaSauvegarde,
  phraseDesFichiersPasJoints,
  phraseDesFichiersPasPoses,
} from '../../account/rules/backup/file-words';
import { phraseDuRemplacementParUnFichier, type SuiteEnLigne } from '../../account/rules/your-data';

export const FICHIER_PRET = 'Fichier prêt';

export const MOTS_DU_REMPLACEMENT = {
  question: 'Remplacer ta bibliothèque ?',
  remplacer: 'Remplacer',
  ici: (contenu: string) => `Sur ce téléphone : ${contenu || 'rien'}`,
  dansLeFichier: (apport: string) => `Dans le fichier : ${apport || 'ni livre ni envie'}`,
} as const;

export const MOTS_DE_CELLE_D_AVANT = {
  supprimer: 'Supprimer la bibliothèque rangée',
  question: 'Supprimer la bibliothèque rangée ?',
  supprimee: 'La bibliothèque rangée est supprimée',
  resiste: 'Elle n’a pas pu être supprimée. Réessaie.',
} as const;

/** `quand` and `apport` are empty when they can't be read. */
export function consequenceDeLaSupprimer(quand: string, apport: string): string {
  const laquelle = [quand && `Rangée ${quand}`, apport].filter(Boolean).join(' : ');
  return `${laquelle && `${laquelle}. `}Ta bibliothèque d’aujourd’hui ne change pas. Cela ne se défait pas.`;
}

interface FichierPret {
  nom: string;
  pasJoints?: Partial<PhotosEtVoix>;
  /** Of a PDF, which holds only so much. */
  photosPetites?: boolean;
}

/** Of a backup file and of an export alike. */
export function phraseDuFichierPret({ nom, pasJoints, photosPetites = false }: FichierPret): string {
  return [
    `${nom} est prêt. À toi de choisir où tu le ranges.`,
    phraseDesFichiersPasJoints(pasJoints),
    photosPetites && 'Les photos y sont petites : « Texte » les emporte entières.',
  ]
    .filter(Boolean)
    .join(' ');
}

export function phraseDuFichierManque(message: string): string {
  return `${MOTS_DU_FICHIER.rienDeSauvegarde} ${message}`;
}

/** What the reader is told before they agree. */
export function noteDuRemplacement(suite: SuiteEnLigne, fichiers: number, deCeTelephone = false): string {
  return `${phraseDuRemplacementParUnFichier(suite)} ${phraseDesFichiersDeLaSauvegarde(fichiers, deCeTelephone)} Ton prénom reste.`;
}

export function phraseDuRemplacementFait(
  bilan: { ok: true; pasPoses?: Partial<PhotosEtVoix> } | { ok: false; raison: string },
  apport: string,
): string {
  if (!bilan.ok) return `Rien n’a été remplacé, ta bibliothèque n’a pas bougé. ${bilan.raison}`;
  return `Ta bibliothèque a été remplacée${apport && ` : ${apport}`}. ${phraseDesFichiersPasPoses(bilan.pasPoses)}`.trimEnd();
}
