import { type ReactNode, useState } from 'react';
import { type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle } from 'react-native';
import { ETAGERE } from '../../design/layout/shelves';
import { MESURES } from '../../design/tokens/spacing';
import { SYSTEME } from '../../phone/device/system';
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

type Arrets = readonly (readonly [place: number, couleur: string])[];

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
  /** Painted over it. */
  children?: ReactNode;
}

/** A phone is given the parts of a gradient: it would take the same text apart for each of a shelf's spines. */
function imageDeFond(arrets: Arrets, vers: 'bottom' | 'right'): ViewStyle {
  const parties = arrets.map(([place, color]) => ({ color, place: `${Math.round(place * 100)}%` }));
  if (SYSTEME.nom === 'web') {
    const couleurs = parties.map(({ color, place }) => `${color} ${place}`).join(', ');
    return { backgroundImage: `linear-gradient(to ${vers}, ${couleurs})` } as ViewStyle;
  }
  const colorStops = parties.map(({ color, place }) => ({ color, positions: [place] }));
  return { experimental_backgroundImage: [{ type: 'linear-gradient', direction: `to ${vers}`, colorStops }] };
}

const FONDS = { bottom: new WeakMap<Arrets, ViewStyle>(), right: new WeakMap<Arrets, ViewStyle>() };

/** The background of a plain view: a shelf has dozens of gradients, and a vector surface for each would slow its list. */
export function Degrade({ arrets, debout = false, style = StyleSheet.absoluteFill, children }: ProprietesDuDegrade) {
  const vers = debout ? 'bottom' : 'right';
  const fond = FONDS[vers].get(arrets) ?? imageDeFond(arrets, vers);
  FONDS[vers].set(arrets, fond);
  return <View style={[styles.peinture, style, fond]}>{children}</View>;
}

// ---------------------------------------------------------------------------
// Rustic
// ---------------------------------------------------------------------------

export function FondDeLaPlanche({ bois }: { bois: string }) {
  const [largeur, setLargeur] = useState(0);
  const { pas, sombre, clair } = rustique.veinage;
  const departs = Array.from({ length: Math.ceil(largeur / pas) }, (_, rang) => rang * pas);
  return (
    <Degrade debout arrets={troisTons(ETAGERE.bois[boisConnu(bois)].rustique, rustique.milieuDuBois)}>
      <View onLayout={({ nativeEvent }) => setLargeur(nativeEvent.layout.width)} style={StyleSheet.absoluteFill}>
        {[sombre, clair].flatMap(({ x, largeur: width, couleur, opacite }) =>
          departs.map((depart) => (
            <View
              key={depart + x}
              style={[styles.veine, { left: depart + x, width, backgroundColor: couleur, opacity: opacite }]}
            />
          )),
        )}
      </View>
      <View style={styles.liseret} />
    </Degrade>
  );
}

export function ReliefDuDos() {
  return (
    <Degrade arrets={rustique.dos}>
      <View style={styles.refletDuDos} />
    </Degrade>
  );
}

const OR = troisTons(rustique.filet.couleurs);

export function FiletDore({ style }: { style?: StyleProp<ViewStyle> }) {
  return <Degrade arrets={OR} style={[styles.filetDore, style]} />;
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
      <View style={styles.reflet} />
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
  veine: { position: 'absolute', top: 0, bottom: 0 },
  liseret: { height: MESURES.filet, backgroundColor: rustique.liseret },
  refletDuDos: { height: MESURES.filet, backgroundColor: rustique.refletDuDos },
  reflet: { height: realiste.reflet.hauteur, backgroundColor: realiste.reflet.couleur },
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
