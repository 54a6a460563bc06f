import { type ReactNode, useRef, useState } from 'react';
import { type ScrollView, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { useLignesAuPlus } from '../design/controls/large-print';
import { Icone } from '../design/icons/Icone';
import { DEMARRER } from '../design/layout/sessions';
import { LongueListe, type MemoireDeListe } from '../design/pages/LongueListe';
import { Couverture, type LivreACouvrir } from '../design/pieces/cover';
import { Pressable } from '../design/pieces/Pressable';
import { Text } from '../design/pieces/Text';
import { COULEURS } from '../design/tokens/colours';
import { TYPO } from '../design/tokens/type';
import type { LivreEnBase } from '../store/rules/records';

/** Beside a title, which already says the book to a screen reader. */
export function Vignette({ livre, largeur }: { livre: LivreACouvrir; largeur: number }) {
  return (
    <View aria-hidden>
      <Couverture livre={livre} largeur={largeur} avecTitre={false} initiale />
    </View>
  );
}

interface ProprietesDeLaTete {
  titre: string;
  /** Spoken. */
  retour: string;
  onRetour: () => void;
}

/** Of a second view inside a sheet. */
export function TeteAvecRetour({ titre, retour, onRetour }: ProprietesDeLaTete) {
  return (
    <View style={styles.tete}>
      <Pressable role="button" aria-label={retour} onPress={onRetour} style={styles.retour}>
        <Icone role="retour" />
      </Pressable>
      <Text role="heading" aria-level={2} numberOfLines={useLignesAuPlus(1)} style={styles.titre}>
        {titre}
      </Text>
    </View>
  );
}

interface ProprietesDeLaListe {
  livres: readonly LivreEnBase[];
  ligne: (livre: LivreEnBase, place: number) => ReactNode;
  hauteur: number;
  /** Another search begins at the top. */
  recherche?: string;
  style: StyleProp<ViewStyle>;
}

/** Books that scroll inside a sheet. */
export function ListeDeLaFeuille({ livres, ligne, hauteur, recherche, style }: ProprietesDeLaListe) {
  const liste = useRef<ScrollView>(null);
  const [memoire] = useState<MemoireDeListe>({ defilement: 0, hauteurs: [] });
  return (
    <LongueListe
      ref={liste}
      combien={livres.length}
      rangee={(place) => ligne(livres[place]!, place)}
      hauteur={hauteur}
      sujet={recherche}
      memoire={memoire}
      nestedScrollEnabled
      keyboardShouldPersistTaps="handled"
      showsVerticalScrollIndicator={false}
      style={style}
    />
  );
}

const styles = StyleSheet.create({
  tete: { flexDirection: 'row', alignItems: 'center' },
  retour: {
    alignItems: 'center',
    justifyContent: 'center',
    width: DEMARRER.zoneRetour,
    height: DEMARRER.zoneRetour,
    marginLeft: DEMARRER.retraitRetour,
  },
  titre: { ...TYPO.titreFeuille, flex: 1, color: COULEURS.textePrincipal },
});
