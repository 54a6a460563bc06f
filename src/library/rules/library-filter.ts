import type { FiltreDeLaCartographie } from '../../statistics/rules/details-and-filters';
import type { CleDeTri } from './my-books';
import { CHEZ_MOI_AU_REPOS, type ChoixChezMoi } from './where-copies-are';

export type ModeDeMesLivres = 'couverture' | 'liste';

/** How the reader looks at their books. It outlives the screen, so that closing a page finds the list as it was. */
export interface FiltreDeMesLivres {
  recherche: string;
  chercheOuverte: boolean;
  /** The first one is the active tab. */
  statut: readonly string[];
  genre: string | null;
  /** The first year of a decade, or the mark of the books without a year. */
  decennie: number | string | null;
  chezMoi: ChoixChezMoi;
  tri: CleDeTri;
  sens: 'asc' | 'desc';
  mode: ModeDeMesLivres;
  /** Books that a page of the statistics sent here. */
  filtreDeLaCartographie: FiltreDeLaCartographie | null;
}

/** Everything but the order and the way of showing, which a reader chooses for good. */
export const AUCUN_FILTRE = {
  recherche: '',
  chercheOuverte: false,
  statut: [],
  genre: null,
  decennie: null,
  chezMoi: CHEZ_MOI_AU_REPOS,
  filtreDeLaCartographie: null,
} as const satisfies Partial<FiltreDeMesLivres>;

/** The newest books first. */
export const PAR_AJOUT = { tri: 'ajout', sens: 'asc' } as const satisfies Partial<FiltreDeMesLivres>;
