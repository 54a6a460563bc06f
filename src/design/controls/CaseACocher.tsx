import { StyleSheet, View } from 'react-native';
import { Icone } from '../icons/Icone';
import { CASE_A_COCHER } from '../layout/library';
import { Pressable } from '../pieces/Pressable';
import { Text } from '../pieces/Text';
import { COULEURS } from '../tokens/colours';
import { MESURES } from '../tokens/spacing';
import { TYPO } from '../tokens/type';

interface Proprietes {
  libelle: string;
  /** Under the label: what the choice is about. */
  precision?: string;
  coche: boolean;
  onChange: (coche: boolean) => void;
}

export function CaseACocher({ libelle, precision = '', coche, onChange }: Proprietes) {
  return (
    <Pressable
      role="checkbox"
      aria-checked={coche}
      aria-label={precision ? `${libelle}. ${precision}` : libelle}
      onPress={() => onChange(!coche)}
      style={styles.ligne}
    >
      <BoiteACocher coche={coche} />
      <View style={styles.textes}>
        <Text style={styles.libelle}>{libelle}</Text>
        {precision !== '' && <Text style={styles.precision}>{precision}</Text>}
      </View>
    </Pressable>
  );
}

export function BoiteACocher({ coche }: { coche: boolean }) {
  return (
    <View style={[styles.boite, coche && styles.cochee]}>
      {coche && (
        <Icone role="coche" couleur={COULEURS.texteInverse} taille={CASE_A_COCHER.coche} cadre={CASE_A_COCHER.coche} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  ligne: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: CASE_A_COCHER.ecart,
    minHeight: CASE_A_COCHER.hauteurLigne,
    marginVertical: CASE_A_COCHER.margeVerticale,
  },
  boite: {
    alignItems: 'center',
    justifyContent: 'center',
    width: CASE_A_COCHER.cote,
    height: CASE_A_COCHER.cote,
    borderWidth: MESURES.filet,
    borderColor: COULEURS.filetPuce,
    borderRadius: CASE_A_COCHER.rayon,
  },
  cochee: { borderColor: COULEURS.textePrincipal, backgroundColor: COULEURS.textePrincipal },
  textes: { flex: 1, gap: CASE_A_COCHER.ecartTextes },
  libelle: { ...TYPO.texteMenu, color: COULEURS.textePrincipal },
  precision: { ...TYPO.texteAide, color: COULEURS.texteSecondaire },
});
