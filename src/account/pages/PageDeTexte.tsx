import { ScrollView, StyleSheet, View } from 'react-native';
import { useRetourAndroid } from '../../design/controls/motion';
import { useTitreDePage } from '../../design/controls/useTitreDePage';
import { EX_LIBRIS } from '../../design/layout/first-launch';
import { REGLAGES } from '../../design/layout/settings';
import { PAGE } from '../../design/pages/page-frame';
import { TitreDeGroupe } from '../../design/pages/setting-rows';
import { useBasDeLEcran } from '../../design/pages/useBasDeLEcran';
import { Text } from '../../design/pieces/Text';
import { COULEURS } from '../../design/tokens/colours';
import { TYPO } from '../../design/tokens/type';
import { BarreDuHaut } from '../pieces/PageCentree';
import type { TexteEnSections } from '../rules/text-pages';

/** The date and the sections, for a page that has its own frame. */
export function CorpsDuTexte({ texte }: { texte: TexteEnSections }) {
  return (
    <>
      <Text style={styles.date}>{texte.date}</Text>
      {texte.sections.map(({ titre, lignes }) => (
        <View key={titre}>
          <TitreDeGroupe>{titre}</TitreDeGroupe>
          {lignes.map((ligne) => (
            <Text key={ligne} style={styles.ligne}>
              {ligne}
            </Text>
          ))}
        </View>
      ))}
    </>
  );
}

interface Proprietes {
  texte: TexteEnSections;
  retour: string;
  onRetour: () => void;
}

export function PageDeTexte({ texte, retour, onRetour }: Proprietes) {
  const bas = useBasDeLEcran(EX_LIBRIS.hautSousLaBarre);
  useRetourAndroid(onRetour);
  return (
    <View style={PAGE.ecran}>
      <BarreDuHaut retour={retour} onRetour={onRetour} />
      {/* Nothing in it takes the focus, and a keyboard must still scroll it. */}
      <ScrollView tabIndex={0} contentContainerStyle={[styles.page, { paddingBottom: bas }]}>
        <Text
          {...useTitreDePage(texte.titre)}
          maxFontSizeMultiplier={REGLAGES.rappel.lettreAuPlus}
          style={styles.titre}
        >
          {texte.titre}
        </Text>
        <CorpsDuTexte texte={texte} />
      </ScrollView>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { paddingTop: REGLAGES.hautDuTitre, paddingHorizontal: REGLAGES.marge },
  titre: { ...TYPO.titrePage, color: COULEURS.textePrincipal },
  date: { ...TYPO.texteAide, color: COULEURS.texteSecondaire, marginTop: REGLAGES.hautDeLAide },
  ligne: { ...TYPO.texteDesSources, color: COULEURS.texteCourant, marginBottom: REGLAGES.groupe.bas },
});
