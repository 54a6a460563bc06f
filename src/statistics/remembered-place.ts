/** Where the reader was in the statistics. Right after `oublierLaCartographie`: the page to open, if one was asked. */
const PLACE_DANS_LA_CARTOGRAPHIE: { page: number | null } = { page: null };

/** The next opening starts afresh, on that page of the whole library when it is beyond the first. */
export function oublierLaCartographie(page?: number): void {
  PLACE_DANS_LA_CARTOGRAPHIE.page = Number.isInteger(page) && page! > 1 ? page! : null;
}
