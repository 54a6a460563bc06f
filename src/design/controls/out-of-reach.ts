/** For what is still drawn, but lies out of sight: neither a screen reader nor a browser's keyboard gets there. */
export function horsDAtteinte(cache: boolean): object {
  return { 'aria-hidden': cache, inert: cache };
}
