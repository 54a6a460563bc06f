import { aplatir, estUnChamp, estUneFenetre, type Vue } from './tree';

export type Nom = string | RegExp;

const estUnTexte = ({ nom }: Vue) => nom === 'RCTText' || nom === 'RCTVirtualText';
const estCachee = ({ props }: Vue) => props.display === 'none';
export const estHorsDAtteinte = (vue: Vue) =>
  estCachee(vue) ||
  vue.props.pointerEvents === 'none' ||
  vue.props.importantForAccessibility === 'no-hide-descendants' ||
  // An iPhone's name for the same.
  vue.props.accessibilityElementsHidden === true;

/** A journey need not tell one kind of space from another. */
const aPlat = (texte: string) => texte.replace(/\s+/g, ' ').trim();

function texteBrut(vue: Vue): string {
  if (estCachee(vue)) return '';
  if (vue.nom === 'RCTRawText' || estUnChamp(vue)) return String(vue.props.text ?? '');
  return vue.enfants.map(texteBrut).join(estUnTexte(vue) ? '' : ' ');
}

export const texteDe = (vue: Vue) => aPlat(texteBrut(vue));

/** What a screen reader calls it. */
export function nomDe(vue: Vue): string {
  if (vue.etiquette) return nomDe(vue.etiquette);
  const dit = vue.props.accessibilityLabel ?? (estUnChamp(vue) ? vue.props.placeholder : null);
  return typeof dit === 'string' ? aPlat(dit) : texteDe(vue);
}

export const vaut = (texte: string, nom: Nom) => (typeof nom === 'string' ? texte === aPlat(nom) : nom.test(texte));
export const contient = (texte: string, nom: Nom) =>
  typeof nom === 'string' ? texte.includes(aPlat(nom)) : nom.test(texte);

/** An open sheet or dialog hides the rest. */
export function auPremierPlan(racine: Vue[]): Vue[] {
  const fenetre = aplatir(racine, estCachee).findLast(estUneFenetre);
  return fenetre ? [fenetre] : racine;
}

export const aPortee = (racine: Vue[]) => aplatir(auPremierPlan(racine), estHorsDAtteinte);

/** The texts in front, then what is only spoken. */
export function toutCeQuiSeLit(racine: Vue[]): string {
  const dits = aPortee(racine).filter(({ props }) => props.accessibilityLabel);
  return [...auPremierPlan(racine).map(texteDe), ...dits.map(nomDe)].join(' | ');
}

export function seTouche(vue: Vue): boolean {
  const inactive = (vue.props.accessibilityState as { disabled?: boolean } | undefined)?.disabled;
  return !inactive && !estUnChamp(vue) && Boolean(vue.fibre.stateNode.canonical?.currentProps.onClick);
}

/** Those that are called so; failing that, those that show this text. */
export function parLeNom(vues: Vue[], nom: Nom): Vue[] {
  const nommees = vues.filter((vue) => vaut(nomDe(vue), nom));
  if (nommees.length > 0) return nommees;
  return vues.filter((vue) => aplatir(vue.enfants).some((un) => estUnTexte(un) && vaut(texteDe(un), nom)));
}
