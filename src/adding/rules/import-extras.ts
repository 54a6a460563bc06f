import { STATUT_ENVIE } from '../../store/rules/closed-lists';
import { dateLisible } from '../../store/rules/dates';
import type { EtatDeLecture } from '../../store/rules/records';
import { enumerer, joindre } from '../../store/rules/texts';
import type { Apport, FinLue } from './import-table';

/** Noon in Greenwich is the same day nearly everywhere. A month or a year is stored as its first day. */
export function instantDeLaFin({ jour }: Pick<FinLue, 'jour'>): string {
  return `${`${jour}-01-01`.slice(0, 10)}T12:00:00.000Z`;
}

const lectureFinie = (fin: FinLue) => ({ fin: instantDeLaFin(fin), precisionFin: fin.precision });

interface FicheARemplir {
  statut?: string | null;
  note?: number | null;
  impression?: string | null;
  fin?: string | null;
  precisionFin?: string | null;
  lecturesDAvant?: readonly ReturnType<typeof lectureFinie>[];
}

/** A date beside a book to read isn't believed, unless another row tells of that reading. */
function lecturesDeLApport({ fin, autresFins }: Apport, statut: string | null | undefined): FinLue[] {
  return statut === 'Lu' || autresFins ? [...(autresFins ?? []), ...(fin ? [fin] : [])] : [];
}

/** The record with what the file adds. A wish was not read: it takes nothing. */
export function ficheAvecLApport<F extends FicheARemplir>(fiche: F, apport: Apport | null | undefined): F {
  if (!apport || fiche.statut === STATUT_ENVIE) return fiche;
  const { note, impression } = apport;
  const lectures = lecturesDeLApport(apport, fiche.statut).map(lectureFinie);
  const derniere = fiche.statut === 'Lu' ? lectures.pop() : undefined;
  return {
    ...fiche,
    ...(note !== null && { note }),
    ...(impression !== '' && { impression }),
    ...derniere,
    ...(lectures.length > 0 && { lecturesDAvant: lectures }),
  };
}

/** What the card of a line announces: "5 étoiles · lu le 14 mai 2023 · un avis". */
export function phraseDeLApport(apport: Apport | null | undefined, statut: EtatDeLecture | null | undefined): string {
  if (!apport) return '';
  const { note, impression } = apport;
  const fins = lecturesDeLApport(apport, statut).map(
    ({ jour, precision }) => `${precision === 'jour' ? 'le' : 'en'} ${dateLisible(jour)}`,
  );
  return joindre([
    note !== null && (note === 1 ? '1 étoile' : `${note} étoiles`),
    fins.length > 0 && `lu ${enumerer(fins)}`,
    impression !== '' && 'un avis',
  ]);
}
