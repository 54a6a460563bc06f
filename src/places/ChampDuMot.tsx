import { type Ref, useState } from 'react';
import { StyleSheet, TextInput, View } from 'react-native';
import { EtiquetteSansEncre, useNomDuChamp } from '../design/controls/field-names';
import { CLAVIER_ET_INVITE } from '../design/controls/fields';
import { CHAMP_DU_LIEU } from '../design/layout/book-page';
import { COULEURS } from '../design/tokens/colours';
import { TYPO } from '../design/tokens/type';

const NOM = 'Mon mot';

interface Proprietes {
  valeur: string;
  onChange: (mot: string) => void;
  champRef?: Ref<TextInput>;
  onFocus?: () => void;
}

/** Why a book is wished for, in the reader's words. */
export function ChampDuMot({ valeur, onChange, champRef, onFocus }: Proprietes) {
  const [enSaisie, setEnSaisie] = useState(false);
  const nom = useNomDuChamp(NOM);
  return (
    <View>
      <EtiquetteSansEncre {...nom}>{NOM}</EtiquetteSansEncre>
      <TextInput
        {...CLAVIER_ET_INVITE}
        ref={champRef}
        multiline
        value={valeur}
        onChangeText={onChange}
        onFocus={() => {
          setEnSaisie(true);
          onFocus?.();
        }}
        onBlur={() => setEnSaisie(false)}
        {...nom.saisie}
        placeholder="Pourquoi tu en as envie…"
        style={[styles.champ, enSaisie && styles.enSaisie]}
      />
    </View>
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
