import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, type TextStyle, View } from 'react-native';
import { SEPARATEUR } from '../../store/rules/texts';
import { useLignesAuPlus } from '../controls/large-print';
import { Text } from './Text';

interface Proprietes {
  /** An empty one leaves the line to the rest. */
  children: ReactNode;
  fin?: string;
  style: StyleProp<TextStyle>;
  styleDeLaFin?: StyleProp<TextStyle>;
}

/** "Émile Zola · dimanche" on one line: a name too long for it gives way, and the end is read whole. */
export function LigneQuiCede({ children, fin = '', style, styleDeLaFin = style }: Proprietes) {
  const lignes = useLignesAuPlus(1);
  const seule = children === '';
  return (
    <View style={[styles.ligne, lignes === undefined && styles.surPlusieursLignes]}>
      {!seule && (
        <Text numberOfLines={lignes} style={[style, styles.cede]}>
          {children}
        </Text>
      )}
      {fin !== '' && <Text style={styleDeLaFin}>{seule ? fin : SEPARATEUR.replace(' ', '\u00A0') + fin}</Text>}
    </View>
  );
}

const styles = StyleSheet.create({
  ligne: { flexDirection: 'row', alignItems: 'baseline' },
  surPlusieursLignes: { flexWrap: 'wrap' },
  cede: { flexShrink: 1 },
});
