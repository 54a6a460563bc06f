import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Icone } from '../design/icons/Icone';
import { FAMILLE_IA } from '../design/layout/suggestions';
import { Pressable } from '../design/pieces/Pressable';
import { Text } from '../design/pieces/Text';
import { COULEURS } from '../design/tokens/colours';
import { MESURES } from '../design/tokens/spacing';
import type { MorceauDesIntrouvables, NomAChercher } from './rules/verified-books';

const { introuvables, typo } = FAMILLE_IA;

const LIEN = { role: 'link', accessibilityHint: 'Le chercher' } as const;

interface Proprietes {
  morceaux?: readonly MorceauDesIntrouvables[];
  /** Takes the sentence's place from two names on. */
  liste?: { phrase: string; noms: readonly NomAChercher[] } | null;
  onChercher?: (texte: string) => void;
  style?: StyleProp<ViewStyle>;
}

/** What the AI named and nobody confirmed. It never shows as a book: the reader may look for it themselves. */
export function IntrouvablesDeLIA({ morceaux = [], liste = null, onChercher, style }: Proprietes) {
  const lien = ({ chercher }: NomAChercher) => onChercher && { ...LIEN, onPress: () => onChercher(chercher) };
  if (liste && liste.noms.length >= 2) {
    const Ligne = onChercher ? Pressable : View;
    return (
      <View style={[styles.bloc, style]}>
        <Text style={styles.texte}>{liste.phrase}</Text>
        {liste.noms.map((nom) => (
          <Ligne key={nom.nom} {...lien(nom)} style={styles.ligne}>
            <Icone
              role="recherche"
              taille={introuvables.loupe}
              cadre={introuvables.loupe}
              couleur={COULEURS.texteSecondaire}
            />
            <Text style={[styles.texte, styles.nom]}>{nom.nom}</Text>
          </Ligne>
        ))}
      </View>
    );
  }
  if (morceaux.length === 0) return null;
  return (
    <View style={[styles.bloc, style]}>
      <Text style={styles.texte}>
        {morceaux.map((morceau) =>
          'texte' in morceau ? (
            morceau.texte
          ) : (
            <Text key={morceau.nom} {...lien(morceau)} style={onChercher && styles.nom}>
              {morceau.nom}
            </Text>
          ),
        )}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  bloc: { paddingTop: introuvables.sousLeFilet, borderTopWidth: MESURES.filet, borderTopColor: COULEURS.bordure },
  texte: { ...typo.introuvables, color: COULEURS.texteSecondaire },
  ligne: { flexDirection: 'row', alignItems: 'center', gap: introuvables.ecart, minHeight: introuvables.ligne },
  nom: {
    flexShrink: 1,
    textDecorationLine: 'underline',
    textDecorationStyle: 'dotted',
    textDecorationColor: COULEURS.tireteDeLIA,
  },
});
