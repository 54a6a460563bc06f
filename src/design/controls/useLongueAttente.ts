import { useLayoutEffect, useState } from 'react';

/** True once something has been waited for so many ms. Whatever changes in `reprises` starts the wait again. */
export function useLongueAttente(delai: number, attend: boolean, reprises: readonly unknown[] = []): boolean {
  const [longue, setLongue] = useState(false);
  // Before anything is drawn that was true of the last wait: a screen reader would say it.
  useLayoutEffect(() => {
    setLongue(false);
    if (!attend) return;
    const minuterie = setTimeout(() => setLongue(true), delai);
    return () => clearTimeout(minuterie);
  }, [delai, attend, ...reprises]);
  return attend && longue;
}
