import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { FAMILLE_IA } from '../design/layout/suggestions';
import { Text } from '../design/pieces/Text';
import { COULEURS } from '../design/tokens/colours';
import { MESURES } from '../design/tokens/spacing';
import {
  type EtatDeTonUnivers,
  MOTS_DE_TON_UNIVERS,
  type PuceDeLUnivers,
  parleDeLaPuce,
  pucesDeLUnivers,
} from './rules/universe';
import { PhraseDeLIA } from './SigneIA';

const { puce: PUCE, encart, typo } = FAMILLE_IA;

/** The traits that the AI sees in the reader's library. */
export function PucesDeLUnivers({ puces, style }: { puces: readonly PuceDeLUnivers[]; style?: StyleProp<ViewStyle> }) {
  if (puces.length === 0) return null;
  return (
    <View role="list" style={[styles.puces, style]}>
      {puces.map((puce) => (
        <View
          key={puce.trait}
          accessible
          role="listitem"
          aria-label={parleDeLaPuce(puce)}
          style={[styles.puce, FONDS[puce.etat]]}
        >
          <Text style={[typo.puce, ENCRES[puce.etat]]}>{puce.trait}</Text>
        </View>
      ))}
    </View>
  );
}

interface ProprietesDeLEncart {
  etat: EtatDeTonUnivers;
  univers: readonly string[];
  style?: StyleProp<ViewStyle>;
}

/** The same in the settings, with where they come from. */
export function EncartDeTonUnivers({ etat, univers, style }: ProprietesDeLEncart) {
  if (etat === 'rien') return null;
  if (etat === 'pasEncore') {
    return (
      <View style={style}>
        <Text style={styles.pasEncore}>{MOTS_DE_TON_UNIVERS.pasEncore}</Text>
      </View>
    );
  }
  const { avecLivres, sansLivre, pied, piedSansLivre } = MOTS_DE_TON_UNIVERS;
  return (
    <View style={[styles.encart, style]}>
      <PhraseDeLIA texte={etat === 'univers' ? avecLivres : sansLivre} style={styles.phrase} />
      <PucesDeLUnivers puces={pucesDeLUnivers(univers)} />
      <Text style={styles.pied}>{etat === 'univers' ? pied : piedSansLivre}</Text>
    </View>
  );
}

const FONDS = StyleSheet.create({
  repos: { backgroundColor: COULEURS.fondCarte, borderColor: COULEURS.filetNote },
  pleine: { backgroundColor: COULEURS.textePrincipal, borderColor: COULEURS.textePrincipal },
  vide: { borderStyle: 'dashed', borderColor: COULEURS.tireteDeLIA },
});

const ENCRES = StyleSheet.create({
  repos: { color: COULEURS.texteCourant },
  pleine: { color: COULEURS.fondPage },
  vide: { color: COULEURS.texteSecondaire },
});

const styles = StyleSheet.create({
  puces: { flexDirection: 'row', flexWrap: 'wrap', gap: PUCE.ecart },
  puce: {
    justifyContent: 'center',
    maxWidth: '100%',
    minHeight: PUCE.hauteur,
    paddingHorizontal: PUCE.cotes,
    borderWidth: MESURES.filet,
    borderRadius: PUCE.rayon,
  },
  encart: {
    gap: encart.ecart,
    padding: encart.padding,
    borderWidth: MESURES.filet,
    borderColor: COULEURS.filetNote,
    borderRadius: encart.rayon,
    backgroundColor: COULEURS.fondNote,
  },
  phrase: { ...typo.raison, color: COULEURS.texteCourant },
  pied: { ...typo.pied, color: COULEURS.texteSecondaire },
  pasEncore: { ...typo.pasEncore, color: COULEURS.texteSecondaire },
});
