import { type ReactNode, useId, useState } from 'react';
import { type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle } from 'react-native';
import Svg, { Defs, LinearGradient, Rect, Stop } from 'react-native-svg';
import { ETAGERE } from '../../design/layout/shelves';
import { MESURES } from '../../design/tokens/spacing';
import { boisConnu } from './tints';

const { rustique, realiste } = ETAGERE;

export const OMBRES = {
  planche: rustique.ombreDeLaPlanche,
  dos: rustique.ombreDuDos,
  face: rustique.ombreDeFace,
} as const;

export const OMBRES_REALISTES = {
  planche: realiste.ombreDeLaPlanche,
  dos: realiste.ombreDuDos,
  face: realiste.ombreDeFace,
  serreLivre: realiste.serreLivre.ombre,
} as const;

/** The stop of a gradient takes its colour and its opacity apart. */
export function arret(couleur: string): { stopColor: string; stopOpacity: number } {
  const [, r, v, b, opacite] = /^rgba\(\s*(\d+)\s*,\s*(\d+)\s*,\s*(\d+)\s*,\s*([\d.]+)\s*\)$/.exec(couleur) ?? [];
  return opacite === undefined
    ? { stopColor: couleur, stopOpacity: 1 }
    : { stopColor: `rgb(${r}, ${v}, ${b})`, stopOpacity: Number(opacite) };
}

type Arrets = readonly (readonly [place: number, couleur: string, opacite?: number])[];

function troisTons([debut, milieu, fin]: readonly [string, string, string], place = 0.5): Arrets {
  return [
    [0, debut],
    [place, milieu],
    [1, fin],
  ];
}

interface ProprietesDuDegrade {
  arrets: Arrets;
  /** From top to bottom, instead of left to right. */
  debout?: boolean;
  /** Without it, the gradient fills the view that holds it. */
  style?: StyleProp<ViewStyle>;
  /** Shapes painted over it. */
  children?: ReactNode;
}

export function Degrade({ arrets, debout = false, style = StyleSheet.absoluteFill, children }: ProprietesDuDegrade) {
  // In a browser, all the gradients of the page share their names.
  const nom = `degrade${useId().replace(/\W/g, '')}`;
  return (
    <View style={[styles.peinture, style]}>
      <Svg width="100%" height="100%">
        <Defs>
          <LinearGradient id={nom} x1={0} y1={0} x2={debout ? 0 : 1} y2={debout ? 1 : 0}>
            {arrets.map(([place, couleur, opacite]) => (
              <Stop key={place} offset={place} {...arret(couleur)} {...(opacite === 0 && { stopOpacity: 0 })} />
            ))}
          </LinearGradient>
        </Defs>
        <Rect width="100%" height="100%" fill={`url(#${nom})`} />
        {children}
      </Svg>
    </View>
  );
}

// ---------------------------------------------------------------------------
// Rustic
// ---------------------------------------------------------------------------

export function FondDeLaPlanche({ bois }: { bois: string }) {
  const [largeur, setLargeur] = useState(0);
  const { pas, sombre, clair } = rustique.veinage;
  const departs = Array.from({ length: Math.ceil(largeur / pas) }, (_, rang) => rang * pas);
  return (
    <View
      onLayout={({ nativeEvent }) => setLargeur(nativeEvent.layout.width)}
      style={[StyleSheet.absoluteFill, styles.peinture]}
    >
      <Degrade debout arrets={troisTons(ETAGERE.bois[boisConnu(bois)].rustique, rustique.milieuDuBois)}>
        {[sombre, clair].flatMap((veine) =>
          departs.map((depart) => (
            <Rect
              key={depart + veine.x}
              x={depart + veine.x}
              width={veine.largeur}
              height="100%"
              fill={veine.couleur}
              fillOpacity={veine.opacite}
            />
          )),
        )}
        <Rect width="100%" height={MESURES.filet} fill={rustique.liseret} />
      </Degrade>
    </View>
  );
}

export function ReliefDuDos() {
  return (
    <Degrade arrets={rustique.dos}>
      <Rect width="100%" height={MESURES.filet} fill={rustique.refletDuDos} />
    </Degrade>
  );
}

export function FiletDore({ style }: { style?: StyleProp<ViewStyle> }) {
  return <Degrade arrets={troisTons(rustique.filet.couleurs)} style={[styles.filetDore, style]} />;
}

export function Equerre() {
  return <Degrade arrets={troisTons(rustique.equerre.couleurs)} style={styles.equerre} />;
}

/** Oak carries a dark name, which a glow sets off better than a shadow. */
export function ombreDuNom(bois: string): TextStyle {
  const { couleur, surLEncre, rayon } = rustique.ombreDuNom;
  return {
    textShadowColor: bois === 'chene' ? surLEncre : couleur,
    textShadowOffset: { width: 0, height: 1 },
    textShadowRadius: rayon,
  };
}

// ---------------------------------------------------------------------------
// Realistic
// ---------------------------------------------------------------------------

export function FondDeLaPlancheRealiste({ bois }: { bois: string }) {
  return (
    <Degrade debout arrets={troisTons(ETAGERE.boisDeReference[boisConnu(bois)].rustique, realiste.milieuDuBois)}>
      <Rect width="100%" height={realiste.reflet.hauteur} fill={realiste.reflet.couleur} />
    </Degrade>
  );
}

export function LumiereDuPoche() {
  return <Degrade arrets={realiste.lumiere} />;
}

export function ReliefDuRelie() {
  return <Degrade arrets={realiste.relie} />;
}

/** The hinge of a cover. */
export function OmbreDeLaCouverture() {
  return <Degrade arrets={realiste.face} />;
}

export function SerreLivre({ style }: { style?: StyleProp<ViewStyle> }) {
  return <Degrade arrets={troisTons(realiste.serreLivre.couleurs)} style={[styles.serreLivre, style]} />;
}

export function EquerreRealiste() {
  return <Degrade arrets={troisTons(realiste.equerre.couleurs)} style={styles.equerreRealiste} />;
}

function sousLaPlanche({ largeur, hauteur, rayon }: Record<'largeur' | 'hauteur' | 'rayon', number>): ViewStyle {
  return { width: largeur, height: hauteur, borderBottomLeftRadius: rayon, borderBottomRightRadius: rayon };
}

const styles = StyleSheet.create({
  peinture: { overflow: 'hidden', pointerEvents: 'none' },
  filetDore: { height: rustique.filet.epaisseur, opacity: rustique.filet.opacite },
  equerre: sousLaPlanche(rustique.equerre),
  equerreRealiste: sousLaPlanche(realiste.equerre),
  serreLivre: {
    width: realiste.serreLivre.largeur,
    height: realiste.serreLivre.hauteur,
    borderTopLeftRadius: realiste.serreLivre.rayon,
    borderTopRightRadius: realiste.serreLivre.rayon,
    boxShadow: OMBRES_REALISTES.serreLivre,
  },
});
