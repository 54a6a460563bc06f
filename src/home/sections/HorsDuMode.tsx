import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { ModeModifier } from './useModeModifier';

/**
 * What stands above the sections, and not in the edit mode. It leaves its place only once the finger that entered the
 * mode has let go: the section in hand would otherwise jump away from it.
 */
export function HorsDuMode({ mode, children }: { mode: ModeModifier; children: ReactNode }) {
  const [etaitParti, setParti] = useState(false);
  const parti = mode.modifier && (etaitParti || !mode.enCours);
  if (parti !== etaitParti) setParti(parti);
  if (parti) return null;
  return (
    <View aria-hidden={mode.modifier} style={mode.modifier && styles.efface}>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  efface: { opacity: 0, pointerEvents: 'none' },
});
