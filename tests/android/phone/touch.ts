import type { Cadre } from './frames';
import { aplatir, estUneFenetre, estUneListe, estUneRangeeQuiDefile, type Vue } from './tree';

interface Ecran {
  racine: Vue[];
  cadreDe(vue: Vue): Cadre;
  decalageDe(liste: Vue): number;
  /** Until then Android gives a touch to what lies beneath. */
  estOuverte(fenetre: Vue): boolean;
}

const estCachee = ({ props }: Vue) => props.display === 'none' || props.pointerEvents === 'none';

/** The view that takes a finger at this place of the screen. What moves counts where it comes to rest. */
export function sousLeDoigt(ecran: Ecran, x: number, y: number): Vue | undefined {
  function viser(vues: readonly Vue[], x: number, y: number): Vue | undefined {
    const deHautEnBas = [...vues].reverse().sort((une, autre) => planDe(autre) - planDe(une));
    for (const vue of deHautEnBas) {
      const visee = viserLaVue(vue, x, y);
      if (visee) return visee;
    }
  }

  function viserLaVue(vue: Vue, xAutour: number, yAutour: number): Vue | undefined {
    if (estCachee(vue) || estUneFenetre(vue)) return;
    const cadre = ecran.cadreDe(vue);
    const [x, y] = [xAutour - cadre.x, yAutour - cadre.y];
    const dedans = x >= 0 && y >= 0 && x < cadre.width && y < cadre.height;
    const [enColonne, enRangee] = [estUneListe(vue), estUneRangeeQuiDefile(vue)];
    const rogne = enColonne || enRangee || vue.props.overflow === 'hidden';
    if (!dedans && rogne) return;
    const decalage = enColonne || enRangee ? ecran.decalageDe(vue) : 0;
    const enfant = viser(vue.enfants, enRangee ? x + decalage : x, enColonne ? y + decalage : y);
    if (enfant) return enfant;
    return dedans && vue.props.pointerEvents !== 'box-none' ? vue : undefined;
  }

  const fenetre = aplatir(ecran.racine, ({ props }) => props.display === 'none').findLast(
    (vue) => estUneFenetre(vue) && ecran.estOuverte(vue),
  );
  return viser(fenetre?.enfants ?? ecran.racine, x, y);
}

const planDe = ({ props }: Vue) => Number(props.zIndex ?? 0);
