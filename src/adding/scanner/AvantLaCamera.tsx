import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { BoutonPlein } from '../../design/controls/buttons';
import { useAccesALaCamera } from '../../design/controls/camera';
import { useRetourAndroid } from '../../design/controls/motion';
import { useTitreDePage } from '../../design/controls/useTitreDePage';
import { SCAN_VIDE } from '../../design/layout/add-and-scan';
import { PAGE, usePleinEcran } from '../../design/pages/page-frame';
import { useBasDeLEcran } from '../../design/pages/useBasDeLEcran';
import { Pressable } from '../../design/pieces/Pressable';
import { Text } from '../../design/pieces/Text';
import { COULEURS } from '../../design/tokens/colours';
import { ROLES, SOULIGNEMENT_LIEN } from '../../design/tokens/roles';
import { EN_TETE, MESURES } from '../../design/tokens/spacing';
import { TYPO } from '../../design/tokens/type';
import { ouvrirLesReglages } from '../../phone/device/links';
import { BarreDeLAppareil } from './camera-frame';
import { DessinDuCode } from './Viseur';

export const FERMER_LE_SCANNER = 'Fermer le scanner';

const MOTS = {
  aDemander: {
    titre: 'Tout est écrit au dos du livre',
    phrases: [
      'Son code-barres suffit à le reconnaître, du titre jusqu’à l’édition.',
      'Ton téléphone va demander l’accès à la caméra. Elle ne fera que lire, et ne gardera aucune image.',
    ],
    continuer: 'Continuer',
  },
  refusee: {
    titre: 'La caméra reste fermée',
    phrases: ['Sans elle, le code reste muet. Son titre suffira pour retrouver ton livre.'],
    chercher: 'Chercher par titre',
    rouvrir: 'Tu pourras la rouvrir depuis les Réglages de ton téléphone.',
    reglages: 'Ouvrir les réglages',
  },
} as const;

interface Proprietes {
  onFermer: () => void;
  /** By title, for who won't open the camera. */
  onChercher: () => void;
  /** Its camera tells `onPanne` when it can't start. */
  children: (onPanne: () => void) => ReactNode;
}

/** The scanner shows only once the camera may be used. */
export function AvantLaCamera({ onFermer, onChercher, children }: Proprietes) {
  const { droit, demander, enPanne, onPanne } = useAccesALaCamera();
  if (droit === 'donne' && !enPanne) return children(onPanne);
  if (droit === 'inconnu') return <View style={PAGE.ecran} />;
  if (droit === 'demandable') {
    return (
      <PageDeLaCamera {...MOTS.aDemander} onFermer={onFermer}>
        <BoutonPlein libelle={MOTS.aDemander.continuer} onPress={demander} />
      </PageDeLaCamera>
    );
  }
  return (
    <PageDeLaCamera refusee {...MOTS.refusee} onFermer={onFermer}>
      <BoutonPlein libelle={MOTS.refusee.chercher} onPress={onChercher} />
      {droit === 'refuse' && (
        <View style={styles.reglages}>
          <Text style={styles.precision}>{MOTS.refusee.rouvrir}</Text>
          <Pressable role="button" onPress={ouvrirLesReglages} style={styles.lien}>
            <Text style={styles.texteDuLien}>{MOTS.refusee.reglages}</Text>
          </Pressable>
        </View>
      )}
    </PageDeLaCamera>
  );
}

interface ProprietesDeLaPage {
  titre: string;
  phrases: readonly string[];
  refusee?: boolean;
  onFermer: () => void;
  /** What the reader can do. */
  children: ReactNode;
}

function PageDeLaCamera({ titre, phrases, refusee = false, onFermer, children }: ProprietesDeLaPage) {
  useRetourAndroid(onFermer);
  const bas = useBasDeLEcran(SCAN_VIDE.basPied);
  return (
    <View style={[PAGE.ecran, usePleinEcran()]}>
      <BarreDeLAppareil fermer={FERMER_LE_SCANNER} onFermer={onFermer} />
      <ScrollView contentContainerStyle={styles.centre}>
        <DessinDuCode efface={refusee} />
        <View style={styles.textes}>
          <Text {...useTitreDePage(titre)} style={styles.titre}>
            {titre}
          </Text>
          {phrases.map((phrase) => (
            <Text key={phrase} style={[styles.phrase, refusee && styles.phraseDuRefus]}>
              {phrase}
            </Text>
          ))}
        </View>
      </ScrollView>
      <View style={[styles.pied, { paddingBottom: bas }]}>{children}</View>
    </View>
  );
}

const styles = StyleSheet.create({
  centre: {
    flexGrow: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: SCAN_VIDE.ecartPage,
    paddingHorizontal: SCAN_VIDE.padCotesPage,
  },
  textes: { alignItems: 'center', gap: SCAN_VIDE.ecartPhrases },
  titre: { ...TYPO.titreAvantCamera, color: COULEURS.textePrincipal, textAlign: 'center' },
  phrase: {
    ...TYPO.texteAvantCamera,
    maxWidth: SCAN_VIDE.largeurPhrase,
    color: COULEURS.texteSecondaire,
    textAlign: 'center',
  },
  phraseDuRefus: { maxWidth: SCAN_VIDE.largeurPhraseRefus },
  pied: { gap: SCAN_VIDE.ecartPied, paddingHorizontal: SCAN_VIDE.padCotesPied },
  reglages: {
    alignItems: 'center',
    gap: SCAN_VIDE.ecartReglages,
    paddingTop: SCAN_VIDE.padHautReglages,
    borderTopWidth: MESURES.filet,
    borderTopColor: COULEURS.bordure,
  },
  precision: { ...TYPO.precisionDuScan, color: COULEURS.texteSecondaire, textAlign: 'center' },
  lien: { justifyContent: 'center', minHeight: EN_TETE.zoneTactile },
  texteDuLien: { ...TYPO.lienAvantCamera, ...SOULIGNEMENT_LIEN, color: ROLES.lien },
});
