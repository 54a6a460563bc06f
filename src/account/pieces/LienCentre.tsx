import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import type { RoleDIcone } from '../../design/icons/glyphs';
import { Icone } from '../../design/icons/Icone';
import { PREMIER_LANCEMENT } from '../../design/layout/first-launch';
import { Pressable } from '../../design/pieces/Pressable';
import { Text } from '../../design/pieces/Text';
import { ROLES, SOULIGNEMENT_LIEN } from '../../design/tokens/roles';
import { EN_TETE, ESPACES } from '../../design/tokens/spacing';
import { TYPO } from '../../design/tokens/type';

interface Proprietes {
  libelle: string;
  onPress: () => void;
  picto?: RoleDIcone;
  /** "link" when it leads to a page to read. */
  role?: 'button' | 'link';
  eteint?: boolean;
  style?: StyleProp<ViewStyle>;
}

/** The quiet way on, under the buttons of a page. */
export function LienCentre({ libelle, onPress, picto, role = 'button', eteint = false, style }: Proprietes) {
  const { iconeDuLien } = PREMIER_LANCEMENT;
  return (
    <Pressable role={role} aria-label={libelle} disabled={eteint} onPress={onPress} style={[styles.lien, style]}>
      {picto && <Icone role={picto} taille={iconeDuLien} cadre={iconeDuLien} />}
      <Text style={styles.texte}>{libelle}</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  lien: {
    flexDirection: 'row',
    alignSelf: 'center',
    alignItems: 'center',
    gap: PREMIER_LANCEMENT.ecartIconeDuLien,
    maxWidth: '100%',
    minHeight: EN_TETE.zoneTactile,
    paddingVertical: ESPACES.moyen,
  },
  texte: { ...TYPO.libelleBouton, ...SOULIGNEMENT_LIEN, flexShrink: 1, color: ROLES.lien, textAlign: 'center' },
});
