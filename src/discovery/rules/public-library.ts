import { type LieuNote, lireLeLieu, nomDuSite } from '../../places/rules/places';
import { objetDuJson, texteDuJson } from '../../store/rules/json';

/** The library where the reader borrows. */
export interface Mediatheque {
  lieu: Exclude<LieuNote, { type: 'site' }>;
  /** Its catalogue, where books are looked for and reserved. */
  site: string;
}

export const MOTS_DE_LA_MEDIATHEQUE = {
  titre: 'L’emprunter',
  ajouter: 'Ajoute ta médiathèque, une seule fois',
  page: 'Ta médiathèque',
  retour: 'Où le trouver',
  phrase: 'Celle où tu empruntes. Tu ne la nommes qu’une fois.',
  phraseDeReglages: '« Où le trouver » l’ouvre quand tu veux emprunter un livre.',
  nom: 'Son nom',
  inviteDuNom: 'Une médiathèque',
  aideDuNom: 'Ou écris simplement son nom.',
  site: 'Le site de son catalogue',
  exempleDuSite: 'catalogue.mediatheque.exemple.fr',
  aideDuSite: 'Le site de ton réseau, là où tu cherches et réserves un livre.',
  enregistrer: 'Enregistrer',
  retirer: 'Retirer ma médiathèque',
  retiree: 'Médiathèque retirée',
  aucune: 'Aucune',
} as const;

/** A web address that can be opened, or null. */
export function siteDuCatalogue(texte: unknown): string | null {
  const net = texteDuJson(texte);
  const avecSchema = /^https?:\/\//i.test(net);
  const adresse = net.replace(/^https?:\/\//i, '');
  if (!/^(?:www\.)?(?:[a-z0-9-]+\.)+[a-z]{2,}(?::\d+)?(?:[/?#]\S*)?$/i.test(adresse)) return null;
  return avecSchema ? net : `https://${net}`;
}

/** The catalogue's address as readers know it. */
export const domaineDuCatalogue = nomDuSite;

function lieuDEmprunt(valeur: unknown): Mediatheque['lieu'] | null {
  const lieu = lireLeLieu(valeur);
  return lieu && lieu.type !== 'site' ? lieu : null;
}

/** The stored library, or null when it can't be used any more. */
export function laMediatheque(valeur: unknown): Mediatheque | null {
  const mediatheque = objetDuJson(valeur);
  const lieu = lieuDEmprunt(mediatheque?.lieu);
  const site = siteDuCatalogue(mediatheque?.site);
  return lieu && site ? { lieu, site } : null;
}

export type MediathequeAGarder = { ok: true; valeur: string } | { ok: false; manquants: ('nom' | 'site')[] };

/** What to store of an entry, or what is missing from it. */
export function mediathequeAGarder(lieuDonne: unknown, siteDonne: unknown): MediathequeAGarder {
  const lieu = lieuDEmprunt(lieuDonne);
  const site = siteDuCatalogue(siteDonne);
  if (lieu && site) return { ok: true, valeur: JSON.stringify({ lieu, site } satisfies Mediatheque) };
  return { ok: false, manquants: [...(lieu ? [] : (['nom'] as const)), ...(site ? [] : (['site'] as const))] };
}

/** False when saving would change nothing. */
export function mediathequeEnregistrable(lieu: unknown, site: unknown, enregistree: unknown = null): boolean {
  const entree = mediathequeAGarder(lieu, site);
  const actuelle = laMediatheque(enregistree);
  return entree.ok && (!actuelle || JSON.stringify(actuelle) !== entree.valeur);
}

export function valeurDeLaMediatheque(valeur: unknown): string {
  return laMediatheque(valeur)?.lieu.nom ?? MOTS_DE_LA_MEDIATHEQUE.aucune;
}
