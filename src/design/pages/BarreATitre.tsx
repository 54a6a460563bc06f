import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { useTexteAgrandi } from '../controls/large-print';
import { useTitreDePage } from '../controls/useTitreDePage';
import { TitreQuiTient } from '../pieces/TitreQuiTient';
import { COULEURS } from '../tokens/colours';
import { TYPO } from '../tokens/type';

interface Proprietes {
  aGauche: ReactNode;
  titre: string;
  aDroite: ReactNode;
  style: StyleProp<ViewStyle>;
}

/** A title between two actions. In large print it goes under them, or it would push one off the screen. */
export function BarreATitre({ aGauche, titre, aDroite, style }: Proprietes) {
  const enGrand = useTexteAgrandi();
  const titreDePage = useTitreDePage(titre);
  const leTitre = (
    <TitreQuiTient
      {...titreDePage}
      numberOfLines={enGrand ? undefined : 1}
      style={[styles.titre, enGrand ? styles.dessous : styles.auMilieu]}
    >
      {titre}
    </TitreQuiTient>
  );
  return (
    <View style={[styles.barre, enGrand && styles.surDeuxLignes, style]}>
      {aGauche}
      {!enGrand && leTitre}
      {aDroite}
      {enGrand && leTitre}
    </View>
  );
}

const styles = StyleSheet.create({
  barre: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  surDeuxLignes: { flexWrap: 'wrap' },
  titre: { ...TYPO.titreFige, color: COULEURS.textePrincipal, textAlign: 'center' },
  auMilieu: { flex: 1 },
  dessous: { width: '100%' },
});
