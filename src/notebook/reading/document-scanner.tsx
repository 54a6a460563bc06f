import { useRef, useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Icone } from '../../design/icons/Icone';
import { A_VENIR, FonctionAVenir } from '../../design/pieces/markers';
import { COULEURS } from '../../design/tokens/colours';
import { ROLES } from '../../design/tokens/roles';
import { TYPO } from '../../design/tokens/type';
import { estLa, scanner } from '../../phone/pictures/document-scanner';
import { jeterLaPhotoDuCache } from '../../store/files/photos-and-sounds';

export const LIBELLE_DU_CADRAGE = 'Cadrer la couverture toute seule';
export const RAPPEL_DU_CADRAGE = 'Le téléphone trouve ses bords et la redresse.';

/** Why a facility stays in sight and can't be used. */
export const PAS_SUR_CE_TELEPHONE = 'Pas sur ce téléphone';

export function leScannerEstLa(): boolean {
  return estLa();
}

/** The picture of a cover, cut out and straightened; null when the reader gave up. */
export async function cadrerUneCouverture(): Promise<string | null> {
  if (!estLa()) return null;
  const [couverture = null, ...autres] = await scanner();
  for (const page of autres) jeterLaPhotoDuCache(page);
  return couverture;
}

/** Frames the cover of a form with the phone's own scanner. */
export function LigneDuCadrage({ onCadree }: { onCadree: (adresse: string) => void }) {
  const enCours = useRef(false);
  const [occupee, setOccupee] = useState(false);
  if (!leScannerEstLa()) {
    return <FonctionAVenir libelle={LIBELLE_DU_CADRAGE} picto="appareilPhoto" raison={PAS_SUR_CE_TELEPHONE} />;
  }

  const cadrer = async () => {
    // Two quick presses come before the row is drawn busy.
    if (enCours.current) return;
    enCours.current = true;
    setOccupee(true);
    const couverture = await cadrerUneCouverture();
    enCours.current = false;
    setOccupee(false);
    if (couverture) onCadree(couverture);
  };
  return (
    <Pressable
      role="button"
      aria-label={`${LIBELLE_DU_CADRAGE}. ${RAPPEL_DU_CADRAGE}`}
      aria-busy={occupee}
      disabled={occupee}
      onPress={cadrer}
      style={[styles.ligne, occupee && styles.occupee]}
    >
      <Icone role="appareilPhoto" taille={A_VENIR.picto} cadre={A_VENIR.picto} />
      <View style={styles.textes}>
        <Text style={styles.libelle}>{LIBELLE_DU_CADRAGE}</Text>
        <Text style={styles.rappel}>{RAPPEL_DU_CADRAGE}</Text>
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  ligne: { flexDirection: 'row', alignItems: 'center', gap: A_VENIR.ecart, minHeight: A_VENIR.hauteur },
  occupee: { opacity: A_VENIR.opacite },
  textes: { flexShrink: 1 },
  libelle: { ...TYPO.lienDeLaPhoto, color: ROLES.lien },
  rappel: { ...TYPO.detailLivre, color: COULEURS.texteSecondaire },
});
