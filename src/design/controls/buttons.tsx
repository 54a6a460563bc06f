import { type StyleProp, StyleSheet, type TextStyle, type ViewStyle } from 'react-native';
import type { RoleDIcone } from '../icons/glyphs';
import { Icone } from '../icons/Icone';
import { Pressable } from '../pieces/Pressable';
import { Text } from '../pieces/Text';
import { BOUTONS } from '../tokens/controls';
import { ROLES } from '../tokens/roles';
import { ESPACES } from '../tokens/spacing';
import { TYPO } from '../tokens/type';
import { useGrossissement, useLignesAuPlus } from './large-print';

/** The one chosen among several buttons: a phone calls it selected, a browser knows only pressed ones. */
export function ditChoisi(choisi: boolean | undefined) {
  return { accessibilityState: { selected: choisi }, 'aria-pressed': choisi };
}

interface Habit {
  fond: ViewStyle;
  appui?: ViewStyle;
  eteint: ViewStyle;
  texte: TextStyle;
  texteEteint: TextStyle;
  encre: string;
  encreEteinte: string;
}

export interface ProprietesDeBouton {
  libelle: string;
  onPress: () => void;
  eteint?: boolean;
  /** Shown in place of the label while the button works; it then ignores presses. */
  enCours?: string | null;
  picto?: RoleDIcone;
  taillePicto?: number;
  lignes?: number;
  /** More room to touch above and below. */
  debord?: number;
  /** The face and size of the label, where the button is smaller than usual. */
  typo?: TextStyle;
  style?: StyleProp<ViewStyle>;
  accessibilityHint?: string;
}

const PICTO = TYPO.libelleBoutonPrincipal.fontSize;

function Bouton({
  habit,
  libelle,
  onPress,
  eteint = false,
  enCours,
  picto,
  taillePicto,
  lignes = 2,
  debord = 0,
  typo,
  style,
  accessibilityHint,
}: ProprietesDeBouton & { habit: Habit }) {
  const texte = enCours || libelle;
  const lignesAuPlus = useLignesAuPlus(lignes);
  const inerte = eteint || Boolean(enCours);
  // In larger print "Déconnexion…" needs the place of its icon, or would break.
  const sansPicto = useGrossissement() > 1 && Boolean(enCours);
  return (
    <Pressable
      role="button"
      aria-label={texte}
      aria-busy={Boolean(enCours)}
      accessibilityHint={accessibilityHint}
      disabled={eteint}
      onPress={inerte ? undefined : onPress}
      hitSlop={{ top: debord, bottom: debord }}
      style={({ pressed }) => [
        styles.bouton,
        habit.fond,
        pressed && !inerte && habit.appui,
        eteint && habit.eteint,
        lignesAuPlus !== 1 && styles.surPlusieursLignes,
        style,
      ]}
    >
      {picto && !sansPicto && (
        <Icone
          role={picto}
          couleur={eteint ? habit.encreEteinte : habit.encre}
          taille={taillePicto ?? PICTO}
          cadre={taillePicto ?? PICTO + ESPACES.tresPetit}
        />
      )}
      <Text numberOfLines={lignesAuPlus} style={[styles.texte, habit.texte, typo, eteint && habit.texteEteint]}>
        {texte}
      </Text>
    </Pressable>
  );
}

function habitPlein(fond: string, appui?: ViewStyle): Habit {
  const { hauteur, defaut, indisponible } = BOUTONS.primaire;
  return {
    fond: { minHeight: hauteur, backgroundColor: fond },
    appui,
    eteint: { backgroundColor: indisponible.fond },
    texte: { ...TYPO.libelleBoutonPrincipal, color: defaut.texte },
    texteEteint: { color: indisponible.texte },
    encre: defaut.texte,
    encreEteinte: indisponible.texte,
  };
}

function habitAuTrait(encre: string): Habit {
  const { hauteur, filet, presse, indisponible } = BOUTONS.secondaire;
  return {
    fond: { minHeight: hauteur, borderWidth: filet, borderColor: encre },
    appui: { backgroundColor: presse.fond },
    eteint: { borderColor: indisponible.contour },
    texte: { ...TYPO.libelleBouton, color: encre },
    texteEteint: { color: indisponible.texte },
    encre,
    encreEteinte: indisponible.texte,
  };
}

const PLEIN = habitPlein(BOUTONS.primaire.defaut.fond, { backgroundColor: BOUTONS.primaire.presse.fond });
const SUPPRIMER = habitPlein(ROLES.destruction);
const CONTOUR = habitAuTrait(BOUTONS.secondaire.defaut.contour);
const BRIQUE = habitAuTrait(ROLES.destruction);

/** The main action. */
export function BoutonPlein(props: ProprietesDeBouton) {
  return <Bouton habit={PLEIN} {...props} />;
}

/** A second action, and "Annuler". */
export function BoutonContour({ moyen = false, style, ...props }: ProprietesDeBouton & { moyen?: boolean }) {
  return <Bouton habit={CONTOUR} {...props} style={[moyen && styles.moyen, style]} />;
}

/** Giving something up. */
export function BoutonBrique(props: ProprietesDeBouton) {
  return <Bouton habit={BRIQUE} {...props} />;
}

export function BoutonSupprimer({
  libelle = 'Supprimer',
  picto = 'supprimer',
  ...props
}: Omit<ProprietesDeBouton, 'libelle'> & { libelle?: string }) {
  return <Bouton habit={SUPPRIMER} libelle={libelle} picto={picto} {...props} />;
}

const styles = StyleSheet.create({
  bouton: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: ESPACES.petit,
    paddingHorizontal: ESPACES.grand,
    borderRadius: BOUTONS.primaire.rayon,
  },
  surPlusieursLignes: { minHeight: BOUTONS.primaire.hauteur, paddingVertical: ESPACES.petit },
  moyen: { minHeight: BOUTONS.secondaire.moyen.hauteur, paddingHorizontal: BOUTONS.secondaire.moyen.marge },
  texte: { flexShrink: 1, textAlign: 'center' },
});
