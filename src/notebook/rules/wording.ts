import { auteursDuLivre } from '../../store/rules/names';
import { joindre, net, nombreLisible } from '../../store/rules/texts';
import { dateDuCarnet, motsDuType } from './traces';

type Texte = string | null | undefined;

/** The books being read come first when a trace looks for its book. */
export function enCoursDAbord<L extends { enCours: boolean }>(livres: readonly L[]): L[] {
  return [...livres.filter(({ enCours }) => enCours), ...livres.filter(({ enCours }) => !enCours)];
}

const TRACES_GARDEES: ReadonlyMap<string, string> = new Map([
  ['citation', 'Citation gardée'],
  ['note', 'Note gardée'],
  ['photo', 'Photo gardée'],
  ['voix', 'Voix gardée'],
]);

export function messageDeLaTraceGardee(type?: Texte): string {
  return TRACES_GARDEES.get(type ?? '') ?? 'Trace gardée';
}

/** "Ana Sol, Paul Roc · en cours", under the title of the book that is written about */
export function ligneDeLaCarteDeLaPage({
  auteurs,
  etatLecture,
}: {
  auteurs?: readonly Texte[] | null;
  etatLecture?: Texte;
}): string {
  return joindre([auteursDuLivre({ auteurs }), net(etatLecture).toLowerCase()]);
}

/** "Citation · 3 mars" */
export function titreDeLaTrace(
  { type, dateCreation }: { type?: Texte; dateCreation?: Texte },
  maintenant = new Date(),
): string {
  return joindre([motsDuType(type).court, dateDuCarnet(dateCreation, maintenant)]);
}

/** From one trace to the others of its book; empty when it is alone. */
export function lienDesTracesDuLivre(traces: number): string {
  return traces > 1 ? `Les ${nombreLisible(traces)} traces de ce livre` : '';
}
