import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Icone } from '../../design/icons/Icone';
import { Text } from '../../design/pieces/Text';
import { COULEURS } from '../../design/tokens/colours';
import { ESPACES } from '../../design/tokens/spacing';
import { TYPO } from '../../design/tokens/type';
import { laPhotoEstLa } from '../../store/files/photos-and-sounds';
import { PHOTO_INTROUVABLE } from '../rules/traces';

/** Whether a photo can't be shown: its file isn't on this phone, or `perdre` was called because it is no picture. */
export function usePhotoPerdue(adresse: string): [perdue: boolean, perdre: () => void] {
  const [illisible, setIllisible] = useState('');
  return [illisible === adresse || !laPhotoEstLa(adresse), () => setIllisible(adresse)];
}

/** Fills the place of a lost photo. */
export function PhotoPerdue({ taillePicto, dite = false }: { taillePicto: number; dite?: boolean }) {
  return (
    <View style={styles.perdue}>
      <Icone role="carnetPhoto" couleur={COULEURS.pictoPhotoAbsente} taille={taillePicto} cadre={taillePicto} />
      {dite && <Text style={styles.phrase}>{PHOTO_INTROUVABLE}</Text>}
    </View>
  );
}

const styles = StyleSheet.create({
  perdue: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    gap: ESPACES.petit,
    padding: ESPACES.petit,
  },
  phrase: { ...TYPO.texteAide, color: COULEURS.texteSecondaire, textAlign: 'center' },
});
