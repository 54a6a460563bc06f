/** The books behind one line of the statistics, as the library then shows them. */
export interface FiltreDeLaCartographie {
  libelle: string;
  ids: readonly string[];
  /** In the order of their first publication. */
  parPublication: boolean;
}
