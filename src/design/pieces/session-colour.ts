import { couleurDeLaCouvertureDe } from '../../store/reading/readings';
import type { SeanceEnBase } from '../../store/rules/records';
import { ACCUEIL } from '../layout/home';
import { CONTRASTE_DU_TEXTE, contrasteEntre, hexaDe, luminanceRelative, rvbDe } from '../rules/contrast';
import { type LivreRelie, teinteDe } from './binding';

/** From a cover to a ground that light ink can be read on: duller and darker, one step at a time. */
export const COULEUR_DE_LA_SEANCE = {
  presqueBlanc: 0.7,
  presqueNoir: 0.012,
  ternir: 0.85,
  assombrir: 0.8,
  pasAuPlus: 30,
} as const;

interface Depart {
  /** The main colour of the cover, when it is known. */
  couverture?: string | null;
  livre?: LivreRelie | null;
}

export function couleurDeLaSeance({ couverture, livre }: Depart): string {
  const { encre, repli } = ACCUEIL.widget.seance;
  const { presqueBlanc, presqueNoir, ternir, assombrir, pasAuPlus } = COULEUR_DE_LA_SEANCE;
  const depart = rvbDe(couverture) ?? rvbDe(teinteDe(livre ?? {}));
  const clarte = luminanceRelative(hexaDe(depart)) ?? 0;
  if (!depart || clarte >= presqueBlanc || clarte <= presqueNoir) return repli;

  let { r, v, b } = depart;
  for (let pas = 0; pas < pasAuPlus; pas += 1) {
    const moyenne = (r + v + b) / 3;
    const plusSourd = (canal: number) => (moyenne + (canal - moyenne) * ternir) * assombrir;
    [r, v, b] = [plusSourd(r), plusSourd(v), plusSourd(b)];
    const couleur = hexaDe({ r: Math.round(r), v: Math.round(v), b: Math.round(b) });
    if (couleur && (contrasteEntre(couleur, encre) ?? 0) >= CONTRASTE_DU_TEXTE) return couleur;
  }
  return repli;
}

/** The ground of whatever shows the open session; none without a session. */
export function couleurEnSeance(seance: Pick<SeanceEnBase, 'livreId' | 'livre'> | null | undefined): string | null {
  if (!seance) return null;
  return couleurDeLaSeance({ couverture: couleurDeLaCouvertureDe(seance.livreId), livre: seance.livre });
}
