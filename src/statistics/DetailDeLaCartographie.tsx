import { useCallback, useMemo, useRef } from 'react';
import { type ScrollView, StyleSheet, View } from 'react-native';
import { CARTOGRAPHIE } from '../design/layout/statistics';
import { LongueListe, type MemoireDeListe } from '../design/pages/LongueListe';
import { EnTeteDePage, useEnTeteQuiSeResserre } from '../design/pages/page-header';
import { useBasDeLEcran } from '../design/pages/useBasDeLEcran';
import { Text } from '../design/pieces/Text';
import { COULEURS } from '../design/tokens/colours';
import { EN_TETE } from '../design/tokens/spacing';
import { POLICES } from '../design/tokens/type';
import { nombreLisible, quantite } from '../store/rules/texts';
import { LegendeDesBarres, STYLES_DES_PAGES } from './page-pieces';
import { Conduite, LigneDuDetail, largeurDesNombres, RangeeDuDetail } from './pages/rows';
import { type LigneTouchee, leDetailDeLaCartographie } from './rules/details-and-filters';
import type { LivresDeLaVue } from './rules/distributions';
import { type Detail, NOM_DE_LA_CARTOGRAPHIE } from './rules/views-and-titles';

interface Proprietes extends LivresDeLaVue {
  quoi: Detail;
  liste: MemoireDeListe;
  onOuvrir: (ligne: LigneTouchee) => void;
  onFermer: () => void;
}

/** Every line of a page, each of which opens its books. */
export function DetailDeLaCartographie({ quoi, vue, livres, liste, onOuvrir, onFermer }: Proprietes) {
  const { titre, tous, legende, lignes, sans, note } = useMemo(
    () => leDetailDeLaCartographie({ quoi, vue, livres }),
    [quoi, vue, livres],
  );
  const { resserre, suivre } = useEnTeteQuiSeResserre();
  const defilement = useRef<ScrollView>(null);
  const largeurDuNombre = largeurDesNombres(lignes);
  const rangee = useCallback(
    (place: number) => {
      const ligne = lignes[place]!;
      return (
        <LigneDuDetail
          ligne={ligne}
          vue={vue}
          largeurDuNom={CARTOGRAPHIE.detail.nom[quoi]}
          largeurDuNombre={largeurDuNombre}
          onPress={() => onOuvrir({ quoi, cle: ligne.cle, nom: ligne.nom })}
        />
      );
    },
    [lignes, vue, quoi, largeurDuNombre, onOuvrir],
  );
  return (
    <View style={styles.detail}>
      <EnTeteDePage provenance={NOM_DE_LA_CARTOGRAPHIE} titre={titre} resserre={resserre} onRetour={onFermer} />
      <LongueListe
        ref={defilement}
        combien={lignes.length}
        rangee={rangee}
        hauteur={CARTOGRAPHIE.detail.ligne}
        sujet={quoi}
        memoire={liste}
        onScroll={({ nativeEvent }) => suivre(nativeEvent.contentOffset.y)}
        contentContainerStyle={[styles.liste, { paddingBottom: useBasDeLEcran(CARTOGRAPHIE.basDePage) }]}
        avant={
          <>
            {tous && (
              <RangeeDuDetail dit={tous} onPress={() => onOuvrir({ quoi: 'publication' })} style={styles.tous}>
                <Text style={[STYLES_DES_PAGES.nom, styles.nomDeTous]}>{tous}</Text>
              </RangeeDuDetail>
            )}
            {legende && <LegendeDesBarres />}
          </>
        }
        apres={
          <>
            {sans && (
              <RangeeDuDetail
                dit={`${sans.nom}, ${quantite(sans.total, 'livre')}`}
                onPress={() => onOuvrir({ quoi: 'sans', cle: sans.cle, nom: sans.nom })}
                style={styles.sans}
              >
                <Text style={[STYLES_DES_PAGES.nom, styles.secondaire]}>{sans.nom}</Text>
                <Conduite />
                <Text style={[STYLES_DES_PAGES.nombre, styles.secondaire]}>{nombreLisible(sans.total)}</Text>
              </RangeeDuDetail>
            )}
            {note !== '' && <Text style={STYLES_DES_PAGES.note}>{note}</Text>}
          </>
        }
      />
    </View>
  );
}

const styles = StyleSheet.create({
  detail: { ...StyleSheet.absoluteFill, paddingTop: EN_TETE.barreEtat, backgroundColor: COULEURS.fondPage },
  liste: { paddingHorizontal: CARTOGRAPHIE.marge },
  tous: { minHeight: CARTOGRAPHIE.detail.premiereLigne },
  nomDeTous: { flex: 1, fontFamily: POLICES.texte600 },
  sans: { columnGap: CARTOGRAPHIE.detail.ecartBarre },
  secondaire: { color: COULEURS.texteSecondaire },
});
