import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import Svg, { Circle, Path } from 'react-native-svg';
import type { RoleDIcone } from '../icons/glyphs';
import { Icone } from '../icons/Icone';
import { placeDuPointSurLeRond } from '../rules/placements';
import { COULEURS } from '../tokens/colours';
import { TYPO } from '../tokens/type';
import { Pressable } from './Pressable';
import { Text } from './Text';

// ---------------------------------------------------------------------------
// What can't be used here
// ---------------------------------------------------------------------------

export const A_VENIR = { hauteur: 60, picto: 16, ecart: 8, opacite: 0.4 } as const;

export const RAISON_A_VENIR = 'À venir';

interface ProprietesDeLAbsente {
  libelle: string;
  picto?: RoleDIcone;
  raison?: string;
  style?: StyleProp<ViewStyle>;
}

/** Stays in sight with its reason, rather than disappear. */
export function FonctionAVenir({ libelle, picto, raison = RAISON_A_VENIR, style }: ProprietesDeLAbsente) {
  const dite = raison === RAISON_A_VENIR ? raison.toLocaleLowerCase('fr') : raison;
  return (
    <Pressable disabled role="button" aria-label={`${libelle}, ${dite}`} style={[styles.aVenir, style]}>
      <View style={styles.eteinte}>
        {picto && (
          <Icone role={picto} couleur={COULEURS.texteSecondaire} taille={A_VENIR.picto} cadre={A_VENIR.picto} />
        )}
        <Text style={styles.libelle}>{libelle}</Text>
      </View>
      <Text style={[styles.raison, picto && styles.sousLeLibelle]}>{raison}</Text>
    </Pressable>
  );
}

// ---------------------------------------------------------------------------
// The way out by hand
// ---------------------------------------------------------------------------

export const ENCART_SAISIE = {
  filet: 1,
  rayon: 8,
  padVertical: 10,
  padHorizontal: 14,
  icone: 22,
  zoneIcone: 24,
  ecart: 12,
  hauteurMin: 44,
  /** Between a list and the card under it. */
  sousLaListe: 18,
  opaciteAuToucher: 0.85,
} as const;

const LIBELLE_SAISIE_A_LA_MAIN = 'Saisir à la main';

interface ProprietesDeLaSaisie {
  aide?: string;
  onPress: () => void;
  style?: StyleProp<ViewStyle>;
}

export function EncartSaisieALaMain({ aide = '', onPress, style }: ProprietesDeLaSaisie) {
  return (
    <Pressable
      role="button"
      aria-label={aide ? `${LIBELLE_SAISIE_A_LA_MAIN}. ${aide}` : LIBELLE_SAISIE_A_LA_MAIN}
      onPress={onPress}
      style={({ pressed }) => [styles.encart, pressed && styles.encartAppuye, style]}
    >
      <Icone role="saisie" taille={ENCART_SAISIE.icone} cadre={ENCART_SAISIE.zoneIcone} />
      <View style={styles.textes}>
        <Text style={styles.libelleDeLEncart}>{LIBELLE_SAISIE_A_LA_MAIN}</Text>
        {aide !== '' && <Text style={styles.aide}>{aide}</Text>}
      </View>
    </Pressable>
  );
}

// ---------------------------------------------------------------------------
// What needs the reader's attention
// ---------------------------------------------------------------------------

export const POINT_D_ATTENTION = {
  /** By the diameter of what it sits on. */
  surLeRond: { 44: 16, 56: 18, 72: 22 } as Readonly<Record<number, number>>,
  bouton: 16,
  titre: 20,
  cerne: 2,
  trait: { haut: 4.2, bas: 9.2, epaisseur: 2 },
  point: { y: 11.9, rayon: 1.15 },
} as const;

interface ProprietesDuPoint {
  taille?: number;
  /** The colour that it sits on, so that it looks cut out of it. */
  cerne?: string;
  style?: StyleProp<ViewStyle>;
}

/** Silent: whoever draws it says the state in words. */
export function PointDAttention({
  taille = POINT_D_ATTENTION.bouton,
  cerne = COULEURS.fondPage,
  style,
}: ProprietesDuPoint) {
  const { trait, point } = POINT_D_ATTENTION;
  const cote = taille + 2 * POINT_D_ATTENTION.cerne;
  return (
    <View
      aria-hidden
      style={[styles.point, { width: cote, height: cote, borderRadius: cote / 2, backgroundColor: cerne }, style]}
    >
      <Svg width={taille} height={taille} viewBox="0 0 16 16">
        <Circle cx={8} cy={8} r={8} fill={COULEURS.erreurSaisie} />
        <Path
          d={`M8 ${trait.haut}V${trait.bas}`}
          stroke={COULEURS.texteInverse}
          strokeWidth={trait.epaisseur}
          strokeLinecap="round"
        />
        <Circle cx={8} cy={point.y} r={point.rayon} fill={COULEURS.texteInverse} />
      </Svg>
    </View>
  );
}

export function PointSurLeRond({ taille, cerne }: { taille: number; cerne?: string }) {
  const point = POINT_D_ATTENTION.surLeRond[taille] ?? Math.round(taille / 3.2);
  const place = placeDuPointSurLeRond(taille, point, POINT_D_ATTENTION.cerne);
  return <PointDAttention taille={point} cerne={cerne} style={[styles.pose, place]} />;
}

export function PointSurLeCoin({ cerne }: { cerne?: string }) {
  const debord = -(POINT_D_ATTENTION.bouton + 2 * POINT_D_ATTENTION.cerne) / 2;
  return <PointDAttention cerne={cerne} style={[styles.pose, { top: debord, right: debord }]} />;
}

const styles = StyleSheet.create({
  aVenir: { minHeight: A_VENIR.hauteur, justifyContent: 'center' },
  eteinte: { flexDirection: 'row', alignItems: 'center', gap: A_VENIR.ecart, opacity: A_VENIR.opacite },
  libelle: { ...TYPO.detailLivre, flexShrink: 1, color: COULEURS.texteSecondaire },
  raison: { ...TYPO.detailLivre, color: COULEURS.texteCourant },
  sousLeLibelle: { marginLeft: A_VENIR.picto + A_VENIR.ecart },

  encart: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: ENCART_SAISIE.ecart,
    minHeight: ENCART_SAISIE.hauteurMin,
    paddingVertical: ENCART_SAISIE.padVertical,
    paddingHorizontal: ENCART_SAISIE.padHorizontal,
    borderWidth: ENCART_SAISIE.filet,
    borderStyle: 'dashed',
    borderColor: COULEURS.pointilleSaisie,
    borderRadius: ENCART_SAISIE.rayon,
  },
  encartAppuye: { opacity: ENCART_SAISIE.opaciteAuToucher },
  textes: { flex: 1 },
  libelleDeLEncart: { ...TYPO.libelleEntreeEventail, color: COULEURS.textePrincipal },
  aide: { ...TYPO.texteAide, color: COULEURS.texteSecondaire },

  point: { alignItems: 'center', justifyContent: 'center', pointerEvents: 'none' },
  pose: { position: 'absolute' },
});
