import { useEffect, useState } from 'react';

const enAttente = new Set<() => void>();
let image = 0;

function appelerLeSuivant(): void {
  if (image !== 0 || enAttente.size === 0) return;
  image = requestAnimationFrame(() => {
    image = 0;
    const [premier] = enAttente;
    if (!premier) return;
    enAttente.delete(premier);
    premier();
    appelerLeSuivant();
  });
}

/** False until the turn of whoever waits: one comes in each frame, and the page answers in between. */
export function useChacunSonTour(attend: boolean): boolean {
  const [venu, setVenu] = useState(!attend);
  useEffect(() => {
    if (venu) return;
    const venir = () => setVenu(true);
    enAttente.add(venir);
    appelerLeSuivant();
    return () => void enAttente.delete(venir);
  }, [venu]);
  return venu;
}
