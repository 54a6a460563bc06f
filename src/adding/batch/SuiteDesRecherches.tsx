import { StyleSheet, View } from 'react-native';
import { LienSouligne } from '../../design/controls/LienSouligne';
import { Text } from '../../design/pieces/Text';
import { COULEURS } from '../../design/tokens/colours';
import { TYPO } from '../../design/tokens/type';
import { EcranEveille } from '../../phone/device/keep-awake';
import { EN_ATTENTE, type Lignes } from '../rules/batch-line';
import { NE_PLUS_ATTENDRE, reessayerLesMuettes, SANS_RESEAU } from '../rules/batch-wording';
import { estMuette, toutRemettreEnAttente } from './barcode-lines';
import { RangeeDeLiens } from './line-cards';
import type { ChangerLesLignes } from './useBilan';
import { peutSePasserDeReponse, sansAttendre } from './without-waiting';

interface Proprietes {
  lignes: Lignes;
  changer: ChangerLesLignes;
  /** Some lines wait for the phone to have a network again. */
  sansReseau: boolean;
  uneListe: boolean;
}

/** Under the counts: what becomes of the lines that have no answer yet. */
export function SuiteDesRecherches({ lignes, changer, sansReseau, uneListe }: Proprietes) {
  const attend = lignes.some(({ etat }) => etat === EN_ATTENTE);
  const muettes = lignes.filter(estMuette).length;
  // A single one has its own link.
  const aRedemander = muettes > 1;
  const aRanger = lignes.some(peutSePasserDeReponse);
  return (
    <>
      {uneListe && attend && !sansReseau && <EcranEveille />}
      {(sansReseau || aRanger || aRedemander) && (
        <View style={styles.suite}>
          {sansReseau && <Text style={styles.phrase}>{SANS_RESEAU}</Text>}
          {(aRanger || aRedemander) && (
            <RangeeDeLiens>
              {aRanger && (
                <LienSouligne libelle={NE_PLUS_ATTENDRE} onPress={async () => changer(await sansAttendre(lignes))} />
              )}
              {aRedemander && (
                <LienSouligne libelle={reessayerLesMuettes(muettes)} onPress={() => changer(toutRemettreEnAttente)} />
              )}
            </RangeeDeLiens>
          )}
        </View>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  suite: { width: '100%' },
  phrase: { ...TYPO.detailDuBilan, color: COULEURS.textePrincipal },
});
