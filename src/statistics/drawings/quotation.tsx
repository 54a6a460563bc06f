import { useState } from 'react';
import { type StyleProp, StyleSheet, type TextStyle, View } from 'react-native';
import { Text } from '../../design/pieces/Text';
import { entreGuillemetsInsecables } from '../../notebook/rules/traces';
import { TexteAMesurer } from '../../phone/device/text-lines';
import { useManqueALaCapture } from '../../phone/pictures/awaited';
import { laCitationCoupee } from '../../sharing/rules/text-cut';
import { ponctuationAttachee } from '../../store/rules/texts';

interface Citation {
  texte: string;
  max: number;
  style: StyleProp<TextStyle>;
  /** Off on a card: the copy that is measured is a text of the phone's own. */
  allowFontScaling?: boolean;
}

/** A quotation cut to so many lines, from those that an invisible copy takes. `coupee` is what `element` shows. */
export function useCitationCoupee({ texte, max, ...lettres }: Citation) {
  const [mesure, setMesure] = useState<{ texte: string; lignes: string[] } | null>(null);
  const lignes = mesure?.texte === texte ? mesure.lignes : null;
  useManqueALaCapture(lignes === null);
  const coupee = laCitationCoupee({ texte, lignes, max });
  const element = (
    <View>
      <View aria-hidden style={styles.essai}>
        <TexteAMesurer
          key={texte}
          {...lettres}
          style={[lettres.style, styles.copie]}
          onLignes={(prises) => setMesure({ texte, lignes: prises })}
        >
          {ponctuationAttachee(entreGuillemetsInsecables(texte))}
        </TexteAMesurer>
      </View>
      <Text {...lettres} numberOfLines={max} style={[lettres.style, lignes === null && styles.enAttente]}>
        {entreGuillemetsInsecables(coupee)}
      </Text>
    </View>
  );
  return { coupee, element };
}

const styles = StyleSheet.create({
  // However long the copy is, the page gains no height from it.
  essai: { ...StyleSheet.absoluteFill, overflow: 'hidden', opacity: 0, pointerEvents: 'none' },
  copie: { position: 'absolute', top: 0, left: 0, right: 0 },
  enAttente: { opacity: 0 },
});
