import { useId } from 'react';
import { StyleSheet } from 'react-native';
import { SYSTEME } from '../../phone/device/system';
import { Text } from '../pieces/Text';

export interface NomDuChamp {
  saisie: { 'aria-label'?: string; 'aria-labelledby'?: string };
  etiquette?: { id: string; 'aria-label'?: string };
}

/**
 * Names a text field to a screen reader. Android reads what a field holds in place of its spoken name, and only adds that
 * of a label which the field is tied to; with a spoken name as well, it would say an empty field twice. There `etiquette`
 * belongs on the label, which must not be hidden.
 */
export function useNomDuChamp(libelle: string, parle = libelle): NomDuChamp {
  const id = useId();
  if (SYSTEME.nom !== 'android') return { saisie: { 'aria-label': parle } };
  return {
    saisie: { 'aria-labelledby': id },
    etiquette: { id, 'aria-label': parle === libelle ? undefined : parle },
  };
}

/** For a field that shows no label, where a phone only names those that have one. */
export function EtiquetteSansEncre({ etiquette, children }: Pick<NomDuChamp, 'etiquette'> & { children: string }) {
  return (
    etiquette && (
      <Text {...etiquette} style={styles.sansEncre}>
        {children}
      </Text>
    )
  );
}

const styles = StyleSheet.create({ sansEncre: { position: 'absolute', opacity: 0 } });
