import { StyleSheet, View } from 'react-native';
import { CARTOGRAPHIE } from '../../design/layout/statistics';
import { Text } from '../../design/pieces/Text';
import { ESPACES } from '../../design/tokens/spacing';
import { nombreLisible, premiereEnMajuscule } from '../../store/rules/texts';
import { RangeeDePoints } from '../drawings/books';
import { Echantillon, ENCRE, MOTS_DES_LEGENDES, SABLE } from '../drawings/shapes';
import {
  BasDePage,
  Cle,
  dUnSeulTenant,
  Legende,
  type ProprietesDUnePage,
  Reponse,
  STYLES_DES_PAGES,
  useRangeeSouple,
} from '../page-pieces';
import { ditDUneLigne } from '../rules/counting';
import { basDePageDeLaCartographie, MOTS_DU_BAS_DE_PAGE } from '../rules/details-and-filters';
import { laPageDesGenres, lesPointsDesGenres } from '../rules/distributions';
import { livresSans } from '../rules/views-and-titles';

const mesures = CARTOGRAPHIE.points;

export function PageDesGenres({ vue, livres, largeurDePage, onVoirTout }: ProprietesDUnePage) {
  const { reponse, tous, lignes, legende } = laPageDesGenres({ vue, livres });
  const points = lesPointsDesGenres({ lignes, largeur: largeurDePage });
  const souple = useRangeeSouple(mesures.min, mesures.max);
  const bas = basDePageDeLaCartographie({
    autres: tous.length - lignes.length,
    motAutres: MOTS_DU_BAS_DE_PAGE.genres,
    sans: livresSans('genre', livres),
    motSans: 'genre',
  });
  return (
    <>
      <Reponse texte={reponse} />
      {legende && (
        <Legende>
          <Cle mot={MOTS_DES_LEGENDES.lu}>
            <Echantillon couleur={ENCRE} largeur={mesures.legende} />
          </Cle>
          <Cle mot={MOTS_DES_LEGENDES.pasEncoreLu}>
            <Echantillon couleur={SABLE} largeur={mesures.legende} />
          </Cle>
          <Cle mot={points.legende} />
        </Legende>
      )}
      <View style={[STYLES_DES_PAGES.souple, !legende && STYLES_DES_PAGES.sansLegende]}>
        {lignes.map((ligne, rang) => (
          <View key={ligne.cle} {...dUnSeulTenant(ditDUneLigne(ligne.nom, ligne, vue))} style={[styles.genre, souple]}>
            <View style={STYLES_DES_PAGES.surUneBase}>
              <Text style={STYLES_DES_PAGES.nom}>{ligne.nom}</Text>
              <Text style={STYLES_DES_PAGES.nombre}>{nombreLisible(ligne.total)}</Text>
            </View>
            <RangeeDePoints
              {...points.rangees[rang]!}
              pas={points.pas}
              diametre={points.diametre}
              largeur={largeurDePage}
            />
          </View>
        ))}
      </View>
      <BasDePage
        lignes={legende ? bas : [`${premiereEnMajuscule(points.legende)}.`, ...bas]}
        onVoirLeDetail={() => onVoirTout('genre')}
      />
    </>
  );
}

const styles = StyleSheet.create({
  genre: {
    ...STYLES_DES_PAGES.filet,
    justifyContent: 'center',
    gap: mesures.sousLeNom,
    paddingVertical: ESPACES.tresPetit,
  },
});
