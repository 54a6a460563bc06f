import type { ReactNode, Ref } from 'react';
// biome-ignore lint/style/noRestrictedImports: every other file takes it from here.
import { Text as TexteDuTelephone, type TextProps } from 'react-native';
import { ponctuationAttachee } from '../../store/rules/texts';

function attacher(contenu: ReactNode): ReactNode {
  if (typeof contenu === 'string') return ponctuationAttachee(contenu);
  return Array.isArray(contenu) ? contenu.map(attacher) : contenu;
}

/** React Native's, for French: a sign that follows a space stays on the line of its word. */
export function Text({ children, ...texte }: TextProps & { ref?: Ref<TexteDuTelephone> }) {
  return <TexteDuTelephone {...texte}>{attacher(children)}</TexteDuTelephone>;
}
