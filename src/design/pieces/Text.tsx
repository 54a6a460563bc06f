import { createContext, type ReactNode, type Ref, useContext, useState } from 'react';
// biome-ignore lint/style/noRestrictedImports: every other file takes it from here.
import { Animated, Text as TexteDuTelephone, type TextProps, useWindowDimensions } from 'react-native';
import { SYSTEME } from '../../phone/device/system';
import { ponctuationAttachee } from '../../store/rules/texts';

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

/**
 * Around the whole app. When the reader changes the size of all that the phone displays, Android lays the app out again
 * but leaves a text as it was drawn, too large or too small for its place, unless something of it has changed as well.
 */
export function TextesALaTailleDeLAffichage({ children }: { children: ReactNode }) {
  const { scale } = useWindowDimensions();
  const [affichage, setAffichage] = useState({ scale, changements: 0 });
  if (affichage.scale !== scale) setAffichage({ scale, changements: affichage.changements + 1 });
  const nom = affichage.changements > 0 && SYSTEME.nom === 'android';
  return (
    <NomDeTaille value={nom ? NOMS_DE_TAILLE[affichage.changements % NOMS_DE_TAILLE.length] : undefined}>
      {children}
    </NomDeTaille>
  );
}

function attacher(contenu: ReactNode): ReactNode {
  if (typeof contenu === 'string') return ponctuationAttachee(contenu);
  return Array.isArray(contenu) ? contenu.map(attacher) : contenu;
}

/** React Native's, for French: a sign that follows a space stays on the line of its word. */
export function Text({ children, ...texte }: TextProps & { ref?: Ref<TexteDuTelephone> }) {
  return (
    <TexteDuTelephone dynamicTypeRamp={useContext(NomDeTaille)} {...texte}>
      {attacher(children)}
    </TexteDuTelephone>
  );
}

export const TexteAnime = Animated.createAnimatedComponent(Text);
