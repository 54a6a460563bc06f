import { StyleSheet, View } from 'react-native';
import { ChargementG } from '../../design/brand/marks';
import { BILAN_DU_LOT } from '../../design/layout/filing-and-entry';
import { MessageTemporaire } from '../../design/pieces/messages';
import { Text } from '../../design/pieces/Text';
import { COULEURS } from '../../design/tokens/colours';
import { MESURES } from '../../design/tokens/spacing';
import { TYPO } from '../../design/tokens/type';
import { useLectureEnCours } from './reading-progress';

const ON_LIT_TA_LISTE = 'On lit ta liste…';

/** Over the page that the import was asked from, until its summary opens. */
export function ListeQuiSeLit() {
  const part = useLectureEnCours();
  return (
    <MessageTemporaire
      visible={part !== null}
      texte={part === null ? '' : `${ON_LIT_TA_LISTE} ${Math.floor(part * 10) * 10} %`}
      bas={BILAN_DU_LOT.margeDuMessage}
    />
  );
}

/** In place of the lines of a long list, while they are made. `part` goes from 0 to 1. */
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
