import { createContext, type RefObject, useContext, useEffect, useRef, useState } from 'react';
// biome-ignore lint/style/noRestrictedImports: every other file takes it from here.
import { TextInput as ChampDuTelephone, type TextInputProps } from 'react-native';
import { SYSTEME } from '../../phone/device/system';
import { EtiquetteSansEncre, type NomDuChamp, useNomDuChamp } from '../controls/field-names';
import { COULEURS } from '../tokens/colours';
import { CLAVIER } from '../tokens/mode';

/** What a ref to a field holds. */
export type { ChampDuTelephone };

/** Whether a field can have the keyboard: Android opens none while the window around is still opening. */
export const FenetrePrete = createContext(true);

/**
 * For a field that has the keyboard as soon as it is drawn. In a window that is still opening it asks for it later, and
 * has no `autoFocus`: it would have the focus already, and asking again would do nothing.
 */
function useClavierDEmblee(voulu: boolean, saisie?: RefObject<ChampDuTelephone | null>) {
  const prete = useContext(FenetrePrete);
  const [enAvance] = useState(voulu && !prete);
  const sienne = useRef<ChampDuTelephone>(null);
  const ref = saisie ?? sienne;
  useEffect(() => {
    if (enAvance && prete) ref.current?.focus();
  }, [enAvance, prete, ref]);
  return { ref, autoFocus: voulu && !enAvance };
}

interface Proprietes extends Omit<TextInputProps, 'aria-label' | 'aria-labelledby' | 'accessibilityLabel'> {
  /** What a screen reader calls it: these words, or the label that shows them. */
  nom: string | NomDuChamp;
  ref?: RefObject<ChampDuTelephone | null>;
}

/** React Native's, with a name that is spoken whatever the field holds. */
export function ChampDeTexte({ nom, autoFocus = false, ref, ...champ }: Proprietes) {
  const sansEtiquette = typeof nom === 'string';
  const sien = useNomDuChamp(sansEtiquette ? nom : '');
  const { saisie, etiquette } = sansEtiquette ? sien : nom;
  // Tied to a label, an empty field also says its invitation, which may begin with the very name.
  const diraitDeuxFois = sansEtiquette && !champ.value && champ.placeholder?.startsWith(nom);
  // A browser would put the cursor in front of a text that comes back to be continued.
  const [curseur] = useState(autoFocus && SYSTEME.nom === 'web' ? { start: champ.value?.length ?? 0 } : undefined);
  return (
    <>
      {sansEtiquette && !diraitDeuxFois && <EtiquetteSansEncre etiquette={etiquette}>{nom}</EtiquetteSansEncre>}
      <ChampDuTelephone
        keyboardAppearance={CLAVIER}
        placeholderTextColor={COULEURS.texteFantome}
        selection={curseur}
        {...champ}
        aria-label={diraitDeuxFois ? nom : undefined}
        {...saisie}
        {...useClavierDEmblee(autoFocus, ref)}
      />
    </>
  );
}
