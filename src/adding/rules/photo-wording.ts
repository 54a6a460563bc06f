import { type EtatDuReseau, MESSAGES_DE_LA_LECTURE, type TrancheLue } from '../../online/rules/relay-answers';
import { finirLaPhrase, premiereEnMajuscule } from '../../store/rules/texts';

// ---------------------------------------------------------------------------
// What is said before and after a photo leaves the phone
// ---------------------------------------------------------------------------

export const QUESTION_DE_L_ENVOI = 'Envoyer tes photos pour les lire ?';
export const PHRASE_DE_L_ENVOI =
  'Pour lire les titres, chaque photo part chez Anthropic, qui fait tourner l’IA de Pagelin. Elle ne sert qu’à ça : aucun modèle n’apprend avec elle, et Anthropic l’efface sous 30 jours. Rien d’autre n’est envoyé : ni tes livres, ni tes traces, ni ta position.';
export const LIGNE_DE_L_ACCORD = 'On ne te le redemandera pas. Tu peux changer d’avis dans Réglages.';
export const LIBELLE_ENVOYER = 'Envoyer';
export const RAPPEL_DE_L_ENVOI = 'La photo part chez Anthropic, sans ta position.';
export const REGLAGE_DE_L_ENVOI = 'Lire mes photos en ligne';
export const AIDE_DU_REGLAGE_DE_L_ENVOI =
  'La photo que tu fais lire part chez Anthropic, qui l’efface sous 30 jours. Éteint, la question reviendra la prochaine fois.';

// Under the camera.
export const NOTE_DE_LA_PRISE = 'La photo est lue en ligne par Anthropic, qui l’efface sous 30 jours.';
export const NOTE_DE_L_ETAGERE =
  'La photo sert à lire les tranches, puis le téléphone la jette. Anthropic, qui la lit, l’efface sous 30 jours.';
export const NOTE_LUE_SUR_LE_TELEPHONE = 'La photo reste sur ton téléphone et n’est pas gardée.';
export const NOTE_LUE_SUR_LE_TELEPHONE_ET_EN_LIGNE =
  'Lue sur ton téléphone. Les tranches illisibles sont lues en ligne.';

export const PIED_DE_LA_RECHERCHE_LUE =
  'La photo a été lue chez Anthropic. Seul le texte lu a été cherché au catalogue.';
export const LIRE_LE_RESTE_EN_LIGNE = 'Lire le reste en ligne';
export const LU_EN_LIGNE = 'lu en ligne';

/** Asked when the phone has read the photos itself: only what it could not read would leave. */
export function questionDeLEnvoiDuReste(photos = 1): string {
  return photos > 1 ? 'Envoyer tes photos pour lire le reste ?' : 'Envoyer ta photo pour lire le reste ?';
}

export function phraseDeLEnvoiDuReste(photos = 1): string {
  return photos > 1
    ? 'Le téléphone n’a pas su tout lire. Tes photos partent chez Anthropic, qui fait tourner l’IA de Pagelin. Elles ne servent qu’à ça : aucun modèle n’apprend avec elles, et Anthropic les efface sous 30 jours. Rien d’autre n’est envoyé : ni tes livres, ni tes traces, ni ta position.'
    : 'Le téléphone n’a pas su tout lire. Ta photo part chez Anthropic, qui fait tourner l’IA de Pagelin. Elle ne sert qu’à ça : aucun modèle n’apprend avec elle, et Anthropic l’efface sous 30 jours. Rien d’autre n’est envoyé : ni tes livres, ni tes traces, ni ta position.';
}

export function ligneDeLAccordDuReste(photos = 1): string {
  const verbe = photos > 1 ? 'elles partiront' : 'elle partira';
  return `La prochaine fois, ${verbe} sans qu’on te le redemande. Tu peux changer d’avis dans Réglages.`;
}

