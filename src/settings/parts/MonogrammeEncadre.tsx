import { StyleSheet, View } from 'react-native';
import { LeG } from '../../design/brand/marks';
import { TRACE_G } from '../../design/brand/paths';
import { REGLAGES } from '../../design/layout/settings';
import { COULEURS } from '../../design/tokens/colours';
import { ROLES } from '../../design/tokens/roles';
import { MESURES } from '../../design/tokens/spacing';

const { rayon, cadre } = REGLAGES.pageAPropos;

/** Silent: the app's name is always written beside it. */
export function MonogrammeEncadre({ cote, corps }: { cote: number; corps: number }) {
  const largeur = TRACE_G.largeur * (corps / TRACE_G.hauteur);
  return (
    <View aria-hidden style={[styles.cadre, { width: cote, height: cote, borderRadius: (cote * rayon) / cadre }]}>
      <LeG largeur={largeur} hauteur={corps} couleur={ROLES.marque} />
    </View>
  );
}

const styles = StyleSheet.create({
  cadre: {
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: MESURES.filet,
    borderColor: COULEURS.bordure,
    backgroundColor: COULEURS.fondPage,
  },
});
