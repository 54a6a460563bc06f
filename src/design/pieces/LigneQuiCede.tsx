import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, type TextStyle, View } from 'react-native';
import { SEPARATEUR } from '../../store/rules/texts';
import { useTexteAgrandi } from '../controls/large-print';
import { Text } from './Text';

interface Proprietes {
  /** An empty one leaves the line to the rest. */
  children: ReactNode;
  fin?: string;
  style: StyleProp<TextStyle>;
  styleDeLaFin?: StyleProp<TextStyle>;
  /** Both are read whole, on as many lines as they need. */
  surPlusieursLignes?: boolean;
}

/** "Émile Zola · dimanche" on one line: a name too long for it gives way, and the end is read whole. */
export function LigneQuiCede({ children, fin = '', style, styleDeLaFin = style, surPlusieursLignes }: Proprietes) {
  const agrandi = useTexteAgrandi();
  const suite = children === '' || fin === '' ? fin : SEPARATEUR.replace(' ', '\u00A0') + fin;
  if (surPlusieursLignes || agrandi) {
    return (
      <Text style={style}>
        {children}
        <Text style={styleDeLaFin}>{suite}</Text>
      </Text>
    );
  }
  return (
    <View style={styles.ligne}>
      {children !== '' && (
        <Text numberOfLines={1} style={[style, styles.cede]}>
          {children}
        </Text>
      )}
      {suite !== '' && <Text style={[styleDeLaFin, children !== '' && styles.entiere]}>{suite}</Text>}
    </View>
  );
}

const styles = StyleSheet.create({
  ligne: { flexDirection: 'row', alignItems: 'baseline' },
  cede: { flexShrink: 1 },
  entiere: { flexShrink: 0 },
});
