import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import Svg, { Path } from 'react-native-svg';
import { DESSINE } from '../../design/controls/large-print';
import { Text } from '../../design/pieces/Text';
import { COULEURS } from '../../design/tokens/colours';
import { POLICES } from '../../design/tokens/type';
import type { Parts } from '../rules/counting';
import type { Rectangle } from '../rules/measures';

// The pages and their cards show the same drawings, at different sizes.

/** Books that are read, and those that aren't yet. */
export const ENCRE = COULEURS.textePrincipal;
export const SABLE = COULEURS.pasEncoreLus;

export const MOTS_DES_LEGENDES = {
  lus: 'lus',
  pasEncoreLus: 'pas encore lus',
  lu: 'lu',
  pasEncoreLu: 'pas encore lu',
} as const;

/** How far each face sets its base line below the middle of a line, as a share of its size. */
const LETTRES = {
  simple: { fontFamily: POLICES.texte400, base: 0.33 },
  grasse: { fontFamily: POLICES.texte700, base: 0.33 },
  italique: { fontFamily: POLICES.titre400Italique, base: 0.43 },
} as const;

const INTERLIGNE = 1.5;

/** Wider than any letter is, as a share of its size. */
const CHASSE = 0.8;

const ANCRES = {
  start: { part: 0, textAlign: 'left' },
  middle: { part: 0.5, textAlign: 'center' },
  end: { part: 1, textAlign: 'right' },
} as const;

export interface Inscription {
  texte: string;
  x: number;
  base: number;
  corps: number;
  ancre?: keyof typeof ANCRES;
  lettres?: keyof typeof LETTRES;
  couleur?: string;
}

function Inscrit({
  texte,
  x,
  base,
  corps,
  ancre = 'middle',
  lettres = 'simple',
  couleur = COULEURS.texteSecondaire,
}: Inscription) {
  const { fontFamily, base: sousLeMilieu } = LETTRES[lettres];
  const { part, textAlign } = ANCRES[ancre];
  const width = (texte.length + 1) * corps * CHASSE;
  const place = { left: x - width * part, top: base - corps * (INTERLIGNE / 2 + sousLeMilieu), width };
  return (
    <Text
      allowFontScaling={false}
      style={[
        styles.inscrit,
        place,
        { fontFamily, textAlign, color: couleur, fontSize: corps, lineHeight: corps * INTERLIGNE },
      ]}
    >
      {texte}
    </Text>
  );
}

interface ProprietesDuDessin {
  largeur: number;
  hauteur: number;
  /** What it means, for a screen reader. */
  dit?: string;
  /** Laid over the shapes as plain texts: inside the vector drawing they would lose their face in a browser's capture. */
  inscriptions?: readonly Inscription[];
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

export function Dessin({ largeur, hauteur, dit, inscriptions = [], style, children }: ProprietesDuDessin) {
  const annonce = dit ? ({ accessible: true, role: 'img', 'aria-label': dit } as const) : undefined;
  return (
    <View {...annonce} style={[{ width: largeur, height: hauteur }, style]}>
      {/* A capture keeps whole pixels only, and would stretch the drawing to them. */}
      <Svg width={Math.ceil(largeur)} height={Math.ceil(hauteur)} style={styles.formes}>
        {children}
      </Svg>
      {inscriptions.map((inscription) => (
        <Inscrit key={`${inscription.x} ${inscription.base}`} {...inscription} />
      ))}
    </View>
  );
}

/** All of them as one shape: there may be hundreds. */
export function Rectangles({
  formes,
  couleur,
  echelle = 1,
}: {
  formes: readonly Rectangle[];
  couleur: string;
  echelle?: number;
}) {
  if (formes.length === 0) return null;
  const n = (longueur: number) => (longueur * echelle).toFixed(2);
  const traces = formes.map(
    ({ x, y, largeur, hauteur }) => `M${n(x)} ${n(y)}h${n(largeur)}v${n(hauteur)}h${n(-largeur)}z`,
  );
  return <Path d={traces.join('')} fill={couleur} />;
}

export function LusEtAutres({
  formes,
  echelle,
}: {
  formes: readonly (Rectangle & { lu: boolean })[];
  echelle?: number;
}) {
  return (
    <>
      <Rectangles formes={formes.filter(({ lu }) => lu)} couleur={ENCRE} echelle={echelle} />
      <Rectangles formes={formes.filter(({ lu }) => !lu)} couleur={SABLE} echelle={echelle} />
    </>
  );
}

export function Barre({ parts, hauteur, style }: { parts: Parts; hauteur: number; style?: StyleProp<ViewStyle> }) {
  return (
    <View style={[styles.barre, { height: hauteur }, style]}>
      <View style={{ width: `${100 * parts.partLus}%`, backgroundColor: ENCRE }} />
      <View style={{ width: `${100 * parts.partAutres}%`, backgroundColor: SABLE }} />
    </View>
  );
}

/** A sample of colour in a legend. Without a height it is a dot. */
export function Echantillon({ couleur, largeur, hauteur }: { couleur: string; largeur: number; hauteur?: number }) {
  const forme = hauteur === undefined ? { height: largeur, borderRadius: largeur / 2 } : { height: hauteur };
  return <View style={[forme, { width: largeur, backgroundColor: couleur }]} />;
}

const styles = StyleSheet.create({
  formes: { position: 'absolute' },
  inscrit: { ...DESSINE, position: 'absolute' },
  barre: { flexDirection: 'row' },
});
