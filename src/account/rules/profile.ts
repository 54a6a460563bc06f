import { CHOISIR_DANS_TES_PHOTOS } from '../../design/rules/photo-words';
import {
  couperAuPlus,
  deOuD,
  enPhrases,
  premiereEnMajuscule,
  sansPointFinal,
  surUneLigne,
} from '../../store/rules/texts';

export const PRENOM_MAX = 20;

/** In code units, as the field counts them. */
export const NOM_DE_BIBLIOTHEQUE_MAX = 40;

export const DONNER_UN_PRENOM = 'Donner un prénom';

/** The drawn faces that a reader can choose. */
export const EMBLEMES = [
  { id: 'plume', nom: 'Plume', phrase: 'Pour qui écrit dans les marges.' },
  { id: 'marque-page', nom: 'Marque-page', phrase: 'Pour qui ne corne jamais les pages.' },
  { id: 'lampe', nom: 'Lampe', phrase: 'Pour qui lit tard.' },
  { id: 'tasse', nom: 'Tasse', phrase: 'Pour qui lit avec un thé qui refroidit.' },
  { id: 'chat', nom: 'Chat', phrase: 'Pour qui partage ses genoux avec un livre.' },
  { id: 'fauteuil', nom: 'Fauteuil', phrase: 'Pour qui a son coin de lecture.' },
  { id: 'lunettes', nom: 'Lunettes', phrase: 'Pour qui lit les notes de bas de page.' },
  { id: 'bougie', nom: 'Bougie', phrase: 'Pour qui lit quand la maison dort.' },
] as const;

export type IdDEmbleme = (typeof EMBLEMES)[number]['id'];

/** The face of a reader who chose none: the first letter of their name. */
export const EMBLEME_INITIALE = 'initiale';
export const NOM_DE_L_INITIALE = 'Initiale';
export const PHRASE_DE_L_INITIALE = 'Ton nom, comme sur une page de garde.';

/** The cell of the grid that shows the reader's photo. */
export const CASE_DE_LA_PHOTO = 'photo';

export const MOTS_DE_TON_EMBLEME = {
  titre: 'Ton emblème',
  modifier: 'Modifier',
  modifierParle: 'Modifier ton emblème ou ta photo',
  prendre: 'Prendre une photo',
  choisir: CHOISIR_DANS_TES_PHOTOS,
  note: 'Une photo reste sur ce téléphone.',
  revenir: 'Revenir à l’initiale',
  cameraRefusee: 'Sans accès à la caméra, tu peux choisir dans tes photos.',
  photoPasGardee: 'La photo n’a pas pu être gardée.',
} as const;

/** A first name as it is kept. */
export function prenomPropre(texte: unknown): string {
  return [...surUneLigne(texte)].slice(0, PRENOM_MAX).join('').trim();
}

export function initialeDuPrenom(prenom: string | null | undefined): string {
  const [premiere = ''] = (prenom ?? '').trim();
  return premiereEnMajuscule(premiere);
}

/** What the name's sheet says of where it goes. */
export function noteDuPrenom(connecte = false): string {
  return connecte ? 'Il est gardé avec ta sauvegarde en ligne.' : 'Il reste sur ton téléphone.';
}

function embleme(id: unknown): { nom: string; phrase: string } {
  return EMBLEMES.find((possible) => possible.id === id) ?? { nom: NOM_DE_L_INITIALE, phrase: PHRASE_DE_L_INITIALE };
}

export function emblemePropre(id: unknown): IdDEmbleme | typeof EMBLEME_INITIALE {
  return EMBLEMES.find((possible) => possible.id === id)?.id ?? EMBLEME_INITIALE;
}

/** The face as the settings name it. A photo hides the emblem. */
export function valeurDeTonEmbleme(id: unknown, avecUnePhoto = false): string {
  return avecUnePhoto ? 'Photo' : embleme(id).nom;
}

export function phraseDeTonEmbleme(id: unknown, avecUnePhoto = false): string {
  return avecUnePhoto ? '' : embleme(id).phrase;
}

export function annonceDUnEmbleme(id: unknown): string {
  const { nom, phrase } = embleme(id);
  return `${nom}. ${phrase}`;
}

export type ChoixDEmbleme = typeof CASE_DE_LA_PHOTO | typeof EMBLEME_INITIALE | IdDEmbleme;

/** The faces to choose from: a photo and an initial only when there is one to show. */
export function casesDeLaGrilleDesEmblemes({
  prenom,
  avecLaPhoto,
}: {
  prenom: string | null | undefined;
  avecLaPhoto: boolean;
}): ChoixDEmbleme[] {
  return [
    ...(avecLaPhoto ? ([CASE_DE_LA_PHOTO] as const) : []),
    ...(initialeDuPrenom(prenom) ? ([EMBLEME_INITIALE] as const) : []),
    ...EMBLEMES.map(({ id }) => id),
  ];
}

export function parleDuRondDeProfil(id: unknown, avecUnePhoto = false): string {
  const phrase = sansPointFinal(phraseDeTonEmbleme(id, avecUnePhoto));
  return enPhrases([`Ton emblème, ${valeurDeTonEmbleme(id, avecUnePhoto)}`, phrase]);
}

/** The library's name as it is kept. */
export function nomDeBibliothequePropre(texte: unknown): string {
  return couperAuPlus(surUneLigne(texte), NOM_DE_BIBLIOTHEQUE_MAX).trim();
}

/** The library named after its reader. */
export function etiquetteDeLaBibliotheque(prenom: string | null | undefined): string {
  const net = (prenom ?? '').trim();
  if (net === '') return '';
  return `La bibliothèque ${deOuD(net)}`;
}

/** The chosen name, even an empty one: a reader may want none. */
export function leNomDeLaBibliotheque(choisi: string | null | undefined, prenom: string | null | undefined): string {
  return choisi == null ? etiquetteDeLaBibliotheque(prenom) : choisi.trim();
}
