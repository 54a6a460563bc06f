import { type ReactElement, useRef } from 'react';
import { Text } from 'react-native';
import type { ProprietesDuTexteAMesurer } from './text-lines';

/** A browser only tells where each sign stands: a line begins with the first that is lower than the one before. */
function lignesDe(noeud: Node): string[] {
  const plage = document.createRange();
  const lignes: string[] = [];
  let bas = Number.NEGATIVE_INFINITY;
  let place = 0;
  for (const signe of noeud.nodeValue ?? '') {
    plage.setStart(noeud, place);
    place += signe.length;
    plage.setEnd(noeud, place);
    const { top, height, bottom } = plage.getBoundingClientRect();
    if (lignes.length === 0 || (signe !== ' ' && top + height / 2 > bas)) {
      lignes.push('');
      bas = bottom;
    }
    lignes[lignes.length - 1] += signe;
  }
  return lignes;
}

export function TexteAMesurer({ onLignes, ...texte }: ProprietesDuTexteAMesurer): ReactElement {
  const element = useRef<Text>(null);
  const mesurer = () => {
    const noeud = (element.current as unknown as HTMLElement | null)?.firstChild;
    if (noeud) onLignes(lignesDe(noeud));
  };
  return <Text {...texte} ref={element} onLayout={mesurer} />;
}
