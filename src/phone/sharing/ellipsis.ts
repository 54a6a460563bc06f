/** A line may be this much too long or too high without being cut: letters overhang their boxes. */
const JEU = { largeur: 1, partDeLigne: 0.5 };

function deborde(element: HTMLElement, style: CSSStyleDeclaration): boolean {
  if (style.webkitLineClamp === 'none') return element.scrollWidth > element.clientWidth + JEU.largeur;
  return element.scrollHeight > element.clientHeight + Number.parseFloat(style.fontSize) * JEU.partDeLigne;
}

function couper(element: HTMLElement, style: CSSStyleDeclaration): void {
  const parcours = element.ownerDocument.createTreeWalker(element, NodeFilter.SHOW_TEXT);
  const morceaux: { noeud: Node; signes: string[] }[] = [];
  for (let noeud = parcours.nextNode(); noeud; noeud = parcours.nextNode()) {
    morceaux.push({ noeud, signes: [...(noeud.nodeValue ?? '')] });
  }
  const garder = (combien: number) => {
    let reste = combien;
    for (const { noeud, signes } of morceaux) {
      const debut = signes.slice(0, Math.max(0, reste)).join('');
      noeud.nodeValue = reste > 0 && reste <= signes.length ? `${debut.replace(/[\s,;:.]+$/, '')}…` : debut;
      reste -= signes.length;
    }
  };
  let tient = 1;
  let trop = morceaux.reduce((somme, { signes }) => somme + signes.length, 0);
  while (trop - tient > 1) {
    const essai = Math.floor((tient + trop) / 2);
    garder(essai);
    if (deborde(element, style)) trop = essai;
    else tient = essai;
  }
  garder(tient);
}

/** The "…" of a cut text is only painted by the browser, and a capture would lose it: here it is written out. */
export function ecrireLesPointsDeSuspension(vue: HTMLElement): void {
  for (const element of vue.querySelectorAll<HTMLElement>('*')) {
    const style = vue.ownerDocument.defaultView!.getComputedStyle(element);
    if (style.textOverflow === 'ellipsis' && deborde(element, style)) couper(element, style);
  }
}
