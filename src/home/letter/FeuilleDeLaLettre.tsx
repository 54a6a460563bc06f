import type { Ref } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { SANS_CONTOUR } from '../../design/controls/fields';
import { DESSINE, useLignesAuPlus, useTexteAgrandi } from '../../design/controls/large-print';
import { LETTRE } from '../../design/layout/letter-and-campaign';
import { MON_CARNET } from '../../design/layout/notebook';
import { Text } from '../../design/pieces/Text';
import { FIXES } from '../../design/tokens/colours';
import { MESURES } from '../../design/tokens/spacing';
import { TYPO } from '../../design/tokens/type';
import { PhotoCollee } from '../../notebook/screens/trace-signs';
import type { EntreeDuCarnet } from '../../store/rules/records';
import { corpsDeLaLettre, dateDeLaLettre, libelleDeLaLettre, sourceDeLaLettre } from '../rules/letter';
import { PageArrachee } from './PageArrachee';

const { feuille } = LETTRE;
const { signe, dedansDeLaFeuille } = feuille;
const HAUTEUR_DU_CORPS = feuille.lignesAuPlus * TYPO.citationDeLaPage.lineHeight;

interface Proprietes {
  trace: EntreeDuCarnet;
  maintenant: Date;
  /** Receives what a screen reader reads. */
  reference: Ref<View>;
}

/** The sheet that the envelope holds, folded in three. It fills the place it is given. */
export function FeuilleDeLaLettre(lettre: Proprietes) {
  const dedans = <DedansDeLaLettre {...lettre} />;
  return (
    <PageArrachee graine={lettre.trace.id} style={styles.feuille}>
      {feuille.plis.map((top) => (
        <View key={top} style={[styles.pli, { top }]} />
      ))}
      {useTexteAgrandi() ? (
        <ScrollView tabIndex={0} style={styles.entreLesBords} contentContainerStyle={styles.toutLeReste}>
          {dedans}
        </ScrollView>
      ) : (
        <View style={styles.entreLesBords}>{dedans}</View>
      )}
    </PageArrachee>
  );
}

function DedansDeLaLettre({ trace, maintenant, reference }: Proprietes) {
  const date = dateDeLaLettre(trace, maintenant);
  const lignesDeLaDate = useLignesAuPlus(1);
  return (
    <View
      ref={reference}
      accessible
      role="article"
      aria-label={libelleDeLaLettre(trace, maintenant)}
      style={styles.dedans}
    >
      {date !== '' && (
        <Text numberOfLines={lignesDeLaDate} style={styles.date}>
          {date}
        </Text>
      )}
      <Corps trace={trace} />
      <Text numberOfLines={useLignesAuPlus(feuille.lignesDeLaSource)} style={styles.source}>
        {sourceDeLaLettre(trace)}
      </Text>
    </View>
  );
}

function Corps({ trace }: Pick<Proprietes, 'trace'>) {
  const { guillemet, texte, photo, legende } = corpsDeLaLettre(trace);
  const lignes = useLignesAuPlus(feuille.lignesAuPlus);
  if (photo !== '' && legende === '') {
    return (
      <View style={styles.paysage}>
        <PhotoCollee paysage uri={photo} />
      </View>
    );
  }
  return (
    <View style={styles.rangee}>
      {photo !== '' && <PhotoCollee uri={photo} />}
      {guillemet && (
        <Text allowFontScaling={false} style={[styles.guillemet, DESSINE]}>
          «
        </Text>
      )}
      <Text numberOfLines={lignes} style={[guillemet ? TYPO.citationDeLaPage : TYPO.noteDeLaPage, styles.texte]}>
        {texte || legende}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  feuille: { flex: 1, width: '100%', marginLeft: 0, minHeight: 0, transform: [] },
  pli: { position: 'absolute', left: 0, right: 0, height: MESURES.filet, backgroundColor: FIXES.plisDeLaLettre },
  entreLesBords: { flex: 1, marginTop: dedansDeLaFeuille.haut, marginBottom: dedansDeLaFeuille.bas },
  toutLeReste: { flexGrow: 1 },
  // It takes the focus for screen readers alone: a browser's ring would cross the paper.
  dedans: { ...SANS_CONTOUR, flexGrow: 1, gap: feuille.ecart, paddingHorizontal: dedansDeLaFeuille.cotes },
  date: { ...TYPO.contexteDeLaPage, color: FIXES.grisDeLaLettre, textTransform: 'uppercase' },
  // Across the whole sheet, the photo would push its book off the paper.
  paysage: { maxWidth: HAUTEUR_DU_CORPS * MON_CARNET.ligne.photo.paysage },
  rangee: { flexDirection: 'row', alignItems: 'flex-start', gap: signe.ecart },
  guillemet: {
    ...TYPO.guillemetDeLaPage,
    height: signe.ligne,
    marginVertical: -signe.remontee,
    color: FIXES.cuivreDeLaLettre,
  },
  texte: { flex: 1, color: FIXES.encreDeLaLettre },
  source: { ...TYPO.referenceTrace, marginTop: 'auto', color: FIXES.encreDeLaLettre },
});
