import { createContext, type ReactNode, type Ref, useContext, useState } from 'react';
// biome-ignore lint/style/noRestrictedImports: every other file takes it from here.
import { Animated, StyleSheet, Text as TexteDuTelephone, type TextProps, useWindowDimensions } from 'react-native';
import { SYSTEME } from '../../phone/device/system';
import { ponctuationAttachee } from '../../store/rules/texts';
import { DESSINE } from '../controls/large-print';
import { encreHorsDeLaLigne } from '../tokens/type';

const SUR_ANDROID = SYSTEME.nom === 'android';
const DANS_UN_NAVIGATEUR = SYSTEME.nom === 'web';

/** Text sizes by the names that an iPhone gives them. Android draws none of them, yet a text whose name changes is new to it. */
const NOMS_DE_TAILLE = [
  'caption1',
  'caption2',
  'footnote',
  'subheadline',
  'callout',
  'body',
  'headline',
  'title3',
  'title2',
  'title1',
  'largeTitle',
] as const;

const NomDeTaille = createContext<(typeof NOMS_DE_TAILLE)[number] | undefined>(undefined);

/** How many times larger the reader wants every text. */
const Echelle = createContext(1);

/** True around a card to share: its letters are part of a drawing, and stay as large as it has them. */
export const DansUnDessin = createContext(false);

/**
 * Around the whole app. When the reader changes the size of all that the phone displays, Android lays the app out again
 * but leaves a text as it was drawn, too large or too small for its place, unless something of it has changed as well.
 */
export function TextesALaTailleDeLAffichage({ children }: { children: ReactNode }) {
  const { scale, fontScale } = useWindowDimensions();
  const [affichage, setAffichage] = useState({ scale, changements: 0 });
  if (affichage.scale !== scale) setAffichage({ scale, changements: affichage.changements + 1 });
  const nom = affichage.changements > 0 && SUR_ANDROID;
  return (
    <NomDeTaille value={nom ? NOMS_DE_TAILLE[affichage.changements % NOMS_DE_TAILLE.length] : undefined}>
      <Echelle value={fontScale}>{children}</Echelle>
    </NomDeTaille>
  );
}

/** What isn't a number of points, such as 'auto', stays. */
function plus<T>(taille: T, ajout: number) {
  return typeof taille === 'number' ? taille + ajout : taille;
}

/**
 * A phone draws nothing of a letter beyond the view of its text, and in a tight line accents lie there, or the feet of a
 * "g". So the view grows, by what its margins take back: nothing moves.
 */
function avecLesLettresEntieres(style: TextProps['style'], echelle: number): TextProps['style'] {
  const plat = StyleSheet.flatten(style) ?? {};
  const { fontFamily, fontSize, lineHeight, height } = plat;
  if (!fontFamily || !fontSize || !lineHeight) return style;
  // Since Android 14, large texts grow less than small ones, and a line less than its letters: the tightest is reckoned.
  const ligne = SUR_ANDROID && echelle > 1 ? fontSize : lineHeight;
  const hors = encreHorsDeLaLigne(fontFamily, fontSize * echelle, ligne * echelle, SYSTEME.nom);
  if (hors.dessus + hors.dessous === 0) return style;
  const {
    padding = 0,
    paddingVertical = padding,
    paddingTop = paddingVertical,
    paddingBottom = paddingVertical,
  } = plat;
  const { margin = 0, marginVertical = margin, marginTop = marginVertical, marginBottom = marginVertical } = plat;
  return {
    ...plat,
    paddingTop: plus(paddingTop, hors.dessus),
    paddingBottom: plus(paddingBottom, hors.dessous),
    marginTop: plus(marginTop, -hors.dessus),
    marginBottom: plus(marginBottom, -hors.dessous),
    height: plus(height, hors.dessus + hors.dessous),
  };
}

function attacher(contenu: ReactNode): ReactNode {
  if (typeof contenu === 'string') return ponctuationAttachee(contenu);
  return Array.isArray(contenu) ? contenu.map(attacher) : contenu;
}

/** React Native hands `aria-live` on from its views alone, and Android would never speak a text that changes. */
function pourUnTelephone({ style, 'aria-live': annonce, ...texte }: TextProps, echelle: number): TextProps {
  const accessibilityLiveRegion = annonce === 'off' ? 'none' : annonce;
  const agrandi = texte.allowFontScaling === false ? 1 : echelle;
  return { ...texte, accessibilityLiveRegion, style: avecLesLettresEntieres(style, agrandi) };
}

/** React Native's, for French: a sign that follows a space stays on the line of its word. */
export function Text({ children, ...donne }: TextProps & { ref?: Ref<TexteDuTelephone> }) {
  const echelle = useContext(Echelle);
  const dessine = useContext(DansUnDessin);
  const texte = dessine ? { ...donne, allowFontScaling: false, style: [DESSINE, donne.style] } : donne;
  return (
    <TexteDuTelephone
      dynamicTypeRamp={useContext(NomDeTaille)}
      {...(DANS_UN_NAVIGATEUR ? texte : pourUnTelephone(texte, echelle))}
    >
      {attacher(children)}
    </TexteDuTelephone>
  );
}

export const TexteAnime = Animated.createAnimatedComponent(Text);
