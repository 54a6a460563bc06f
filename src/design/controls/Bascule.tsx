import { Switch } from 'react-native';
import { COULEURS } from '../tokens/colours';
import { selonLeMode } from '../tokens/mode';

interface Proprietes {
  /** Its name for a screen reader. */
  parle: string;
  valeur: boolean;
  eteint?: boolean;
  onChange: (valeur: boolean) => void;
}

/** The knob is wider than its track: at night, in the colour of a card, it would vanish into the page. */
const POUCE = selonLeMode(COULEURS.fondCarte, COULEURS.texteCourant);

/** A browser has another colour of its own for a switch that is on. */
const POUCE_ALLUME = { activeThumbColor: POUCE };

/** The phone's switch, in the app's colours. */
export function Bascule({ parle, valeur, eteint = false, onChange }: Proprietes) {
  return (
    <Switch
      {...POUCE_ALLUME}
      // A phone's switch doesn't know `aria-label`.
      accessibilityLabel={parle}
      value={valeur}
      disabled={eteint}
      onValueChange={onChange}
      thumbColor={POUCE}
      trackColor={{ false: COULEURS.filetChamp, true: COULEURS.textePrincipal }}
    />
  );
}
