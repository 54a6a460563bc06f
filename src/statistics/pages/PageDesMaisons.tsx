import { StyleSheet, View } from 'react-native';
import { CARTOGRAPHIE } from '../../design/layout/statistics';
import { Text } from '../../design/pieces/Text';
import { MotsEntiers } from '../../design/pieces/TitreQuiTient';
import { ESPACES } from '../../design/tokens/spacing';
import { nombreLisible } from '../../store/rules/texts';
import { PileDessinee } from '../drawings/books';
import { ENCRE } from '../drawings/shapes';
import {
  BasDePage,
  LegendeDesBarres,
  type ProprietesDUnePage,
  Reponse,
  STYLES_DES_PAGES,
  useGrandsCaracteres,
} from '../page-pieces';
import { basDePageDeLaCartographie, MOTS_DU_BAS_DE_PAGE } from '../rules/details-and-filters';
import { laPageDesMaisons } from '../rules/distributions';
import { MESURES_DES_DOS, MESURES_DES_PILES } from '../rules/measures';
import { ditDUnePile } from '../rules/spines-and-piles';

const { piles } = CARTOGRAPHIE;

export function PageDesMaisons({ vue, livres, largeurDePage, onVoirTout }: ProprietesDUnePage) {
  const grands = useGrandsCaracteres();
  const parRangee = grands ? piles.parRangeeEnGrand : MESURES_DES_PILES.parRangee;
  const page = laPageDesMaisons({ vue, livres, mesures: { ...MESURES_DES_PILES, parRangee } });
  const colonne = { width: (largeurDePage + piles.ecart) / parRangee - piles.ecart };
  const bas = basDePageDeLaCartographie({
    autres: page.tous.length - page.nombre,
    motAutres: MOTS_DU_BAS_DE_PAGE.maisons,
  });
  return (
    <>
      <Reponse texte={page.reponse} />
      {page.legende && <LegendeDesBarres />}
      <View style={styles.rangees}>
        {page.rangees.map((rangee) => (
          <View key={rangee[0]!.cle}>
            <View style={styles.planche}>
              {rangee.map((pile) => (
                <View key={pile.cle} style={colonne}>
                  <PileDessinee pile={pile} modele={page} dit={ditDUnePile(pile, vue)} />
                </View>
              ))}
            </View>
            <View aria-hidden style={styles.noms}>
              {rangee.map(({ cle, nom, total }) => (
                <View key={cle} style={colonne}>
                  <MotsEntiers numberOfLines={grands ? undefined : 2} style={[STYLES_DES_PAGES.nom, styles.nom]}>
                    {nom}
                  </MotsEntiers>
                  <Text style={[STYLES_DES_PAGES.nombre, styles.nombre]}>{nombreLisible(total)}</Text>
                </View>
              ))}
            </View>
          </View>
        ))}
      </View>
      <BasDePage lignes={[page.regle, ...bas]} onVoirLeDetail={() => onVoirTout('maison')} />
    </>
  );
}

const styles = StyleSheet.create({
  rangees: { flexGrow: 1, justifyContent: 'center', gap: piles.entreRangees, paddingTop: ESPACES.petit },
  planche: {
    flexDirection: 'row',
    alignItems: 'flex-end',
    gap: piles.ecart,
    borderBottomWidth: MESURES_DES_DOS.planche,
    borderBottomColor: ENCRE,
  },
  noms: { flexDirection: 'row', gap: piles.ecart, marginTop: piles.sousLaPlanche },
  nom: { fontSize: piles.corps },
  nombre: { marginLeft: 0, textAlign: 'left' },
});
