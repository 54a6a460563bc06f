import { StyleSheet, View } from 'react-native';
import { DESSINE } from '../../design/controls/large-print';
import { CARTES_DE_LA_CARTOGRAPHIE, CARTOGRAPHIE } from '../../design/layout/statistics';
import { Pressable } from '../../design/pieces/Pressable';
import { Text } from '../../design/pieces/Text';
import { COULEURS } from '../../design/tokens/colours';
import { DosSurLeursPlanches } from '../drawings/books';
import { ENCRE } from '../drawings/shapes';
import { enLiterata, STYLES_DES_PAGES } from '../page-pieces';
import { MESURES_DES_DOS } from '../rules/measures';
import { ditDesDos, lesDosDuBilan, lesDosTitres } from '../rules/spines-and-piles';
import type { ModeleDuBilan } from '../rules/summary';

const { avantLesDos, sousLesDos, dosTitre } = CARTOGRAPHIE.bilan;

export function LesDos({ dos, largeur }: { dos: NonNullable<ModeleDuBilan['dos']>; largeur: number }) {
  const etagere = lesDosDuBilan({ ...dos, largeur });
  const rangesParDix = etagere.parRangee === MESURES_DES_DOS.parRangee;
  const dit = ditDesDos({ ...dos, parDos: etagere.parDos, rangesParDix, termines: dos.encreSeule });
  return (
    <View style={styles.dos}>
      <DosSurLeursPlanches etagere={etagere} largeur={largeur} dit={dit} />
      {!dos.encreSeule && <Text style={STYLES_DES_PAGES.petit}>{etagere.legende}</Text>}
    </View>
  );
}

interface ProprietesDesTitres {
  livres: NonNullable<ModeleDuBilan['dosTitres']>;
  largeur: number;
  onOuvrirLivre: (id: string) => void;
}

export function LesDosTitres({ onOuvrirLivre, ...etagere }: ProprietesDesTitres) {
  return (
    <View style={styles.planche}>
      {lesDosTitres(etagere).map(({ id, titre, largeur, hauteur, corps }) => {
        const longueur = hauteur * dosTitre.partDuTitre;
        const boite = {
          width: longueur,
          height: largeur,
          left: (largeur - longueur) / 2,
          top: (hauteur - largeur) / 2,
        };
        return (
          <Pressable
            key={id}
            role="button"
            aria-label={`${titre}, ouvrir la fiche`}
            onPress={() => onOuvrirLivre(id)}
            style={({ pressed }) => [styles.livre, { width: largeur, height: hauteur }, pressed && styles.appuye]}
          >
            <View style={[styles.boite, boite]}>
              <Text
                allowFontScaling={false}
                numberOfLines={1}
                style={[enLiterata(corps, CARTES_DE_LA_CARTOGRAPHIE.interligne.auteurs), styles.titre]}
              >
                {titre}
              </Text>
            </View>
          </Pressable>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  dos: { gap: sousLesDos, marginTop: avantLesDos },
  planche: {
    flexDirection: 'row',
    alignItems: 'flex-end',
    gap: dosTitre.ecart,
    marginTop: avantLesDos,
    borderBottomWidth: MESURES_DES_DOS.planche,
    borderBottomColor: ENCRE,
  },
  livre: {
    overflow: 'hidden',
    borderTopLeftRadius: dosTitre.rayon,
    borderTopRightRadius: dosTitre.rayon,
    backgroundColor: ENCRE,
  },
  appuye: { opacity: dosTitre.appui },
  boite: { position: 'absolute', justifyContent: 'center', transform: [{ rotate: '-90deg' }] },
  titre: { ...DESSINE, color: COULEURS.fondPage, textAlign: 'center' },
});