export function alerteDeLEnvoiEnCours(photos = 1): string {
  return `${photos > 1 ? 'Tes photos se lisent' : 'Ta photo se lit'} en ligne. Tu peux déjà ajouter les autres.`;
}

/** What left the phone, under the books that were read. */
export function piedDeCeQuiEstParti({
  parties = 0,
  photos = 1,
  lues = 0,
}: {
  /** Photos sent. */
  parties?: number;
  photos?: number;
  /** Texts read on the phone. */
  lues?: number;
}): string {
  if (parties === 0) {
    const restees =
      photos > 1 ? 'Les photos sont restées sur ton téléphone.' : 'La photo est restée sur ton téléphone.';
    return `${restees} ${lues === 0 ? 'Rien n’a été cherché.' : 'Seul le texte lu a été cherché.'}`;
  }
  const toutes = photos > 1 ? 'tes photos sont parties' : 'ta photo est partie';
  const qui = photos > 1 && parties < photos ? `${parties} de tes ${photos} photos sont parties` : toutes;
  return `Pour lire le reste, ${qui} chez Anthropic. Le reste a été lu sur ton téléphone.`;
}

// ---------------------------------------------------------------------------
// Taking the photos
// ---------------------------------------------------------------------------

export const CONSIGNE_DE_LA_PRISE = 'La couverture dans le cadre';
export const PRECISION_DE_LA_PRISE = 'Pour un livre sans code-barres, ou dont le code n’est pas connu.';
export const LECTURE_EN_COURS = 'Je lis la couverture…';
export const CONSIGNE_DE_LA_PILE = 'Les tranches face à toi, une pile par photo';
export const CONSIGNE_DE_L_ETAGERE = 'Une rangée par photo, de gauche à droite';
export const LIBELLE_TERMINE = 'Terminé';
export const LIBELLE_ANNULER = 'Annuler';
export const REESSAYER_CETTE_PHOTO = 'Réessayer avec cette photo';
export const VOIR_LES_LIVRES = 'Voir les livres';

// Above the search that a cover leads to.
export const LU_SUR_TA_PHOTO = 'Lu sur ta photo. Corrige le texte si besoin, la recherche suit.';
export const RIEN_SUR_TA_PHOTO = 'Rien de lisible sur ta photo. Tape le titre ou l’auteur.';

export const PHOTO_D_ETAGERE = 'Photographier une étagère';
export const AIDE_DE_LA_PHOTO_D_ETAGERE = 'Dans l’ordre de ta vraie étagère.';

export type EtatDeLaPhotoDEtagere = 'a-venir' | 'sans-reseau' | 'allumee';

/** Whether a shelf can be photographed now; without a way to read it, that is still to come. */
export function etatDeLaPhotoDEtagere({
  lecturePossible,
  reseau = 'inconnu',
}: {
  lecturePossible: boolean;
  reseau?: EtatDuReseau;
}): EtatDeLaPhotoDEtagere {
  if (!lecturePossible) return 'a-venir';
  return reseau === 'sans-reseau' ? 'sans-reseau' : 'allumee';
}

const RANGS = [
  'première',
  'deuxième',
  'troisième',
  'quatrième',
  'cinquième',
  'sixième',
  'septième',
  'huitième',
  'neuvième',
  'dixième',
  'onzième',
  'douzième',
  'treizième',
  'quatorzième',
  'quinzième',
  'seizième',
  'dix-septième',
  'dix-huitième',
  'dix-neuvième',
  'vingtième',
];

/** "troisième", "21e"; empty without a rank. */
export function rangEnLettres(rang: number): string {
  if (!Number.isInteger(rang) || rang < 1) return '';
  return RANGS[rang - 1] ?? `${rang}e`;
}

export function photoQuiSeLit(rang: number): string {
  return ['La', rangEnLettres(rang), 'photo se lit…'].filter(Boolean).join(' ');
}

/** By its place in the list, counted from 0. */
export function numeroDeLaPhoto(place: number): string {
  return `Photo ${Number.isInteger(place) && place > 0 ? place + 1 : 1}`;
}

