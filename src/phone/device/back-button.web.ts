const ACTIONS: { action: () => boolean }[] = [];

/** Heard on the window, and as the key comes up: an open modal hears it there before, and keeps it. */
function entendreEchap(touche: KeyboardEvent): void {
  if (touche.key !== 'Escape') return;
  for (const { action } of ACTIONS.toReversed()) if (action()) return;
}

/** The Escape key goes back. */
export function ecouterLeRetour(action: () => boolean): () => void {
  const place = { action };
  if (ACTIONS.push(place) === 1) window.addEventListener('keyup', entendreEchap);
  return () => {
    const rang = ACTIONS.indexOf(place);
    if (rang < 0) return;
    ACTIONS.splice(rang, 1);
    if (ACTIONS.length === 0) window.removeEventListener('keyup', entendreEchap);
  };
}
