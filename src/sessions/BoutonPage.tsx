import { StyleSheet } from 'react-native';
import { ICONES, type RoleDIcone } from '../design/icons/glyphs';
import { Icone } from '../design/icons/Icone';
import { DEMARRER, TERMINER } from '../design/layout/sessions';
import { Pressable } from '../design/pieces/Pressable';
import { COULEURS } from '../design/tokens/colours';
import { ROLES } from '../design/tokens/roles';
import { MESURES } from '../design/tokens/spacing';

interface Proprietes {
  role: RoleDIcone;
  /** Spoken. */
  libelle: string;
  onPress: () => void;
  eteint?: boolean;
}

/** One step more or less, on either side of a number. */
export function BoutonPage({ role, libelle, onPress, eteint = false }: Proprietes) {
  return (
    <Pressable
      role="button"
      aria-label={libelle}
      disabled={eteint}
      onPress={onPress}
      style={({ pressed }) => [styles.bouton, pressed && styles.appuye, eteint && styles.eteint]}
    >
      <Icone role={role} couleur={ROLES.boutonContour} trait={ICONES.trait.geste} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  bouton: {
    alignItems: 'center',
    justifyContent: 'center',
    width: TERMINER.boutonPage,
    height: TERMINER.boutonPage,
    borderWidth: MESURES.filet,
    borderColor: ROLES.boutonContour,
    borderRadius: MESURES.rayonBoutonEtMenu,
  },
  appuye: { backgroundColor: COULEURS.fondAppui },
  eteint: { opacity: DEMARRER.reglage.eteint },
});
