import type { Cadre, MiseEnPage } from './frames';
import { estHorsDAtteinte, nomDe, seTouche, texteDe } from './reading';
import { DENSITE } from './screen';
import { aplatir, estUnChamp, estUnInterrupteur, estUnParagraphe, type Vue } from './tree';

const estUnBouton = ({ props }: Vue) => Boolean(props.accessible);

/** On the phone a view that only arranges others holds nothing: they lie in the one around it. */
const tientSonContenu = ({ nom, props }: Vue) =>
  nom !== 'RCTView' ||
  props.collapsable === false ||
  Boolean(props.accessible || props.nativeID || props.transform || props.accessibilityViewIsModal) ||
  (props.opacity ?? 1) !== 1 ||
  props.zIndex !== undefined ||
  /^(none|box-only)$/.test(String(props.pointerEvents)) ||
  /^(hidden|scroll)$/.test(String(props.overflow)) ||
  !/^(auto|undefined|null)$/.test(String(props.importantForAccessibility)) ||
  Object.keys(props).some((nom) => /^on(?!Layout)[A-Z]/.test(nom) && props[nom]);

interface Place {
  vue: Vue;
  gauche: number;
  droite: number;
  haut: number;
  bas: number;
}

function places(vues: readonly Vue[], cadreDe: (vue: Vue) => Cadre, autour = { x: 0, y: 0 }): Place[] {
  const enPixels = (points: number) => Math.round(points * DENSITE);
  return vues.flatMap((vue) => {
    const { width, height, ...cadre } = cadreDe(vue);
    const [x, y] = [autour.x + cadre.x, autour.y + cadre.y];
    if (!tientSonContenu(vue)) return estHorsDAtteinte(vue) ? [] : places(vue.enfants, cadreDe, { x, y });
    const [gauche, droite, haut, bas] = [x, x + width, y, y + height].map(enPixels) as [number, number, number, number];
    return [{ vue, gauche, droite, haut, bas }];
  });
}

/** Android's own order: from top to bottom, and from the left where two views share a line. Transforms don't count. */
function comparer(un: Place, autre: Place): number {
  if (un.bas <= autre.haut) return -1;
  if (un.haut >= autre.bas) return 1;
  return un.gauche - autre.gauche || un.haut - autre.haut || autre.bas - un.bas || autre.droite - un.droite;
}

/** What a field holds takes the place of its own name, and follows that of its label. */
function lireLeChamp({ props, etiquette }: Vue): string {
  const contenu = props.text || props.accessibilityLabel || props.placeholder;
  return [etiquette && nomDe(etiquette), contenu].filter(Boolean).join(', ');
}

/** All that a screen reader says as it stops, one swipe after the other. */
export function arrets(vues: readonly Vue[], page: MiseEnPage, dansUnBouton = false): string[] {
  const enOrdre = page.estSure
    ? places(vues, (vue) => page.cadreDe(vue))
        .sort(comparer)
        .map(({ vue }) => vue)
    : vues;
  return enOrdre.flatMap((vue) => {
    if (estHorsDAtteinte(vue) || (estUnParagraphe(vue) && vue.props.opacity === 0)) return [];
    const sArrete = estUnBouton(vue) || estUnChamp(vue) || estUnInterrupteur(vue);
    const seTait = vue.props.importantForAccessibility === 'no';
    if (!seTait && (sArrete || (estUnParagraphe(vue) && !dansUnBouton)))
      return [estUnChamp(vue) ? lireLeChamp(vue) : nomDe(vue), ...arrets(vue.enfants, page, true)];
    return arrets(vue.enfants, page, dansUnBouton);
  });
}

const enMots = (texte: string) =>
  ` ${texte
    .toLowerCase()
    .replace(/[^\p{L}\p{N}]+/gu, ' ')
    .trim()} `;

/** Buttons that nobody can call by voice: what they are called lacks the words that they show. */
export function boutonsSourds(vues: readonly Vue[]): string[] {
  return vues.filter(seTouche).flatMap((vue) => {
    const montres = aplatir(vue.enfants, estHorsDAtteinte).filter(estUnParagraphe).map(texteDe);
    const premier = montres.find((texte) => /\p{L}{2}/u.test(texte));
    return !premier || enMots(nomDe(vue)).includes(enMots(premier)) ? [] : [`${nomDe(vue)} ← ${premier}`];
  });
}
