import { adresseDe, CACHE, DOCUMENTS, deplacer, existe, supprimer, taille } from '../../phone/data/files';
import { estUneAdresse } from '../rules/file-names';

let compteur = 0;

/** The time keeps two launches apart, the count two files of the same millisecond. */
function marque(): string {
  compteur += 1;
  return `${Date.now().toString(36)}-${compteur.toString(36)}`;
}

const enNomDeFichier = (texte: string) => texte.replace(/[^A-Za-z0-9-]/g, '-');

export const nomDuSonDeCarnet = () => `voix-${marque()}.m4a`;

export const nomDePhotoDeCarnet = () => `carnet-${marque()}.jpg`;

export const nomDePhotoDeDedicace = () => `dedicace-${marque()}.jpg`;

/** The settings keep this name alone: the photo is found again wherever the documents folder lies. */
export const nomDePhotoDeProfil = () => `profil-${marque()}.jpg`;

/** A new name at each call: a picture that replaces another one never takes its place before the reader agrees. */
export function nomDImageNeuf(prefixe: string, id: string): string {
  return `${prefixe}-${enNomDeFichier(`${id}-${marque()}`)}.jpg`;
}

/** The cover of an edition. Alone, the identifier of the edition gives the name that earlier versions used again and again. */
export const nomDePhoto = (id?: string | null) => `couverture-${enNomDeFichier(id || 'sans-numero')}.jpg`;

/** The photo of the copy comes before the picture of a catalogue; empty when there is neither. */
export function couvertureChoisie(
  livre: { couverturePhoto?: string | null; couvertureUrl?: string | null } | null | undefined,
): string {
  return livre?.couverturePhoto?.trim() || livre?.couvertureUrl?.trim() || '';
}

/** Catalogues are asked to fail rather than to send the picture of a missing cover. */
export function adresseAAfficher(adresse: string | null | undefined): string {
  const nette = (adresse ?? '').trim();
  return estUneAdresse(nette) && !nette.includes('?') ? `${nette}?default=false` : nette;
}

/** Empty when no such file was kept. */
export function adresseDUnePhotoGardee(nom: string | null | undefined): string {
  const net = (nom ?? '').trim();
  if (!net) return '';
  try {
    const adresse = adresseDe(DOCUMENTS, net);
    return existe(adresse) ? adresse : '';
  } catch {
    return '';
  }
}

/**
 * Moves a picked, taken or recorded file among the lasting ones and answers its new address; empty when
 * that failed. Without a name it is a cover, under a fresh name: the former cover stays until the caller,
 * once its row is saved, throws it away.
 */
export function garderLaPhoto(adresse: string | null | undefined, id?: string | null, nom?: string): string {
  const source = (adresse ?? '').trim();
  try {
    if (!source || !existe(source)) return '';
    const destination = adresseDe(DOCUMENTS, nom || nomDePhoto(`${id || 'sans-numero'}-${marque()}`));
    deplacer(source, destination);
    return destination;
  } catch {
    return '';
  }
}

/**
 * Rows may come from a backup of anywhere. Photos and sounds lie directly in the documents folder or
 * under the cache: nothing else may go, the library least of all.
 */
function estANous(adresse: string): boolean {
  if (adresse.startsWith(CACHE)) return true;
  return adresse.startsWith(DOCUMENTS) && !/[/\\]|%2f|%5c/i.test(adresse.slice(DOCUMENTS.length));
}

/** How many files were deleted. Web addresses are passed over. */
export function jeterLesPhotos(adresses: readonly (string | null | undefined)[]): number {
  let jetees = 0;
  for (const adresse of adresses) {
    if (!adresse || estUneAdresse(adresse)) continue;
    try {
      if (!estANous(adresse) || !existe(adresse)) continue;
      supprimer(adresse);
      jetees += 1;
    } catch {
      // The others still go.
    }
  }
  return jetees;
}

/** Deletes a temporary file, never a kept one. */
export function jeterLaPhotoDuCache(adresse: string | null | undefined): boolean {
  return adresse?.startsWith(CACHE) === true && jeterLesPhotos([adresse]) === 1;
}

/** A picture of the web shows, or not, once it is asked for. */
export function laPhotoEstLa(adresse: string): boolean {
  return estUneAdresse(adresse) || leFichierEstLa(adresse);
}

/** A row may come from another phone, and name a folder that this one may not even look into. */
export function leFichierEstLa(adresse: string): boolean {
  try {
    return existe(adresse);
  } catch {
    return false;
  }
}

/** An empty one is all that a cut transfer left: the whole one may still come back. */
export function leFichierEstEntier(adresse: string): boolean {
  try {
    return taille(adresse) > 0;
  } catch {
    return false;
  }
}
