import { StyleSheet, View } from 'react-native';
import { CARTOGRAPHIE } from '../../design/layout/statistics';
import { Text } from '../../design/pieces/Text';
import { nombreLisible } from '../../store/rules/texts';
import { Barre } from '../drawings/shapes';
import {
  BasDePage,
  dUnSeulTenant,
  enLiterata,
  LegendeDesBarres,
  type ProprietesDUnePage,
  Reponse,
  STYLES_DES_PAGES,
  useGrandsCaracteres,
  useRangeeSouple,
} from '../page-pieces';
import { ditDUneLigne } from '../rules/counting';
import { basDePageDeLaCartographie, MOTS_DU_BAS_DE_PAGE } from '../rules/details-and-filters';
import { laPageDesLangues } from '../rules/distributions';
import { livresSans } from '../rules/views-and-titles';

const { langue, hauteurDesLignes } = CARTOGRAPHIE;

export function PageDesLangues({ vue, livres, onVoirTout }: ProprietesDUnePage) {
  const { reponse, tous, lignes, legende } = laPageDesLangues({ vue, livres });
  const souple = useRangeeSouple(langue.min, hauteurDesLignes.langues);
  const grands = useGrandsCaracteres();
  const bas = basDePageDeLaCartographie({
    autres: tous.length - lignes.length,
    motAutres: MOTS_DU_BAS_DE_PAGE.langues,
    sans: livresSans('langue', livres),
    motSans: 'langue',
  });
  return (
    <>
      <Reponse texte={reponse} />
      {legende && <LegendeDesBarres />}
      <View style={STYLES_DES_PAGES.souple}>
        {lignes.map((ligne) => (
          <View
            key={ligne.cle}
            {...dUnSeulTenant(ditDUneLigne(ligne.francais || ligne.nom, ligne, vue))}
            style={[styles.langue, souple]}
          >
            <View style={[styles.noms, grands && styles.nomsALaLigne]}>
              <Text numberOfLines={1} style={styles.nom}>
                {ligne.nom}
              </Text>
              {ligne.francais !== '' && <Text style={STYLES_DES_PAGES.petit}>{ligne.francais}</Text>}
              <Text style={STYLES_DES_PAGES.nombre}>{nombreLisible(ligne.total)}</Text>
            </View>
            <Barre parts={ligne} hauteur={langue.barre} />
          </View>
        ))}
      </View>
      <BasDePage lignes={bas} onVoirLeDetail={() => onVoirTout('langue')} />
    </>
  );
}

const styles = StyleSheet.create({
  langue: {
    ...STYLES_DES_PAGES.filet,
    justifyContent: 'flex-end',
    gap: langue.avantLaBarre,
    paddingBottom: langue.sousLaBarre,
  },
  noms: { ...STYLES_DES_PAGES.surUneBase, gap: langue.ecart },
  nomsALaLigne: { flexWrap: 'wrap' },
  nom: { ...enLiterata(langue.corps, 4 / 3), flexShrink: 1 },
});
