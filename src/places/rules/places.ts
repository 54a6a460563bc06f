import { estUneAdresse } from '../../store/rules/file-names';
import { objetDuJson } from '../../store/rules/json';
import { dansLAdresse, joindre, net } from '../../store/rules/texts';

/** @public */
export const TYPES_DE_LIEU = ['librairie', 'site', 'libre'] as const;

/** A bookshop or a library, found on the map. */
export interface Librairie {
  type: 'librairie';
  nom: string;
  adresse: string;
  localite: string;
  latitude: number | null;
  longitude: number | null;
  source: string;
  sourceId: string;
}

export interface SiteNote {
  type: 'site';
  adresse: string;
  /** The host of the address, unless a name was given. */
  nom: string;
  /** The title that the page gives itself. */
  titre: string;
}

/** The reader's own words. */
export interface LieuLibre {
  type: 'libre';
  nom: string;
}

/** Where a book can be found, or where a copy came from. */
export type LieuNote = Librairie | SiteNote | LieuLibre;

/** What a search brings: `distance` in metres is for the list alone, and never stored. */
export type LieuTrouve = Librairie & { distance: number | null };

export interface Position {
  latitude: number;
  longitude: number;
}

/** The geocoder that looks for bookshops and libraries. */
export const PHOTON = 'https://photon.komoot.io/api/';

/** Fewer letters find everything and nothing. */
export const LETTRES_AU_MOINS = 2;
export const LIEUX_AU_PLUS = 5;

export const SORTES_LIBRAIRIES: readonly string[] = ['shop:books'];
export const SORTES_BIBLIOTHEQUES: readonly string[] = ['amenity:library'];

const TOUTES_LES_SORTES = [...SORTES_LIBRAIRIES, ...SORTES_BIBLIOTHEQUES];

const VILLES_A_ARRONDISSEMENTS = [
  { ville: 'Paris', prefixe: '750' },
  { ville: 'Lyon', prefixe: '690' },
  { ville: 'Marseille', prefixe: '130' },
] as const;

function enCoordonnee(valeur: unknown): number | null {
  const nombre = typeof valeur === 'string' && valeur.trim() !== '' ? Number(valeur) : valeur;
  return typeof nombre === 'number' && Number.isFinite(nombre) ? nombre : null;
}

/** A place as stored, or as a search gave it, without what doesn't belong to it; null when it names nothing. */
export function lireLeLieu(valeur: unknown): LieuNote | null {
  const lieu = objetDuJson(valeur);
  const nom = net(lieu?.nom);
  const adresse = net(lieu?.adresse);
  switch (lieu?.type) {
    case 'libre':
      return nom === '' ? null : { type: 'libre', nom };
    case 'site':
      return adresse === '' ? null : { type: 'site', adresse, nom: nom || nomDuSite(adresse), titre: net(lieu.titre) };
    case 'librairie':
      return nom === ''
        ? null
        : {
            type: 'librairie',
            nom,
            adresse,
            localite: net(lieu.localite),
            latitude: enCoordonnee(lieu.latitude),
            longitude: enCoordonnee(lieu.longitude),
            source: net(lieu.source),
            sourceId: net(lieu.sourceId),
          };
    default:
      return null;
  }
}

/** The place as it is stored. */
export function ecrireLeLieu(valeur: unknown): string | null {
  const lieu = lireLeLieu(valeur);
  return lieu && JSON.stringify(lieu);
}

export function lieuLibre(texte: string | null | undefined): LieuLibre | null {
  const nom = net(texte);
  return nom === '' ? null : { type: 'libre', nom };
}

