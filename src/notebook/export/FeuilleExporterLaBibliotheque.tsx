import { useMemo, useState } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import { LigneChoix } from '../../design/controls/sheets';
import { REGLAGES } from '../../design/layout/settings';
import { Text } from '../../design/pieces/Text';
import { COULEURS } from '../../design/tokens/colours';
import { MESURES } from '../../design/tokens/spacing';
import { TYPO } from '../../design/tokens/type';
import { laSignature } from '../../store/app/settings';
import { chargerLaBibliothequeAExporter } from '../../store/books/exported-library';
import { chargerToutLeCarnet } from '../../store/notebook/trace-reading';
import {
  FORMAT_DE_LA_BIBLIOTHEQUE_PAR_DEFAUT,
  FORMATS_DE_LA_BIBLIOTHEQUE,
  type FormatEcrit,
  libelleDuBoutonDeLaBibliotheque,
} from '../rules/export-choices';
import {
  apercuDeLExportDeLaBibliotheque,
  tableurDeLaBibliotheque,
  texteDeLaBibliotheque,
} from '../rules/library-export';
import { EXPORTER_LA_BIBLIOTHEQUE, exporterLaBibliotheque } from './export-library';
import {
  FeuilleDeLExport,
  PiedDeLExport,
  type ProprietesDUnExport,
  SectionDeLExport,
  type UnExport,
} from './export-sheet';

const MOTS = {
  sousTitre: 'Un fichier à relire, ou à reprendre ailleurs.',
  format: 'Format',
  avec: 'Avec',
  traces: 'Mes citations et mes notes',
  aideDesTraces: 'Deux par livre, sous son titre',
  apercu: 'Aperçu',
  apercuParle: 'Aperçu du fichier. ',
} as const;

export function FeuilleExporterLaBibliotheque(feuille: ProprietesDUnExport) {
  return (
    <FeuilleDeLExport {...feuille} titre={EXPORTER_LA_BIBLIOTHEQUE} sousTitre={MOTS.sousTitre}>
      {(unExport) => <Contenu unExport={unExport} />}
    </FeuilleDeLExport>
  );
}

/** Made anew each time the sheet opens: it reads the library then. */
function Contenu({ unExport }: { unExport: UnExport }) {
  const [{ livres, traces, signature }] = useState(() => ({
    livres: chargerLaBibliothequeAExporter(),
    traces: chargerToutLeCarnet(),
    signature: laSignature(),
  }));
  const [format, setFormat] = useState<FormatEcrit>(FORMAT_DE_LA_BIBLIOTHEQUE_PAR_DEFAUT);
  const [avecLesTraces, setAvecLesTraces] = useState(true);
  const { contenu, apercu } = useMemo(() => {
    const contenu =
      format === 'tableur'
        ? tableurDeLaBibliotheque(livres)
        : texteDeLaBibliotheque(livres, signature, avecLesTraces ? traces : null);
    return { contenu, apercu: apercuDeLExportDeLaBibliotheque(contenu, format) };
  }, [livres, traces, signature, format, avecLesTraces]);

  return (
    <>
      <SectionDeLExport titre={MOTS.format}>
        {FORMATS_DE_LA_BIBLIOTHEQUE.map(({ cle, nom, aide }) => (
          <LigneChoix key={cle} libelle={nom} aide={aide} choisi={cle === format} onPress={() => setFormat(cle)} />
        ))}
      </SectionDeLExport>
      {format === 'texte' && (
        <SectionDeLExport titre={MOTS.avec}>
          <LigneChoix
            libelle={MOTS.traces}
            aide={MOTS.aideDesTraces}
            choisi={avecLesTraces}
            onPress={() => setAvecLesTraces(!avecLesTraces)}
          />
        </SectionDeLExport>
      )}
      <SectionDeLExport titre={MOTS.apercu}>
        <ScrollView
          nestedScrollEnabled
          accessible
          role="group"
          tabIndex={0}
          aria-label={MOTS.apercuParle + apercu}
          style={styles.apercu}
        >
          <Text style={styles.texte}>{apercu}</Text>
        </ScrollView>
      </SectionDeLExport>
      <PiedDeLExport
        unExport={unExport}
        libelle={libelleDuBoutonDeLaBibliotheque(livres.length)}
        eteint={livres.length === 0}
        exporter={() => exporterLaBibliotheque(contenu, format)}
      />
    </>
  );
}

const styles = StyleSheet.create({
  apercu: {
    maxHeight: REGLAGES.apercuDeLExport.hauteur,
    borderWidth: MESURES.filet,
    borderColor: COULEURS.bordure,
    borderRadius: REGLAGES.apercuDeLExport.rayon,
    backgroundColor: COULEURS.fondPage,
  },
  texte: { ...TYPO.texteDesSources, padding: REGLAGES.apercuDeLExport.marge, color: COULEURS.texteCourant },
});
