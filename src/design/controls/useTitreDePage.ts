import { type ComponentRef, useEffect, useRef, useState } from 'react';
import type { Text } from '../pieces/Text';
import { arriverSur, renommer } from './arrival';

/**
 * Names the page for a browser's tab, and goes to its title as it opens for whoever doesn't see it. The answer belongs on
 * that title; a page that shows none has its name said.
 */
export function useTitreDePage(nom: string) {
  const titre = useRef<ComponentRef<typeof Text>>(null);
  const [page] = useState({ nom, titre });

  useEffect(() => (page.nom === '' ? undefined : arriverSur(page)), [page]);
  useEffect(() => renommer(page, nom), [nom, page]);

  // Android gives its focus only to what is called accessible.
  return { ref: titre, accessible: true, role: 'heading', 'aria-level': 1 } as const;
}
