import { StyleSheet, View } from 'react-native';
import { ditChoisi } from '../../design/controls/buttons';
import { useLignesAuPlus } from '../../design/controls/large-print';
import { Icone } from '../../design/icons/Icone';
import { LIVRES } from '../../design/layout/library';
import { Pressable } from '../../design/pieces/Pressable';
import { Text } from '../../design/pieces/Text';
import { MotsEntiers } from '../../design/pieces/TitreQuiTient';
import { COULEURS } from '../../design/tokens/colours';
import { ROLES } from '../../design/tokens/roles';
import { ESPACES } from '../../design/tokens/spacing';
import { TYPO } from '../../design/tokens/type';
import { nombreDeTraces } from '../rules/wording';

export const AFFINER = 'Affiner';

const AIDE_D_UN_THEME = 'Appui long : renommer, réunir ou retirer ce thème.';

/** Milliseconds. */
const APPUI_LONG = 500;

const { affiner } = LIVRES;

interface ProprietesDuTheme {
  nom: string;
  combien?: number;
  choisie?: boolean;
  /** Not a theme's own name. */
  simple?: boolean;
  onPress: () => void;
  onGerer?: () => void;
}

export function LigneDeTheme({
  nom,
  combien = 0,
  choisie = false,
  simple = false,
  onPress,
  onGerer,
}: ProprietesDuTheme) {
  return (
    <Pressable
      role="button"
      aria-label={`${nom}, ${nombreDeTraces(combien)}`}
      {...ditChoisi(choisie)}
      accessibilityHint={onGerer && AIDE_D_UN_THEME}
      accessibilityActions={onGerer && [{ name: 'longpress' }]}
      onAccessibilityAction={onGerer}
      delayLongPress={APPUI_LONG}
      onLongPress={onGerer}
      onPress={onPress}
      style={STYLES_DU_CHOIX.ligne}
    >
      <MotsEntiers numberOfLines={useLignesAuPlus(1)} style={simple ? STYLES_DU_CHOIX.libelle : STYLES_DU_CHOIX.theme}>
        {nom}
      </MotsEntiers>
      <Text style={STYLES_DU_CHOIX.combien}>{combien}</Text>
      <CaseDeLaCoche cochee={choisie} />
    </Pressable>
  );
}

export function LigneSimple({ libelle, onPress }: { libelle: string; onPress: () => void }) {
  return (
    <Pressable role="button" aria-label={libelle} onPress={onPress} style={STYLES_DU_CHOIX.ligne}>
      <Text style={STYLES_DU_CHOIX.libelle}>{libelle}</Text>
      <Icone role="replie" couleur={COULEURS.texteSecondaire} taille={affiner.coche} cadre={affiner.coche} />
    </Pressable>
  );
}

export function CaseDeLaCoche({ cochee }: { cochee: boolean }) {
  return (
    <View style={STYLES_DU_CHOIX.coche}>
      {cochee && <Icone role="coche" couleur={ROLES.choisi} taille={affiner.coche} cadre={affiner.coche} />}
    </View>
  );
}

export const STYLES_DU_CHOIX = StyleSheet.create({
  ligne: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: affiner.ecartDansLaLigne,
    minHeight: affiner.hauteurLigne,
    paddingVertical: ESPACES.tresPetit,
  },
  libelle: { ...TYPO.libelleReglage, flex: 1, color: COULEURS.textePrincipal },
  theme: { ...TYPO.themeAffiner, flex: 1, color: COULEURS.textePrincipal },
  combien: { ...TYPO.ligneValeur, color: COULEURS.texteSecondaire },
  coche: { width: affiner.coche },
});
