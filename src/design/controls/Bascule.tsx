import type { ReactNode } from 'react';
import { type AccessibilityProps, type StyleProp, Switch, View, type ViewStyle } from 'react-native';
import { SYSTEME } from '../../phone/device/system';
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

const DANS_UN_NAVIGATEUR = SYSTEME.nom === 'web';

/** The phone's switch, in the app's colours. */
function Bascule({ parle, valeur, eteint = false, onChange }: Proprietes) {
  return (
    <Switch
      {...POUCE_ALLUME}
      // A phone's switch doesn't know `aria-label`.
      accessibilityLabel={parle}
      importantForAccessibility={DANS_UN_NAVIGATEUR ? undefined : 'no'}
      value={valeur}
      disabled={eteint}
      onValueChange={onChange}
      thumbColor={POUCE}
      trackColor={{ false: COULEURS.filetChamp, true: COULEURS.textePrincipal }}
    />
  );
}

/** On a phone the row is the switch, wherever a finger explores it. A browser's switch has to be its own element. */
function pourLeLecteur({ parle, valeur, eteint, onChange }: Proprietes): AccessibilityProps {
  if (DANS_UN_NAVIGATEUR) return {};
  return {
    accessible: true,
    role: 'switch',
    'aria-label': parle,
    'aria-checked': valeur,
    'aria-disabled': eteint,
    accessibilityActions: eteint ? [] : [{ name: 'activate' }],
    onAccessibilityAction: () => onChange(!valeur),
  };
}

interface ProprietesDeLaRangee extends Proprietes {
  style: StyleProp<ViewStyle>;
  styleDesTextes: StyleProp<ViewStyle>;
  styleDeLaBascule?: StyleProp<ViewStyle>;
  /** The texts, which `parle` repeats. */
  children: ReactNode;
}

/** Texts, then the switch that they are about: read once, as one thing. */
export function RangeeABascule({
  style,
  styleDesTextes,
  styleDeLaBascule,
  children,
  ...bascule
}: ProprietesDeLaRangee) {
  return (
    <View {...pourLeLecteur(bascule)} style={style}>
      <View aria-hidden aria-disabled={bascule.eteint} style={styleDesTextes}>
        {children}
      </View>
      <View style={styleDeLaBascule}>
        <Bascule {...bascule} />
      </View>
    </View>
  );
}
