import { StyleSheet, useWindowDimensions } from 'react-native';
import { MON_CARNET } from '../../design/layout/notebook';
import { Text } from '../../design/pieces/Text';
import { longueurDuTexte } from '../../design/rules/lettering';
import { COULEURS } from '../../design/tokens/colours';
import { TYPO } from '../../design/tokens/type';
import { SYSTEME } from '../../phone/device/system';

const { repereMax, motDuRepereMax } = MON_CARNET.parLivre;

/** A phone ends no line after the hyphen of "112-113" without it. A browser does, and would copy it with the page. */
const COUPURE = SYSTEME.nom === 'web' ? '' : '\u200B';

/** The page mark of a trace, beside its sign. */
export function RepereDeLaMarge({ children }: { children: string }) {
  const { fontScale } = useWindowDimensions();
  const morceaux = children.split(/ |(?<=[-–])(?=\d)/);
  // On two lines, "emplacement 1024" would break its word and lose its number.
  const surDeuxLignes =
    morceaux.length > 1 &&
    morceaux.every((mot) => longueurDuTexte(mot, { corps: TYPO.mention.fontSize }) <= motDuRepereMax);
  return (
    <Text
      numberOfLines={surDeuxLignes ? 2 : 1}
      ellipsizeMode={surDeuxLignes ? 'tail' : 'middle'}
      style={[styles.repere, { maxWidth: repereMax * Math.max(1, fontScale) }]}
    >
      {children.replace(/(?<= \w\.) (?=\d)/g, '\u00A0').replace(/(?<=[-–])(?=\d)/g, COUPURE)}
    </Text>
  );
}

const styles = StyleSheet.create({
  repere: { ...TYPO.mention, flexGrow: 1, flexShrink: 0, color: COULEURS.texteSecondaire },
});
