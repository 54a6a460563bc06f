/*
 * Draws the app's icons as SVG, and the back link that pairs one with a label. A role is first
 * looked up as a glyph, then the glyph as path data; size, colour and line width are settled on
 * the way down to the path. Nothing is kept between drawings: the result follows from the props
 * and the shared icon tables. A role without a glyph leaves an empty frame of the same size, so
 * the layout around it holds.
 */
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import Svg, { Circle, Path } from 'react-native-svg';
import { Pressable } from '../pieces/Pressable';
import { Text } from '../pieces/Text';
import { ROLES } from '../tokens/roles';
import { ESPACES } from '../tokens/spacing';
import { TYPO } from '../tokens/type';
import { type Glyphe, ICONES, ICONES_PAGELIN, type PetitTrace, type RoleDIcone, type TraceDIcone } from './glyphs';

interface Props {
  role: RoleDIcone;
  couleur?: string;
  taille?: number;
  cadre?: number;
  /** A line width on the grid, in place of the glyph's own. */
  trait?: number;
  /** Only for an icon that stands alone: beside a word, the word says it. */
  parle?: string;
  style?: StyleProp<ViewStyle>;
}

/** The glyph simplified for this size, when it has one. */
export function dessinEnPetit(glyphe: Glyphe, taille: number): PetitTrace | undefined {
  // The limit itself is excluded: with `sous` at 16, a size of 15 gets the simplified drawing and
  // 16 the full one.
  const petit = ICONES.petiteTaille[glyphe];
  return petit && taille < petit.sous ? petit : undefined;
}

export function Icone({
  role,
  couleur = ROLES.picto,
  taille = ICONES.encre,
  cadre = ICONES.cadre,
  trait,
  parle,
  style,
}: Props) {
  const glyphe: Glyphe | undefined = ICONES.glyphes[role];
  if (!glyphe) {
    console.warn(`Icone : le rôle « ${role} » n'a pas de dessin (ni dans ICONES.glyphes, ni dans ICONES_PAGELIN)`);
  }
  // `taille` measures the ink, not the whole grid, so the side is scaled up by grid over ink. Were
  // the grid 24 and the ink 20, a `taille` of 30 would ask for 36, and a `cadre` of 32 would hold
  // it to 32.
  const cote = Math.min(cadre, (taille * ICONES.grille) / ICONES.encre);
  const annonce = parle ? ({ accessible: true, role: 'img', 'aria-label': parle } as const) : undefined;
  return (
    <View {...annonce} style={[styles.cadre, { width: cadre, height: cadre }, style]}>
      {glyphe && (
        <Svg width={cote} height={cote} viewBox={`0 0 ${ICONES.grille} ${ICONES.grille}`}>
          <Trace role={role} glyphe={glyphe} taille={taille} couleur={couleur} trait={trait} />
        </Svg>
      )}
    </View>
  );
}

interface PropsDuTrace {
  role: RoleDIcone;
  glyphe: Glyphe;
  taille: number;
  couleur: string;
  trait: number | undefined;
}

function Trace({ role, glyphe, taille, couleur, trait }: PropsDuTrace) {
  const { d, nature, plein }: TraceDIcone = ICONES_PAGELIN[glyphe];
  // A filled glyph ends here, so neither `trait` nor the small drawing touches it, unless its role
  // is listed to be drawn in outline.
  if (nature === 'plein' && !ICONES.auTrait.includes(role)) return <Path d={d} fill={couleur} />;

  const petit = dessinEnPetit(glyphe, taille);
  // The last resort for the width: the small drawing's own comes first, then the caller's `trait`.
  const largeur = nature === 'geste' ? ICONES.trait.geste : ICONES.trait.objet;
  return (
    <>
      <Path
        d={petit?.d ?? d}
        fill={ICONES.pleinEtTrait.includes(role) ? couleur : 'none'}
        stroke={couleur}
        strokeWidth={petit?.trait ?? trait ?? largeur}
        strokeLinecap="round"
        strokeLinejoin="round"
      />
      {plein && !petit && <Path d={plein} fill={couleur} />}
      {petit?.points.map((x) => (
        <Circle key={x} cx={x} cy={petit.ligneDesPoints} r={petit.rayon} fill={couleur} />
      ))}
    </>
  );
}

interface PropsDuRetour {
  libelle: string;
  onPress: () => void;
  encre?: string;
  /** Without it the label is never cut. */
  lignes?: number;
  style?: StyleProp<ViewStyle>;
}

export function LienRetour({ libelle, onPress, encre = ROLES.lien, lignes, style }: PropsDuRetour) {
  // Both the row and its text must shrink, or a long label would push past its parent instead of
  // being cut.
  const retrecit = lignes !== undefined && styles.retrecit;
  return (
    <Pressable
      role="button"
      aria-label={libelle}
      onPress={onPress}
      hitSlop={ICONES.zoneDuRetour}
      style={[styles.retour, retrecit, style]}
    >
      <Icone role="retour" couleur={encre} />
      <Text numberOfLines={lignes} style={[TYPO.texteRetour, { color: encre }, retrecit]}>
        {libelle}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  cadre: { alignItems: 'center', justifyContent: 'center' },
  retour: { flexDirection: 'row', alignItems: 'center', alignSelf: 'flex-start', gap: ESPACES.tresPetit },
  retrecit: { flexShrink: 1 },
});
