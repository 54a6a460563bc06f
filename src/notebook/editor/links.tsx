import type { Ref } from 'react';
import { type StyleProp, StyleSheet, type TextStyle, type View, type ViewStyle } from 'react-native';
import type { RoleDIcone } from '../../design/icons/glyphs';
import { Icone } from '../../design/icons/Icone';
import { MON_CARNET } from '../../design/layout/notebook';
import { Pressable } from '../../design/pieces/Pressable';
import { Text } from '../../design/pieces/Text';
import { ROLES, SOULIGNEMENT_LIEN } from '../../design/tokens/roles';
import { EN_TETE } from '../../design/tokens/spacing';
import { TYPO } from '../../design/tokens/type';
import { finirLaPhrase } from '../../store/rules/texts';

const { debordLien, plusDuTheme, ecartPlus } = MON_CARNET.pageBlanche;

interface Proprietes {
  ref?: Ref<View>;
  libelle: string;
  parle?: string;
  picto?: RoleDIcone;
  taillePicto?: number;
  typo?: TextStyle;
  style?: StyleProp<ViewStyle>;
  onPress: () => void;
}

/** An underlined word of the screens on which a trace is written. */
export function Lien({
  ref,
  libelle,
  parle = libelle,
  picto,
  taillePicto = plusDuTheme,
  typo,
  style,
  onPress,
}: Proprietes) {
  const encre = (typo?.color as string | undefined) ?? ROLES.lien;
  return (
    <Pressable
      ref={ref}
      role="button"
      aria-label={parle}
      hitSlop={{ left: debordLien.left, right: debordLien.right }}
      onPress={onPress}
      style={[styles.lien, style]}
    >
      {picto && <Icone role={picto} couleur={encre} taille={taillePicto} cadre={taillePicto} />}
      <Text style={[styles.texte, typo]}>{libelle}</Text>
    </Pressable>
  );
}

export function LienChanger({ titre, onPress }: { titre: string; onPress: () => void }) {
  return (
    <Lien libelle="Changer" parle={finirLaPhrase(`Changer de livre. Pour l’instant : ${titre}`)} onPress={onPress} />
  );
}

const styles = StyleSheet.create({
  lien: { minHeight: EN_TETE.zoneTactile, flexDirection: 'row', alignItems: 'center', gap: ecartPlus },
  texte: { ...TYPO.motDuTiers, ...SOULIGNEMENT_LIEN, flexShrink: 1, color: ROLES.lien },
});
