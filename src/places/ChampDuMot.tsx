import { type RefObject, useState } from 'react';
import { StyleSheet } from 'react-native';
import { CHAMP_DU_LIEU } from '../design/layout/book-page';
import { ChampDeTexte, type ChampDuTelephone } from '../design/pieces/ChampDeTexte';
import { COULEURS } from '../design/tokens/colours';
import { TYPO } from '../design/tokens/type';

interface Proprietes {
  valeur: string;
  onChange: (mot: string) => void;
  champRef?: RefObject<ChampDuTelephone | null>;
  onFocus?: () => void;
}

/** Why a book is wished for, in the reader's words. */
export function ChampDuMot({ valeur, onChange, champRef, onFocus }: Proprietes) {
  const [enSaisie, setEnSaisie] = useState(false);
  return (
    <ChampDeTexte
      nom="Mon mot"
      ref={champRef}
      multiline
      value={valeur}
      onChangeText={onChange}
      onFocus={() => {
        setEnSaisie(true);
        onFocus?.();
      }}
      onBlur={() => setEnSaisie(false)}
      placeholder="Pourquoi tu en as envie…"
      style={[styles.champ, enSaisie && styles.enSaisie]}
    />
  );
}

const styles = StyleSheet.create({
  champ: {
    ...TYPO.saisieDuMot,
    minHeight: CHAMP_DU_LIEU.zone,
    paddingTop: CHAMP_DU_LIEU.mot.padHaut,
    paddingBottom: CHAMP_DU_LIEU.mot.padBas,
    borderBottomWidth: CHAMP_DU_LIEU.trait,
    borderBottomColor: COULEURS.bordure,
    color: COULEURS.textePrincipal,
    textAlignVertical: 'top',
    // The line under the field says it in a browser too.
    outlineStyle: 'solid',
    outlineWidth: 0,
  },
  enSaisie: { borderBottomWidth: CHAMP_DU_LIEU.traitEnSaisie, borderBottomColor: COULEURS.textePrincipal },
});
