import { enumerer, nombreLisible, premiereEnMajuscule } from '../../store/rules/texts';

export const MOTS_DE_RETIRER = {
  menu: 'Retirer de ma bibliothèque',
  question: 'Retirer ce livre ?',
  sousTitre: 'Si tu ne l’as plus, tu peux garder sa mémoire.',
  garder: 'Je ne l’ai plus',
  effacer: 'L’effacer complètement',
  annuler: 'Annuler',
  seance: 'Une séance est ouverte sur ce livre. Termine-la d’abord.',
  terminer: 'Terminer la séance',
} as const;

/** The rest of the confirmation, whatever the book has. */
export const MOTS_DE_LA_SUPPRESSION_DU_LIVRE = {
  garder: 'Garder le livre',
  avecLesFiches: 'Supprimer aussi les fiches qui n’auront plus de livre',
} as const;

type Nombre = number | null | undefined;

/** Each ending for "one" and for more; nothing for none. */
function compter(combien: Nombre, un: string, plusieurs: (nombre: string) => string): string[] {
  const nombre = Math.round(combien || 0);
  if (nombre < 1) return [];
  return [nombre === 1 ? un : plusieurs(nombreLisible(nombre))];
}

function sesTraces(traces: Nombre): string[] {
  return compter(traces, 'sa trace', (nombre) => `ses ${nombre} traces`);
}

function enTeteDePhrase(morceaux: readonly string[]): string {
  return premiereEnMajuscule(enumerer(morceaux));
}

/** What stays when the copy has left home. */
export function ceQueGardeJeNeLAiPlus(
  traces: Nombre = 0,
  { impression = false, note = false }: { impression?: boolean; note?: boolean } = {},
): string {
  const depart = 'Il quitte tes étagères. Tu le retrouves dans Mes livres, sous Plus chez moi.';
  const restes = [...sesTraces(traces), ...(impression ? ['ton impression'] : []), ...(note ? ['ta note'] : [])];
  if (restes.length === 0) return depart;
  const pluriel = restes.length > 1 || restes[0]!.startsWith('ses ');
  return `${depart} ${enTeteDePhrase(restes)} ${pluriel ? 'restent' : 'reste'} dans ton carnet.`;
}

/** What goes when the book is erased. */
export function ceQueEffaceLEffacer(traces: Nombre = 0, { impression = false }: { impression?: boolean } = {}): string {
  const perdus = ['le livre', ...sesTraces(traces), ...(impression ? ['ton impression'] : [])];
  if (perdus.length === 1) return 'Le livre disparaît. On ne pourra pas le retrouver.';
  return `${enTeteDePhrase(perdus)} disparaissent. On ne pourra pas les retrouver.`;
}

export interface TracesQuiPartent {
  total: number;
  photos: number;
  voix: number;
}

export interface SuppressionDuLivre {
  question: string;
  /** What the traces hold; may be empty. */
  precision: string;
  consequence: string;
  reste: string;
  action: string;
}

/** The last question before a book is erased with all that hangs on it. */
export function laSuppressionDuLivre({
  traces,
  avecImpression = false,
  seances = 0,
}: {
  traces?: Partial<TracesQuiPartent> | null;
  avecImpression?: boolean;
  seances?: Nombre;
}): SuppressionDuLivre {
  const attachees = sesTraces(traces?.total);
  const contenu = [
    ...compter(traces?.photos, '1 photo', (nombre) => `${nombre} photos`),
    ...compter(traces?.voix, '1 voix', (nombre) => `${nombre} voix`),
  ];
  const emportes = [
    ...(avecImpression ? ['son impression'] : []),
    ...compter(seances, 'sa séance', (nombre) => `ses ${nombre} séances`),
  ];
  const pluriel = emportes.length > 1 || emportes[0]?.startsWith('ses ');
  const aussi = pluriel ? 'seront également supprimées.' : 'sera également supprimée.';
  return {
    question: `Supprimer ${enumerer(['ce livre', ...attachees])} ?`,
    precision: contenu.length > 0 ? `Dont ${enumerer(contenu)}.` : '',
    consequence: `${emportes.length > 0 ? `${enTeteDePhrase(emportes)} ${aussi} ` : ''}Cette action est définitive.`,
    reste: 'Ses auteurs et ses maisons d’édition restent.',
    action: attachees.length + emportes.length > 0 ? 'Tout supprimer' : 'Supprimer',
  };
}
