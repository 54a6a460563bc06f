import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ditChoisi } from '../../design/controls/buttons';
import { FenetreEntiere } from '../../design/controls/FenetreEntiere';
import { useMouvementReduit } from '../../design/controls/motion';
import { useTitreDePage } from '../../design/controls/useTitreDePage';
import { ATELIER } from '../../design/layout/wishes-and-menus';
import { NOM_APP, PageFiche, SousTitreFiche, TYPO_FICHE } from '../../design/pages/page-frame';
import { useBasDeLEcran } from '../../design/pages/useBasDeLEcran';
import { Pressable } from '../../design/pieces/Pressable';
import { Text } from '../../design/pieces/Text';
import { COULEURS } from '../../design/tokens/colours';
import { ESPACES, MESURES } from '../../design/tokens/spacing';
import { TYPO } from '../../design/tokens/type';
import { MOTS_DE_SUR_TON_TELEPHONE } from '../rules/widget';
import { PageSurTonTelephone } from '../widget/PageSurTonTelephone';
import { FICHIER_DES_COULEURS, LeNuancier } from './colour-room';
import { LaBase } from './database-room';
import { ETABLI, Note } from './pieces';
import { LesTables, useFeuilletage } from './tables';

const MOTS = {
  titre: 'L’atelier',
  nom: 'Atelier',
  pied: 'Cet écran regarde. Ses essais ne touchent pas à tes livres.',
} as const;

const PIECES = {
  base: { nom: 'LA BASE', sousTitre: 'Ce que contient vraiment ta base de données, en ce moment même.' },
  nuancier: {
    nom: 'LE NUANCIER',
    sousTitre: `Toutes les couleurs de l’application et leurs rôles, lus dans ${FICHIER_DES_COULEURS}.`,
  },
} as const;

export interface ProprietesDeLAtelier {
  retour?: string;
  onRetour: () => void;
  onOuvrirMaison: (id: string) => void;
  onRevoirLePremierLancement: () => void;
}

/** For whoever builds and tests the app: the database as it is, the phone's answers, and the colours. */
export function Atelier({
  retour = NOM_APP,
  onRetour,
  onOuvrirMaison,
  onRevoirLePremierLancement,
}: ProprietesDeLAtelier) {
  const [piece, setPiece] = useState<keyof typeof PIECES>('base');
  const [widgetOuvert, setWidgetOuvert] = useState(false);
  const [refusDeLaLettre, setRefusDeLaLettre] = useState('');
  const feuilletage = useFeuilletage();
  const reduit = useMouvementReduit();
  const marginBottom = useBasDeLEcran(ATELIER.margeBasse - ESPACES.maximum);
  const fermerLeWidget = () => setWidgetOuvert(false);

  const pageDuWidget = (
    <FenetreEntiere
      visible={widgetOuvert}
      aria-label={MOTS_DE_SUR_TON_TELEPHONE.titre}
      animationType={reduit ? 'fade' : 'slide'}
      onRequestClose={fermerLeWidget}
    >
      <PageSurTonTelephone provenance={MOTS.nom} onRetour={fermerLeWidget} />
    </FenetreEntiere>
  );
  return (
    <PageFiche retour={retour} libelle={MOTS.nom} onRetour={onRetour} pardessus={pageDuWidget}>
      <Text {...useTitreDePage(MOTS.titre)} style={TYPO_FICHE.titre}>
        {MOTS.titre}
      </Text>
      <SousTitreFiche>{PIECES[piece].sousTitre}</SousTitreFiche>
      <View style={styles.pieces}>
        {(['base', 'nuancier'] as const).map((cle) => (
          <Pressable
            key={cle}
            role="button"
            {...ditChoisi(cle === piece)}
            onPress={() => setPiece(cle)}
            style={[styles.piece, cle === piece && styles.pieceChoisie]}
          >
            <Text style={[styles.nom, cle === piece && ETABLI.choisi]}>{PIECES[cle].nom}</Text>
          </Pressable>
        ))}
      </View>
      {piece === 'base' ? (
        <>
          <LaBase
            {...{ widgetOuvert, refusDeLaLettre, onRevoirLePremierLancement }}
            onOuvrirLeWidget={() => setWidgetOuvert(true)}
            onLettre={setRefusDeLaLettre}
          />
          <LesTables feuilletage={feuilletage} onOuvrirMaison={onOuvrirMaison} />
        </>
      ) : (
        <LeNuancier />
      )}
      <View style={[styles.pied, { marginBottom }]}>
        <Note>{MOTS.pied}</Note>
      </View>
    </PageFiche>
  );
}

const styles = StyleSheet.create({
  pieces: {
    flexDirection: 'row',
    marginTop: ESPACES.grand,
    padding: ESPACES.minuscule,
    borderRadius: MESURES.rayonCarte,
    backgroundColor: COULEURS.parchemin,
  },
  piece: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    minHeight: ATELIER.onglet,
    borderRadius: MESURES.rayonPastille,
  },
  pieceChoisie: { backgroundColor: COULEURS.fondCarte },
  nom: { ...TYPO.titreSection, color: COULEURS.texteCourant, textAlign: 'center' },
  pied: { alignItems: 'center', marginTop: ESPACES.enorme },
});
