import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import Svg, { Path } from 'react-native-svg';
import { LETTRE } from '../../design/layout/letter-and-campaign';
import { FIXES } from '../../design/tokens/colours';

interface Proprietes {
  largeur: number;
  hauteur: number;
  chemin: string;
  fond: string;
  contour?: { couleur: string; trait: number };
  couches: readonly { y: number; opacite: number }[];
  /** Drawn on the same canvas, over the shape. */
  children?: ReactNode;
}

/** A shape of paper or wax behind what follows it. Its shadow is copies of it: a phone blurs only boxes. */
export function DessinAvecOmbre({ largeur, hauteur, chemin, fond, contour, couches, children }: Proprietes) {
  return (
    <View aria-hidden style={styles.derriere}>
      <Svg width={largeur} height={hauteur + LETTRE.ombres.debord}>
        {couches.map(({ y, opacite }) => (
          <Path key={y} d={chemin} fill={FIXES.encreDeLaLettre} fillOpacity={opacite} transform={`translate(0 ${y})`} />
        ))}
        <Path d={chemin} fill={fond} stroke={contour?.couleur} strokeWidth={contour?.trait} />
        {children}
      </Svg>
    </View>
  );
}

const styles = StyleSheet.create({
  derriere: { position: 'absolute', top: 0, left: 0, pointerEvents: 'none' },
});
