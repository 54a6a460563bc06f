import { startTransition, useEffect, useState } from 'react';

/** Counts up to `combien`, one drawing at a time: what is heavy to draw comes bit by bit, and the screen keeps answering. */
export function useUnParUn(combien: number): number {
  const [venus, setVenus] = useState(0);
  useEffect(() => {
    if (venus >= combien) return;
    const image = requestAnimationFrame(() => startTransition(() => setVenus(venus + 1)));
    return () => cancelAnimationFrame(image);
  }, [venus, combien]);
  return venus;
}
