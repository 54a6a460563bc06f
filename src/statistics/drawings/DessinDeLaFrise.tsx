import type { StyleProp, ViewStyle } from 'react-native';
import { Path } from 'react-native-svg';
import { CARTOGRAPHIE } from '../../design/layout/statistics';
import { COULEURS } from '../../design/tokens/colours';
import { MESURES_DE_LA_FRISE } from '../rules/measures';
import type { Frise } from '../rules/timeline';
import { Dessin, ENCRE, type Inscription, LusEtAutres, SABLE } from './shapes';

interface Proprietes {
  frise: Frise;
  echelle?: number;
  /** A card leaves out the ticks and the name of the compartment. */
  depouillee?: boolean;
  style?: StyleProp<ViewStyle>;
}

export function DessinDeLaFrise({ frise, echelle: k = 1, depouillee = false, style }: Proprietes) {
  const { largeur, hauteur, base, reperes, note } = frise;
  const { corpsDesReperes, coche, hautDuCasier, repere } = CARTOGRAPHIE.frise;
  const lettres = MESURES_DE_LA_FRISE.note;
  const casier = depouillee ? null : frise.casier;
  const sousLaBase = { base: (base + repere) * k, corps: corpsDesReperes * k };
  const inscriptions: Inscription[] = [
    ...reperes.map(({ texte, x, ancre }) => ({ texte, ancre, x: x * k, ...sousLaBase })),
    ...(casier ? [{ texte: casier.texte, x: (casier.largeur / 2) * k, ...sousLaBase }] : []),
    ...note.lignes.map((texte, rang) => ({
      texte,
      x: note.texteX * k,
      base: (lettres.base + rang * lettres.ligne) * k,
      corps: lettres.corps * k,
      ancre: note.ancre,
      lettres: 'italique' as const,
      couleur: ENCRE,
    })),
  ];
  const coches = depouillee ? '' : reperes.map(({ x }) => `M${x * k} ${base * k}v${coche * k}`).join('');
  // The oldest book is in the compartment, and its note runs over the partition.
  const hautDeLaCloison = Math.max(hautDuCasier, note.bas);
  const { x, de, a, bout } = note.trace;
  return (
    <Dessin largeur={largeur * k} hauteur={hauteur * k} dit={frise.dit} inscriptions={inscriptions} style={style}>
      <LusEtAutres formes={frise.traits} echelle={k} />
      <Path d={`M0 ${(base + 0.5) * k}h${largeur * k}${coches}`} stroke={COULEURS.filetChamp} strokeWidth={k} />
      {casier && (
        <Path d={`M${casier.largeur * k} ${hautDeLaCloison * k}V${base * k}`} stroke={SABLE} strokeWidth={k} />
      )}
      <Path d={`M${x * k} ${de * k}V${a * k}H${bout * k}`} fill="none" stroke={ENCRE} strokeWidth={k} />
    </Dessin>
  );
}
