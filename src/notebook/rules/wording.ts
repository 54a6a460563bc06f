import { net, nomsDe } from '../../store/rules/texts';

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
  return nomsDe([nomsDe(auteurs).join(', '), net(etatLecture).toLowerCase()]).join(' · ');
}