/** Why a photo could not be taken or read. */
export function phraseDeLaLectureRatee(raison: string): string {
  return MESSAGES_DE_LA_LECTURE[raison] ?? MESSAGES_DE_LA_LECTURE.ia!;
}

export function compteDesPhotos(photos: number): string {
  return `${photos} photo${photos === 1 ? '' : 's'}`;
}

export function intituleDesLivresLus(livres: number): string {
  return `Livres lus · ${livres}`;
}

export function pourLEtagere(nom: string | null | undefined): string {
  return nom?.trim() ? `Pour ${nom.trim()}` : '';
}

export function reessayerLesPhotos(photos: number): string {
  return photos > 1 ? `Réessayer ces ${photos} photos` : REESSAYER_CETTE_PHOTO;
}

// ---------------------------------------------------------------------------
// What was read in a pile or on a shelf
// ---------------------------------------------------------------------------

export const TITRE_DU_BILAN_DE_L_ETAGERE = 'Ce que j’ai lu';
export const DANS_L_ORDRE_DE_LA_PHOTO = 'Dans l’ordre de la photo. Le premier rangé sera de face.';
export const DEJA_DANS_MES_LIVRES = 'Déjà dans Mes livres';
export const DANS_MES_LIVRES = 'Dans Mes livres';
export const DECOCHER_POUR_LAISSER = 'Décoche un livre pour le laisser hors de cette étagère.';
export const LAISSE_HORS_DE_L_ETAGERE = 'Laissé hors de cette étagère';
export const RIEN_A_RANGER = 'Rien à ranger';
export const ECHEC_DU_RANGEMENT =
  'Les livres sont dans ta bibliothèque, mais l’étagère n’a pas pu être rangée. Touche « Ranger » pour réessayer.';

export const TRANCHE_NON_RECONNUE = 'Tranche non reconnue';
export const CHERCHER_LA_TRANCHE = 'Chercher';
/** The same, in a list that was imported. */
export const PAS_TROUVE_AU_CATALOGUE = 'Pas trouvé au catalogue';

export const AIDE_DE_L_ENCART_DES_PHOTOS = 'Pour une tranche que tu reconnais';
export const REPRENDRE_LA_PHOTO = 'Reprendre la photo';
export const LIBELLE_REPRENDRE = 'Reprendre';
export const RIEN_DE_LISIBLE_DESSUS = 'Rien n’a pu être lu dessus';

// Leaving before everything is kept.
export const QUESTION_ABANDON_DE_LA_LECTURE = 'Abandonner la photo qui se lit ?';
export const ABANDON_DE_LA_PILE = 'Rien n’a été enregistré, et les photos ne sont pas gardées.';
export const ABANDON_DE_LA_PILE_ENTAMEE = 'Ce qui est déjà ajouté reste. Le reste n’est pas gardé.';
export const ABANDON_DE_L_ETAGERE_ENTAMEE =
  'Ce qui est déjà rangé sur l’étagère y reste. Les photos ne sont pas gardées.';

export function questionDAbandonDeLaPile(livres: number): string {
  return livres === 1 ? 'Abandonner le livre lu ?' : `Abandonner les ${livres} livres lus ?`;
}

export function titreDuBilanDesPhotos(photos: number): string {
  return photos > 1 ? 'Sur tes photos' : 'Sur ta photo';
}

export function ajouterLesLivres(livres: number): string {
  return `Ajouter ${livres} livre${livres === 1 ? '' : 's'}`;
}

export function rangerLesLivres(livres: number): string {
  if (!Number.isInteger(livres) || livres < 1) return 'Ranger';
  return `Ranger ${livres} livre${livres === 1 ? '' : 's'}`;
}

