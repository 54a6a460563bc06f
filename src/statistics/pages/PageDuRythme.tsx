import { StyleSheet, View } from 'react-native';
import { CARTOGRAPHIE } from '../../design/layout/statistics';
import { Text } from '../../design/pieces/Text';
import { COULEURS } from '../../design/tokens/colours';
import { ROLES } from '../../design/tokens/roles';
import { MESURES } from '../../design/tokens/spacing';
import { TYPO } from '../../design/tokens/type';
import { LesColonnes, LOnde } from '../drawings/rhythm-drawings';
import { Echantillon, ENCRE, SABLE } from '../drawings/shapes';
import { Cle, Legende, Reponse, STYLES_DES_PAGES, useGrandsCaracteres } from '../page-pieces';
import { laPageDuRythme } from '../rules/rhythm';
import type { VueLue } from '../rules/views-and-titles';
import { LigneIndex } from './rows';

const { rythme } = CARTOGRAPHIE;
const { legende } = rythme;

export function PageDuRythme({ lue, largeurDePage: largeur }: { lue: VueLue; largeurDePage: number }) {
  const { reponse, onde, colonnes, lignes, note } = laPageDuRythme({ ...lue, largeur });
  const dessin = onde ?? colonnes;
  const grands = useGrandsCaracteres();
  return (
    <>
      <Reponse texte={reponse.texte} />
      {reponse.precision !== '' && <Text style={styles.precision}>{reponse.precision}</Text>}
      {dessin && (
        <View style={[styles.enTete, grands && styles.enColonne]}>
          <Text style={styles.titre}>{dessin.titre}</Text>
          {!grands && <View style={styles.filet} />}
          <Text style={styles.unite}>{dessin.unite}</Text>
        </View>
      )}
      {onde && (
        <>
          <LOnde onde={onde} largeur={largeur} />
          <Legende style={styles.legende}>
            <Cle mot={onde.legende[0]}>
              <View style={styles.trait} />
            </Cle>
            <Cle mot={onde.legende[1]}>
              <Echantillon couleur={SABLE} largeur={legende.point} />
            </Cle>
          </Legende>
        </>
      )}
      {colonnes && <LesColonnes colonnes={colonnes} largeur={largeur} />}
      {lignes.length > 0 && (
        <View style={styles.mesures}>
          {lignes.map(({ libelle, valeur }) => (
            <LigneIndex key={libelle} fort nom={libelle} total={valeur} />
          ))}
        </View>
      )}
      {note !== '' && <Text style={STYLES_DES_PAGES.note}>{note}</Text>}
    </>
  );
}

const styles = StyleSheet.create({
  precision: { ...TYPO.libelleGrandChiffre, color: COULEURS.texteCourant },
  enTete: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: rythme.ecartTitre,
    marginTop: rythme.haut,
    marginBottom: rythme.bas,
  },
  enColonne: { flexDirection: 'column', alignItems: 'stretch', gap: 0 },
  titre: { ...TYPO.titreSection, flexShrink: 1, color: ROLES.titreSection, textTransform: 'uppercase' },
  filet: { ...STYLES_DES_PAGES.filet, flex: 1 },
  unite: { ...TYPO.mention, flexShrink: 0, color: COULEURS.texteSecondaire },
  legende: { columnGap: legende.entre, marginTop: legende.haut, marginBottom: 0 },
  trait: {
    width: legende.trait,
    height: legende.hauteurDuTrait,
    borderRadius: legende.trait / 2,
    backgroundColor: ENCRE,
  },
  mesures: {
    flexGrow: 1,
    marginTop: rythme.hautDesLignes,
    borderTopWidth: MESURES.filet,
    borderTopColor: COULEURS.bordure,
  },
});
