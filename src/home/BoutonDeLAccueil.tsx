import { StyleSheet } from 'react-native';
import { useTexteAgrandi } from '../design/controls/large-print';
import type { RoleDIcone } from '../design/icons/glyphs';
import { Icone } from '../design/icons/Icone';
import { ACCUEIL } from '../design/layout/home';
import { Pressable } from '../design/pieces/Pressable';
import { TitreQuiTient } from '../design/pieces/TitreQuiTient';
import { useActionsDuTitre } from '../design/pieces/text-pieces';
import { COULEURS } from '../design/tokens/colours';
import { ROLES } from '../design/tokens/roles';
import { ESPACES, MESURES } from '../design/tokens/spacing';
import { TYPO } from '../design/tokens/type';

const { boutons } = ACCUEIL;

interface Proprietes {
  picto: RoleDIcone;
  nom: string;
  onPress: () => void;
  onLongPress: () => void;
}

/** A section that is only a door to another page. */
export function BoutonDeLAccueil({ picto, nom, ...appuis }: Proprietes) {
  const agrandi = useTexteAgrandi();
  return (
    <Pressable
      {...appuis}
      {...useActionsDuTitre()}
      role="button"
      aria-label={nom}
      style={({ pressed }) => [styles.bouton, agrandi && styles.enColonne, pressed && styles.appuye]}
    >
      <Icone
        role={picto}
        couleur={ROLES.marque}
        taille={boutons.icone}
        cadre={boutons.icone}
        trait={boutons.traitIcone}
      />
      <TitreQuiTient numberOfLines={1} style={[styles.nom, agrandi ? styles.dessous : styles.aCote]}>
        {nom}
      </TitreQuiTient>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  bouton: {
    flexGrow: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: boutons.ecartIcone,
    minHeight: boutons.hauteur,
    paddingHorizontal: boutons.marge,
    borderRadius: MESURES.rayonCarte,
    backgroundColor: boutons.fond,
  },
  enColonne: {
    flexDirection: 'column',
    gap: ESPACES.tresPetit,
    paddingVertical: ESPACES.petit,
    paddingHorizontal: ESPACES.tresPetit,
  },
  appuye: { backgroundColor: boutons.appui },
  nom: { ...TYPO.nomDuBoutonDeLAccueil, color: COULEURS.textePrincipal },
  aCote: { flex: 1 },
  dessous: { alignSelf: 'stretch', textAlign: 'center' },
});
