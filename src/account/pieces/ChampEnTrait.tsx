import { type ComponentProps, useState } from 'react';
import { StyleSheet } from 'react-native';
import { SANS_CONTOUR } from '../../design/controls/fields';
import { EX_LIBRIS } from '../../design/layout/first-launch';
import { ChampDeTexte } from '../../design/pieces/ChampDeTexte';
import { COULEURS } from '../../design/tokens/colours';
import { MESURES } from '../../design/tokens/spacing';

/** A field that is only a line to write on. */
export function ChampEnTrait({
  style,
  onBlur,
  ...saisie
}: ComponentProps<typeof ChampDeTexte> & { 'aria-invalid'?: boolean; 'aria-describedby'?: string }) {
  const [vise, setVise] = useState(false);
  return (
    <ChampDeTexte
      returnKeyType="done"
      {...saisie}
      onFocus={() => setVise(true)}
      onBlur={(depart) => {
        setVise(false);
        onBlur?.(depart);
      }}
      style={[styles.champ, style, vise && styles.vise, saisie['aria-invalid'] && styles.enFaute]}
    />
  );
}

const styles = StyleSheet.create({
  champ: {
    minHeight: EX_LIBRIS.hauteurChamp,
    paddingHorizontal: 0,
    color: COULEURS.textePrincipal,
    borderBottomWidth: MESURES.filet,
    borderBottomColor: COULEURS.filetChamp,
    ...SANS_CONTOUR,
  },
  vise: { borderBottomColor: COULEURS.textePrincipal },
  enFaute: { borderBottomColor: COULEURS.erreurSaisie },
});
