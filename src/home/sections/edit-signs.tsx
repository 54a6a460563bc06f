import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import Svg, { Circle, Path } from 'react-native-svg';
import { MODIFIER_L_ACCUEIL } from '../../design/layout/home';
import { Pressable } from '../../design/pieces/Pressable';
import { COULEURS } from '../../design/tokens/colours';

const { croix, reglage } = MODIFIER_L_ACCUEIL;

interface Proprietes {
  libelle: string;
  onPress: () => void;
  /** While it fades away, neither a finger nor a screen reader finds it. */
  visible?: boolean;
  style?: StyleProp<ViewStyle>;
}

/** Takes a section off the home page. */
export function CroixDeRetrait({ libelle, onPress, visible = true, style }: Proprietes) {
  return (
    <Pressable
      role="button"
      aria-label={libelle}
      aria-hidden={!visible}
      disabled={!visible}
      onPress={onPress}
      style={[styles.zone, style]}
    >
      <View style={styles.disque}>
        <Svg width={croix.croix} height={croix.croix} viewBox="0 0 12 12">
          <Path d="M3 3L9 9M9 3L3 9" stroke={COULEURS.texteInverse} strokeWidth={croix.trait} strokeLinecap="round" />
        </Svg>
      </View>
    </Pressable>
  );
}

/** In front of a row that puts a section back. */
export function SigneRemettre() {
  const { cercle, contour, signe, trait } = reglage.plus;
  const centre = cercle / 2;
  const bord = centre - signe / 2;
  const encre = COULEURS.textePrincipal;
  return (
    <Svg width={cercle} height={cercle}>
      <Circle cx={centre} cy={centre} r={centre - contour / 2} fill="none" stroke={encre} strokeWidth={contour} />
      <Path
        d={`M${bord} ${centre}h${signe}M${centre} ${bord}v${signe}`}
        stroke={encre}
        strokeWidth={trait}
        strokeLinecap="round"
      />
    </Svg>
  );
}

const styles = StyleSheet.create({
  zone: { alignItems: 'center', justifyContent: 'center', width: croix.zone, height: croix.zone },
  disque: {
    alignItems: 'center',
    justifyContent: 'center',
    width: croix.disque,
    height: croix.disque,
    borderWidth: croix.lisere,
    borderColor: COULEURS.fondPage,
    borderRadius: croix.disque / 2,
    backgroundColor: COULEURS.textePrincipal,
  },
});
