import { comparerEnFrancais } from '../../store/rules/collation';
import { dateLisible, jourDuTelephone } from '../../store/rules/dates';
import { dansSaSerie } from '../../store/rules/keys';
import type { EntreeDuCarnet } from '../../store/rules/records';
import { net, nombreLisible, quantiteLisible } from '../../store/rules/texts';
import { type GroupeDUnLivre, livresDuCarnet } from './order-and-filters';
import { motsDuType } from './traces';

type Traces = readonly EntreeDuCarnet[];

export type FormatEcrit = 'texte' | 'tableur';
export type FormatDuCarnet = 'pdf' | FormatEcrit;

/** `pasJoints` counts the photos and voices whose file was missing. */
export type ResultatDeLExport = ExportReussi | { reussi: false; message: string };

export interface ExportReussi {
  reussi: true;
  nom: string;
  pasJoints?: { photos: number; voix: number };
  /** A photographed page can't be read in it. */
  photosPetites?: boolean;
}

export const SANS_TITRE = 'Sans titre';

export interface FormatDExport<C extends string> {
  cle: C;
  nom: string;
  aide: string;
}

export const FORMATS_D_EXPORT: readonly FormatDExport<FormatDuCarnet>[] = [
  { cle: 'pdf', nom: 'PDF', aide: 'Mis en page comme le carnet, photos comprises' },
  { cle: 'texte', nom: 'Texte', aide: 'À relire ou à coller ailleurs' },
  { cle: 'tableur', nom: 'Tableur', aide: 'Une ligne par trace, pour trier ou compter' },
];

/** A phone that can't print starts on "texte". */
export const FORMAT_D_EXPORT_PAR_DEFAUT = 'pdf';

export const FORMATS_DE_LA_BIBLIOTHEQUE: readonly FormatDExport<FormatEcrit>[] = [
  { cle: 'texte', nom: 'Texte', aide: 'Un paragraphe par livre, à relire ou à coller ailleurs' },
  { cle: 'tableur', nom: 'Tableur', aide: 'Une ligne par livre, avec son ISBN, pour trier ou reprendre ailleurs' },
];

export const FORMAT_DE_LA_BIBLIOTHEQUE_PAR_DEFAUT = 'texte';

/** Quotations and notes of one book that the library's text gives; the others are counted. */
export const TRACES_PAR_LIVRE_DANS_L_EXPORT = 2;

export const LIVRES_DANS_L_APERCU = 3;

function libelleDuBouton(combien: number | null | undefined, nom: string): string {
  const nombre = Math.max(0, Math.round(combien || 0));
  return `Exporter ${quantiteLisible(nombre, nom)}`;
}

export function libelleDuBoutonDExport(traces: number | null | undefined): string {
  return libelleDuBouton(traces, 'trace');
}

export function libelleDuBoutonDeLaBibliotheque(livres: number | null | undefined): string {
  return libelleDuBouton(livres, 'livre');
}

export function nomDeLExport(quand = new Date()): string {
  return `Carnet Pagelin ${jourDuTelephone(quand)}`;
}

/** "3 citations" when they are all of one kind, else "3 traces". */
export function compteDeLExport(traces: Traces = []): string {
  const type = traces[0]?.type;
  const memeType = type !== undefined && traces.every((trace) => trace.type === type);
  const { un, plusieurs } = memeType ? motsDuType(type) : { un: 'trace', plusieurs: 'traces' };
  return `${nombreLisible(traces.length)} ${traces.length > 1 ? plusieurs : un}`;
}

export function datesDeLExport(traces: Traces = []): string {
  const jours = traces
    .map(({ dateCreation }) => jourDuTelephone(dateCreation))
    .filter(Boolean)
    .sort();
  if (jours.length === 0) return '';
  const [premier, dernier] = [dateLisible(jours[0]), dateLisible(jours.at(-1))];
  return premier === dernier ? `le ${premier}` : `du ${premier} au ${dernier}`;
}

export type PorteeDeLExport = 'tout' | 'choisies' | 'affiche' | 'livre';

export function choixDeLExport(
  toutes: Traces = [],
  affichees: Traces | null = null,
  choisies: Traces | null = null,
): { cle: PorteeDeLExport; libelle: string; compte: string }[] {
  const choix = (cle: PorteeDeLExport, libelle: string, traces?: Traces) => ({
    cle,
    libelle,
    compte: traces ? compteDeLExport(traces) : '',
  });
  return [
    choix('tout', 'Tout le carnet', toutes),
    ...(choisies ? [choix('choisies', 'Les traces choisies', choisies)] : []),
    ...(affichees && !choisies ? [choix('affiche', 'Ce qui est affiché', affichees)] : []),
    choix('livre', 'Un livre'),
  ];
}

/** By title, each book's traces in the order of its pages. */
export function livresDeLExport(traces: Traces = []): GroupeDUnLivre[] {
  return livresDuCarnet(traces, 'titre');
}

interface LivreARanger {
  id: string;
  titre?: string | null;
  triTitre?: string | null;
  triAuteur?: string | null;
}

export function livresDansLOrdreDeLExport<L extends LivreARanger>(livres: readonly L[] = []): L[] {
  const titreDe = ({ triTitre, titre }: L) => dansSaSerie(net(triTitre)) || net(titre);
  return [...livres].sort(
    (a, b) =>
      comparerEnFrancais(net(a.triAuteur), net(b.triAuteur)) ||
      comparerEnFrancais(titreDe(a), titreDe(b)) ||
      comparerEnFrancais(a.id, b.id),
  );
}
