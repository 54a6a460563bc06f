import { type ComponentRef, useEffect, useRef, useState } from 'react';
import { annoncer, lecteurDEcran, nommerLaPage, poserLeFocus, unChampALeFocus } from '../../phone/device/accessibility';
import type { Text } from '../pieces/Text';

/** In milliseconds. As a page goes, a screen reader looks for a new place by itself: the title has the last word. */
const APRES_L_ARRIVEE = 300;

/** Those that are drawn, each over the one before it. */
const pages: { nom: string }[] = [];

/** The reader is on it. A title that makes room for a search and comes back is no new page. */
let derniere = '';

function etreSur({ nom }: { nom: string }): void {
  derniere = nom;
  nommerLaPage(nom);
}

/**
 * Names the page for a browser's tab, and goes to its title as it opens for whoever doesn't see it. The answer belongs on
 * that title; a page that shows none has its name said.
 */
export function useTitreDePage(nom: string) {
  const titre = useRef<ComponentRef<typeof Text>>(null);
  const [page] = useState({ nom });

  useEffect(() => {
    if (page.nom === '') return;
    const arrive = derniere !== '' && derniere !== page.nom;
    pages.push(page);
    etreSur(page);
    const attente = setTimeout(async () => {
      // A page that opens on a field speaks of that field.
      if (!arrive || !(await lecteurDEcran()) || unChampALeFocus()) return;
      if (titre.current) poserLeFocus(titre);
      else annoncer(page.nom);
    }, APRES_L_ARRIVEE);
    return () => {
      clearTimeout(attente);
      pages.splice(pages.indexOf(page), 1);
      const dessous = pages.at(-1);
      if (dessous) etreSur(dessous);
    };
  }, [page]);

  useEffect(() => {
    page.nom = nom;
    if (pages.at(-1) === page) etreSur(page);
  }, [nom, page]);

  // Android gives its focus only to what is called accessible.
  return { ref: titre, accessible: true, role: 'heading', 'aria-level': 1 } as const;
}
