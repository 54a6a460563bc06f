/** What a screen reader says of a photo that can be seen in full screen. */
export const MOTS_DE_LA_PHOTO_EN_GRAND = {
  fermer: 'Fermer la photo',
  agrandir: 'Ouvre la photo en grand',
  couverture: 'La couverture',
  photo: 'La photo',
} as const;

/** A service lends its photos from its own domain and those under it. */
const SOURCES: readonly [domaine: string, nom: string][] = [
  ['openlibrary.org', 'Open Library'],
  ['bnf.fr', 'BnF'],
  ['wikimedia.org', 'Wikimedia Commons'],
  ['wikipedia.org', 'Wikimedia Commons'],
  ['wikidata.org', 'Wikimedia Commons'],
];

const HOTE_DES_COUVERTURES = 'covers.openlibrary.org';

function hoteDe(adresse: string): string {
  const [, hote = ''] = /^https?:\/\/([^/?#:]*)/i.exec(adresse) ?? [];
  return hote.toLowerCase().replace(/^www\./, '');
}

/** The credit line of a photo found online; a photo of the reader's own has none. */
export function sourceDeLaPhoto(adresse: string | null | undefined, libelle = 'Couverture'): string {
  const hote = hoteDe((adresse ?? '').trim());
  const source = SOURCES.find(([domaine]) => hote === domaine || hote.endsWith(`.${domaine}`));
  return hote && `${libelle} : ${source?.[1] ?? hote}`;
}

/** The cover service keeps three sizes of each cover. */
export function adresseEnGrand(adresse: string | null | undefined): string {
  const entiere = (adresse ?? '').trim();
  return hoteDe(entiere) === HOTE_DES_COUVERTURES ? entiere.replace(/-[SM]\.jpg/i, '-L.jpg') : entiere;
}

export const CHOISIR_DANS_TES_PHOTOS = 'Choisir dans tes photos';