/** The host of a web address, without "www.". */
export function nomDuSite(adresse: string | null | undefined): string {
  const [hote = ''] = net(adresse)
    .replace(/^[a-z][a-z0-9+.-]*:\/\//i, '')
    .split(/[/?#]/);
  return hote
    .replace(/:\d+$/, '')
    .toLowerCase()
    .replace(/^www\./, '');
}

export function nomDuLieu(lieu: unknown): string {
  return lireLeLieu(lieu)?.nom ?? '';
}

/** The town of a bookshop. A large town without its arrondissement would say too little. */
export function villeDuLieu(lieu: unknown): string {
  const lu = lireLeLieu(lieu);
  if (lu?.type !== 'librairie') return '';
  const [codePostal = ''] = /\b\d{5}\b/.exec(lu.adresse) ?? [];
  const grande = VILLES_A_ARRONDISSEMENTS.some(
    ({ ville, prefixe }) => ville === lu.localite && codePostal.startsWith(prefixe),
  );
  const arrondissement = Number(codePostal.slice(-2));
  if (!grande || arrondissement < 1 || arrondissement > 20) return lu.localite;
  return `${lu.localite} ${arrondissement === 1 ? '1er' : `${arrondissement}e`}`;
}

/** The place on one line. */
export function ligneDuLieu(lieu: unknown): string {
  return joindre([nomDuLieu(lieu), villeDuLieu(lieu)]);
}

/** What stands under its name. */
export function adresseDuLieu(lieu: unknown): string {
  const lu = lireLeLieu(lieu);
  if (lu?.type === 'site') return lu.titre;
  return lu?.type === 'librairie' ? lu.adresse : '';
}

/** The button that opens the place. */
export function actionDuLieu(lieu: unknown): { libelle: string; parle: string } | null {
  const lu = lireLeLieu(lieu);
  if (!lu) return null;
  return lu.type === 'site'
    ? { libelle: 'Ouvrir', parle: `Ouvrir ${lu.nom}` }
    : { libelle: 'Y aller', parle: `Itinéraire vers ${lu.nom}` };
}

/** What that button opens: the site itself, or the phone's own map. */
export function lienDuLieu(lieu: unknown, plateforme = 'ios'): string | null {
  const lu = lireLeLieu(lieu);
  if (!lu) return null;
  if (lu.type === 'site') return adresseComplete(lu.adresse);

  const nom = dansLAdresse(lu.nom);
  const situe = lu.type === 'librairie' && lu.latitude !== null && lu.longitude !== null;
  const point = situe ? `${lu.latitude},${lu.longitude}` : '';
  const recherche = lu.type === 'librairie' && lu.adresse !== '' ? dansLAdresse(`${lu.nom}, ${lu.adresse}`) : nom;

  if (plateforme === 'android') return point ? `geo:${point}?q=${point}(${nom})` : `geo:0,0?q=${recherche}`;
  if (lu.type === 'libre') return `https://maps.apple.com/?q=${nom}`;
  return point ? `https://maps.apple.com/?daddr=${point}&q=${nom}` : `https://maps.apple.com/?daddr=${recherche}`;
}

/** Metres up to a kilometre, then kilometres; never a precision that nobody walks. */
export function distanceLisible(metres: number | string | null | undefined): string {
  const distance = enCoordonnee(metres);
  if (distance === null || distance < 0) return '';
  if (distance < 995) return `${Math.max(10, Math.round(distance / 10) * 10)} m`;
  if (distance < 9950) return `${(Math.round(distance / 100) / 10).toFixed(1).replace('.', ',')} km`;
  return `${Math.round(distance / 1000)} km`;
}

/** About a kilometre wide: enough to sort bookshops, too little to tell where the reader is. */
export function arrondirLaPosition(position: unknown): Position | null {
  const { latitude, longitude } = (position ?? {}) as Partial<Record<keyof Position, unknown>>;
  if (typeof latitude !== 'number' || typeof longitude !== 'number') return null;
  if (!Number.isFinite(latitude) || !Number.isFinite(longitude)) return null;
  return { latitude: Math.round(latitude * 100) / 100, longitude: Math.round(longitude * 100) / 100 };
}

/** The request to the geocoder. `position` only ever leaves rounded. */
export function adresseDeRecherche(
  texte: string,
  position: Position | null = null,
  sortes: readonly string[] = TOUTES_LES_SORTES,
): string {
  const autour = arrondirLaPosition(position);
  return `${PHOTON}?${[
    `q=${dansLAdresse(texte)}`,
    'lang=fr',
    'limit=10',
    ...sortes.map((sorte) => `osm_tag=${dansLAdresse(sorte)}`),
    ...(autour ? [`lat=${autour.latitude}`, `lon=${autour.longitude}`] : []),
  ].join('&')}`;
}

/** As the crow flies. */
export function distanceEnMetres(a: Position | null | undefined, b: Position | null | undefined): number | null {
  if (!a || !b) return null;
  const radians = (degres: number) => (degres * Math.PI) / 180;
  const h =
    Math.sin(radians(b.latitude - a.latitude) / 2) ** 2 +
    Math.cos(radians(a.latitude)) *
      Math.cos(radians(b.latitude)) *
      Math.sin(radians(b.longitude - a.longitude) / 2) ** 2;
  return Math.round(12_742_000 * Math.asin(Math.min(1, Math.sqrt(h))));
}

/** One answer of the geocoder; null when it has no name or stands nowhere. */
export function lieuDepuisPhoton(reponse: unknown, position: Position | null = null): LieuTrouve | null {
  const { geometry, properties } = objetDuJson(reponse) ?? {};
  const coordonnees: unknown = objetDuJson(geometry)?.coordinates;
  const [longitude, latitude]: unknown[] = Array.isArray(coordonnees) ? coordonnees : [];
  const lieu = objetDuJson(properties) ?? {};
  const nom = net(lieu.name);
  if (nom === '' || typeof latitude !== 'number' || typeof longitude !== 'number') return null;

  const ensemble = (parties: readonly unknown[], entre: string) => parties.map(net).filter(Boolean).join(entre);
  return {
    type: 'librairie',
    nom,
    adresse: ensemble(
      [ensemble([lieu.housenumber, lieu.street], ' '), ensemble([lieu.postcode, lieu.city], ' ')],
      ', ',
    ),
    localite: net(lieu.city),
    latitude,
    longitude,
    source: 'osm',
    sourceId: net(lieu.osm_type) + net(lieu.osm_id),
    distance: distanceEnMetres(position, { latitude, longitude }),
  };
}

/** True when what was typed or pasted is the address of a site rather than a name. */
export function estUneAdresseDeSite(texte: string | null | undefined): boolean {
  const tape = net(texte);
  if (tape === '' || /\s/.test(tape)) return false;
  return estUneAdresse(tape) || /^(?:www\.)?(?:[a-z0-9-]+\.)+[a-z]{2,}(?:[/?#].*)?$/i.test(tape);
}

export function adresseComplete(texte: string | null | undefined): string {
  const adresse = net(texte);
  return estUneAdresse(adresse) ? adresse : `https://${adresse}`;
}
