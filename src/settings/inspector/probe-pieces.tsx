import { StyleSheet } from 'react-native';
import { ATELIER } from '../../design/layout/wishes-and-menus';
import { Text } from '../../design/pieces/Text';
import { COULEURS } from '../../design/tokens/colours';
import { ESPACES } from '../../design/tokens/spacing';
import { TYPO } from '../../design/tokens/type';
import { SYSTEME } from '../../phone/device/system';

/** A result of a probe; `reussi` colours it when it is a verdict. */
export function LigneDeSonde({ reussi, texte }: { reussi?: boolean; texte: string }) {
  const verdict = reussi === undefined ? null : { color: reussi ? ATELIER.reussite : ATELIER.echec };
  return (
    <Text selectable style={[SONDE.ligne, verdict]}>
      {texte}
    </Text>
  );
}

export const SONDE = StyleSheet.create({
  colonne: { gap: ESPACES.moyen },
  ligne: {
    fontFamily: SYSTEME.nom === 'ios' ? 'Menlo' : 'monospace',
    fontSize: ATELIER.tailleChasseFixe,
    lineHeight: ATELIER.interligneChasseFixe,
    color: COULEURS.texteCourant,
  },
  aide: { ...TYPO.texteAide, color: COULEURS.texteSecondaire },
});
