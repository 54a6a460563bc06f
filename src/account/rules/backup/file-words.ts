import { enumerer, joindre, nombreLisible, quantite } from '../../../store/rules/texts';
import { entier, fichiersEnListe } from './state-words';

export interface PhotosEtVoix {
  photos: number;
  voix: number;
}

/** "2 photos et 1 voix". Empty without any. */
export function photosEtVoix({ photos, voix }: Partial<PhotosEtVoix>): string {
  return enumerer(fichiersEnListe(entier(photos), entier(voix)));
}

/** The files, then what is said of one or of several of them. Empty without any. */
export function ditDesFichiers(fichiers: Partial<PhotosEtVoix>, dUnSeul: string, dePlusieurs: string): string {
  const combien = entier(fichiers.photos) + entier(fichiers.voix);
  return combien === 0 ? '' : `${photosEtVoix(fichiers)} ${combien > 1 ? dePlusieurs : dUnSeul}`;
}

/** Empty for a backup with neither a book nor a wish: there is nothing to come back for. */
export function ceQuUneSauvegardeApporte({
  livres = 0,
  envies = 0,
  entrees = 0,
}: {
  livres?: number;
  envies?: number;
  entrees?: number;
}): string {
  if (livres + envies <= 0) return '';
  return joindre([
    livres > 0 && quantite(livres, 'livre'),
    envies > 0 && quantite(envies, 'envie'),
    entrees > 0 && quantite(entrees, 'trace'),
  ]);
}

export function phraseDesFichiersDeLaSauvegarde(combien: number, deCeTelephone = false): string {
  if (deCeTelephone) return 'Ses photos et ses voix sont restées sur ce téléphone.';
  if (combien <= 0) return 'Cette sauvegarde n’emporte ni photo ni voix : celles d’avant resteront vides.';
  return `Les photos et les voix viennent avec elle (${nombreLisible(combien)} ${combien > 1 ? 'fichiers' : 'fichier'}).`;
}

export function phraseDesFichiersPasJoints(fichiers: Partial<PhotosEtVoix> = {}): string {
  return ditDesFichiers(
    fichiers,
    'n’est pas dedans : introuvable sur ce téléphone.',
    'ne sont pas dedans : introuvables sur ce téléphone.',
  );
}

const pasPoses = (fichiers: Partial<PhotosEtVoix>) =>
  ditDesFichiers(fichiers, 'n’a pas pu se poser.', 'n’ont pas pu se poser.');

export function phraseDesFichiersPasPoses(fichiers: Partial<PhotosEtVoix> = {}): string {
  const phrase = pasPoses(fichiers);
  return phrase && `Récupération partielle : ${phrase}`;
}

export type BilanDeLaRecuperation =
  | {
      ok: true;
      posees: PhotosEtVoix;
      /** Found in the file, and damaged there, or too large for what room the phone has left. */
      pasPosees: PhotosEtVoix;
      /** Not in the file. */
      restent: PhotosEtVoix;
    }
  | { ok: false; raison: 'pas-une-sauvegarde' | 'pas-de-fichiers' | 'illisible'; message?: string };

export function phraseDeLaRecuperation(bilan: BilanDeLaRecuperation): string {
  if (!bilan.ok) {
    if (bilan.raison === 'pas-de-fichiers') {
      return 'Ce fichier n’emporte ni photo ni voix : choisis une sauvegarde en .zip.';
    }
    if (bilan.raison === 'pas-une-sauvegarde') return 'Ce fichier .zip n’est pas une sauvegarde.';
    return `Rien n’a été récupéré. ${bilan.message ?? ''}`.trim();
  }
  const phrases = [
    ditDesFichiers(bilan.posees, 'a retrouvé sa place.', 'ont retrouvé leur place.'),
    pasPoses(bilan.pasPosees),
    ditDesFichiers(
      bilan.restent,
      'manque encore : ce fichier ne la contient pas.',
      'manquent encore : ce fichier ne les contient pas.',
    ),
  ];
  return phrases.filter(Boolean).join(' ') || 'Rien ne manque : tes photos et tes voix sont déjà là.';
}

export const MOTS_DU_FICHIER = {
  titreDuPartage: 'Sauvegarder ma bibliothèque',
  sansPartage: 'Le partage n’existe pas sur cet appareil.',
  pasOuvert: 'Le fichier n’a pas pu être ouvert.',
  pasRecu: 'Vérifie qu’il est toujours là, et qu’il reste de la place sur ton téléphone.',
  sansSauvegarde: 'Ce fichier .zip ne contient pas de sauvegarde.',
  abime: 'Il est abîmé ou incomplet.',
  demesure: 'Il est bien trop lourd pour être une sauvegarde.',
  nomsEtrangers: 'Il nomme des fichiers qui ne sont pas ceux d’une sauvegarde.',
  rienDeSauvegarde: 'Rien n’a été sauvegardé.',
} as const;
