import { estHorsDAtteinte, nomDe, seTouche, texteDe } from './reading';
import { aplatir, estUnChamp, estUnParagraphe, type Vue } from './tree';

const estUnBouton = ({ props }: Vue) => Boolean(props.accessible);
const estUnInterrupteur = ({ props }: Vue) => typeof props.on === 'boolean';

/** The names of all that a screen reader stops at, in the order of the page. */
export function arrets(vues: readonly Vue[], dansUnBouton = false): string[] {
  return vues.flatMap((vue) => {
    if (estHorsDAtteinte(vue)) return [];
    const sArrete = estUnBouton(vue) || estUnChamp(vue) || estUnInterrupteur(vue);
    const seTait = vue.props.importantForAccessibility === 'no';
    if (!seTait && (sArrete || (estUnParagraphe(vue) && !dansUnBouton)))
      return [nomDe(vue), ...arrets(vue.enfants, true)];
    return arrets(vue.enfants, dansUnBouton);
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
