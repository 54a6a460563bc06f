import { nombreLisible } from '../../store/rules/texts';

export interface FormatDExport<C extends string> {
  cle: C;
  nom: string;
  aide: string;
}

export const FORMATS_D_EXPORT: readonly FormatDExport<'pdf' | 'texte' | 'tableur'>[] = [
  { cle: 'pdf', nom: 'PDF', aide: 'Mis en page comme le carnet, photos comprises' },
  { cle: 'texte', nom: 'Texte', aide: 'À relire ou à coller ailleurs' },
  { cle: 'tableur', nom: 'Tableur', aide: 'Une ligne par trace, pour trier ou compter' },
];

/** A phone that can't print starts on "texte". */
export const FORMAT_D_EXPORT_PAR_DEFAUT = 'pdf';

export const FORMATS_DE_LA_BIBLIOTHEQUE: readonly FormatDExport<'texte' | 'tableur'>[] = [
  { cle: 'texte', nom: 'Texte', aide: 'Un paragraphe par livre, à relire ou à coller ailleurs' },
  { cle: 'tableur', nom: 'Tableur', aide: 'Une ligne par livre, avec son ISBN, pour trier ou reprendre ailleurs' },
];

export const FORMAT_DE_LA_BIBLIOTHEQUE_PAR_DEFAUT = 'texte';

/** Quotations and notes of one book that the library's text gives; the others are counted. */
export const TRACES_PAR_LIVRE_DANS_L_EXPORT = 2;

export const LIVRES_DANS_L_APERCU = 3;

function libelleDuBouton(combien: number | null | undefined, nom: string): string {
  const nombre = Math.max(0, Math.round(combien || 0));
  return `Exporter ${nombreLisible(nombre)} ${nom}${nombre > 1 ? 's' : ''}`;
}

export function libelleDuBoutonDExport(traces: number | null | undefined): string {
  return libelleDuBouton(traces, 'trace');
}

export function libelleDuBoutonDeLaBibliotheque(livres: number | null | undefined): string {
  return libelleDuBouton(livres, 'livre');
}
