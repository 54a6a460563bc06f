import { STATUT_ENVIE } from '../../store/rules/closed-lists';
import { dateLisible } from '../../store/rules/dates';
import type { EtatDeLecture } from '../../store/rules/records';
import { joindre } from '../../store/rules/texts';
import type { Apport, FinLue } from './import-table';

/** Noon in Greenwich is the same day nearly everywhere. A month or a year is stored as its first day. */
export function instantDeLaFin({ jour }: Pick<FinLue, 'jour'>): string {
  return `${`${jour}-01-01`.slice(0, 10)}T12:00:00.000Z`;
}

interface FicheARemplir {
  statut?: string | null;
  note?: number | null;
  impression?: string | null;
  fin?: string | null;
  precisionFin?: string | null;
}

/** The record with what the file adds. A wish was not read: it takes nothing. */
export function ficheAvecLApport<F extends FicheARemplir>(fiche: F, apport: Apport | null | undefined): F {
  if (!apport || fiche.statut === STATUT_ENVIE) return fiche;
  const { note, fin, impression } = apport;
  return {
    ...fiche,
    ...(note !== null && { note }),
    ...(impression !== '' && { impression }),
    ...(fiche.statut === 'Lu' && fin && { fin: instantDeLaFin(fin), precisionFin: fin.precision }),
  };
}

/** What the card of a line announces: "5 étoiles · lu le 14 mai 2023 · un avis". */
export function phraseDeLApport(apport: Apport | null | undefined, statut: EtatDeLecture | null | undefined): string {
  if (!apport) return '';
  const { note, fin, impression } = apport;
  return joindre([
    note !== null && (note === 1 ? '1 étoile' : `${note} étoiles`),
    statut === 'Lu' && fin && `lu ${fin.precision === 'jour' ? 'le' : 'en'} ${dateLisible(fin.jour)}`,
    impression !== '' && 'un avis',
  ]);
}