export function alerteDesTranchesIllisibles(illisibles: number, total: number, facon = 'une pile'): string {
  const combien =
    illisibles > 1
      ? `${illisibles} tranches sur ${total} n’ont pas pu être lues.`
      : `${illisibles} tranche sur ${total} n’a pas pu être lue.`;
  return `${combien} ${dePlusPres(facon)}`;
}

/** `facon`: how the photos are taken, "une pile" or "une rangée" at a time. */
function dePlusPres(facon: string): string {
  return `Une photo de plus près, ${facon} à la fois, marche mieux.`;
}

/** What the phone may have missed when it read the photos itself. */
export function alerteDuTelephone(
  { lues = 0, photos = 1 }: { /** Titles. */ lues?: number; photos?: number },
  facon = 'une pile',
): string {
  const ou = photos > 1 ? 'tes photos' : 'ta photo';
  if (lues === 0) {
    return `Le téléphone n’a lu aucun titre sur ${ou}. ${dePlusPres(facon)} Le téléphone ne lit que les lettres latines : si les titres sont dans une autre écriture, en ligne ils peuvent être lus.`;
  }
  if (lues === 1) return `Le téléphone n’a lu qu’un titre sur ${ou}.`;
  return 'Certaines tranches n’ont peut-être pas été lues.';
}

// ---------------------------------------------------------------------------
// Looking for one spine
// ---------------------------------------------------------------------------

export const LIBELLE_SUIVANTE = 'Suivante';
export const CHERCHE_DANS_LES_CATALOGUES = 'Cherché dans Open Library et la BnF.';
export const TITRES_PROPOSES = 'Titres proposés';
export const PAS_TROUVE_MON_LIVRE = 'Je n’ai pas trouvé mon livre';
export const SAISIR_CE_LIVRE_A_LA_MAIN = 'Saisir ce livre à la main';
export const IGNORER_CETTE_TRANCHE = 'Ignorer cette tranche';
export const RIEN_POUR_LA_TRANCHE = 'Rien trouvé. Corrige le texte, ou saisis ce livre à la main.';
export const RAISON_DE_LA_TRANCHE_A_SAISIR = 'Le catalogue ne connaît pas cette tranche. Ce que tu tapes ici fera foi.';

export function chercherLesTranches(tranches: number): string {
  return `Chercher les ${tranches} tranches, une à une`;
}

export function trancheSurCombien(rang: number, tranches: number): string {
  return `Tranche ${rang} sur ${tranches}`;
}

export function ceQuiAEteLu({ titre, auteur }: Pick<TrancheLue, 'titre' | 'auteur'>): string {
  return `lu : « ${[titre.trim(), auteur.trim()].filter(Boolean).join(', ')} »`;
}

/** Where to look on the photo: the spine's rank, and the titles beside it. */
export function phraseDeLaPlace(
  { rang, avant = '', apres = '' }: { rang: number; avant?: string; apres?: string },
  photos = 1,
): string {
  const ordinal = rangEnLettres(rang);
  if (ordinal === '') return '';
  const tete = `${premiereEnMajuscule(ordinal)} ${photos > 1 ? 'sur tes photos' : 'sur la photo'}`;
  if (avant && apres) return finirLaPhrase(`${tete}, entre ${avant} et ${apres}`);
  if (apres) return finirLaPhrase(`${tete}, avant ${apres}`);
  return finirLaPhrase(avant ? `${tete}, après ${avant}` : tete);
}

/** What keeps a book typed for a spine from being added; empty when nothing does. */
export function raisonDuValiderDeLaTranche({
  titre,
  auteur,
  isbnFaux = false,
}: {
  titre: string;
  auteur: string;
  isbnFaux?: boolean;
}): string {
  const sansTitre = titre.trim() === '';
  if (auteur.trim() === '') return sansTitre ? 'Il manque le titre et l’auteur.' : 'Il manque l’auteur.';
  if (sansTitre) return 'Il manque le titre.';
  return isbnFaux ? 'L’ISBN n’est pas valide : corrige-le, ou laisse-le vide.' : '';
}
