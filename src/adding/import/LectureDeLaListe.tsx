import { StyleSheet, Text, View } from 'react-native';
import { BILAN_DU_LOT } from '../../design/layout/filing-and-entry';
import { COULEURS } from '../../design/tokens/colours';
import { MESURES } from '../../design/tokens/spacing';
import { TYPO } from '../../design/tokens/type';
import { ChargementG } from '../../shell/brand/marks';

const ON_LIT_TA_LISTE = 'On lit ta liste…';

/** How much of an imported list is read, from 0 to 1. */
export function LectureDeLaListe({ part }: { part: number }) {
  const pourcent = Math.round(part * 100);
  return (
    <View style={styles.lecture}>
      <ChargementG message={ON_LIT_TA_LISTE} />
      <Text style={styles.phrase}>{ON_LIT_TA_LISTE}</Text>
      <View role="progressbar" aria-label={ON_LIT_TA_LISTE} aria-valuenow={pourcent} style={styles.piste}>
        <View style={[styles.lue, { width: `${pourcent}%` }]} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  lecture: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: BILAN_DU_LOT.ecartFeuille },
  phrase: { ...TYPO.phraseDuScan, color: COULEURS.texteCourant },
  piste: {
    width: '60%',
    height: MESURES.filet * 2,
    backgroundColor: COULEURS.bordure,
    overflow: 'hidden',
  },
  lue: { height: '100%', backgroundColor: COULEURS.action },
});
