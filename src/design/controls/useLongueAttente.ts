import { useEffect, useMemo, useState } from 'react';

/** True once something has been waited for so many ms. Whatever changes in `reprises` starts the wait again. */
export function useLongueAttente(delai: number, attend: boolean, reprises: readonly unknown[] = []): boolean {
  // Each wait is known apart: what was true of the last one is never drawn again, nor said by a screen reader.
  const attente = useMemo(() => ({}), [delai, attend, ...reprises]);
  const [longue, setLongue] = useState<object | null>(null);
  useEffect(() => {
    if (!attend) return;
    const minuterie = setTimeout(() => setLongue(attente), delai);
    return () => clearTimeout(minuterie);
  }, [delai, attend, attente]);
  return longue === attente;
}
