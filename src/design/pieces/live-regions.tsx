import { type TextProps, View, type ViewProps } from 'react-native';
import { SYSTEME } from '../../phone/device/system';
import { useAnnonceDuChangement } from '../controls/useAnnonceDuChangement';
import { Text } from './Text';

const SUR_UN_IPHONE = SYSTEME.nom === 'ios';

/** Android and browsers say by themselves what changes in a live region. An iPhone knows none. */
const useRegion = (texte: string) => useAnnonceDuChangement(SUR_UN_IPHONE ? texte : '');

/**
 * What changes by itself, or by a touch elsewhere: a screen reader says it each time. What comes with its first words
 * stays silent here, and takes `useAnnonce`. `texte` is what it then shows.
 */
export function RegionVivante({ texte, ...vue }: ViewProps & { texte: string }) {
  useRegion(texte);
  return <View aria-live="polite" {...vue} />;
}

/** The same, for a text alone. */
export function TexteVivant({ children, ...texte }: TextProps & { children: string }) {
  useRegion(children);
  return (
    <Text aria-live="polite" {...texte}>
      {children}
    </Text>
  );
}
