import {
  type PressableProps,
  type StyleProp,
  StyleSheet,
  useWindowDimensions,
  View,
  type ViewStyle,
} from 'react-native';
import { useLignesAuPlus } from '../design/controls/large-print';
import { NAISSANCE } from '../design/layout/people-and-ai';
import { CARTE_DU_FIL, ETAGERE_DU_JOUR, FAMILLE_IA } from '../design/layout/suggestions';
import { PointDAttention } from '../design/pieces/markers';
import { Pressable } from '../design/pieces/Pressable';
import { Text } from '../design/pieces/Text';
import { MotsEntiers } from '../design/pieces/TitreQuiTient';
import { COULEURS } from '../design/tokens/colours';
import { joindre } from '../store/rules/texts';
import { EtagereDuJour, type LivreExpose } from './EtagereDuJour';
import { ligneDeLaDecouverte, MOTS_DU_TOUT_ECARTE } from './rules/day';
import { luDeLaCarteDuFil, MOTS_D_OU_CA_PART, MOTS_DU_FIL } from './rules/universe';
import { PlumeIA } from './SigneIA';
import { LigneDOuCaPart } from './suggestion-pieces';

/** What a card of the home page's pile is given. */
export interface ProprietesDUneFiche
  extends Pick<PressableProps, 'onLongPress' | 'accessibilityActions' | 'onAccessibilityAction'> {
  onOuvrir: () => void;
  style?: StyleProp<ViewStyle>;
}

interface Proprietes extends ProprietesDUneFiche {
  livre: LivreExpose & { annee?: string };
  dOu?: string | null;
  /** Those of the reader's universe that the book brings together. */
  traits?: readonly string[];
  /** Something is amiss, and a touch on this line mends it. */
  pied?: { texte: string; action?: string; onPress: () => void } | null;
}

const ACTION_DU_PIED = 'reconnecter';

/** The discovery of the day, on the home page. */
export function CarteDuFil({
  livre,
  dOu = MOTS_D_OU_CA_PART.fil,
  traits = [],
  pied,
  onOuvrir,
  onLongPress,
  accessibilityActions = [],
  onAccessibilityAction,
  style,
}: Proprietes) {
  const [uneLigne, deuxLignes] = [useLignesAuPlus(1), useLignesAuPlus(2)];
  const ligneDesTraits = CARTE_DU_FIL.typo.traits.lineHeight * useWindowDimensions().fontScale;
  const auteur = ligneDeLaDecouverte(livre);
  const lu = luDeLaCarteDuFil({ livre, dOu, traits });
  const actionDuPied = pied ? [{ name: ACTION_DU_PIED, label: pied.action ?? pied.texte }] : [];
  return (
    <Pressable
      role="button"
      aria-label={pied ? `${lu} ${pied.texte}` : lu}
      accessibilityActions={[...accessibilityActions, ...actionDuPied]}
      onAccessibilityAction={(action) =>
        action.nativeEvent.actionName === ACTION_DU_PIED ? pied?.onPress() : onAccessibilityAction?.(action)
      }
      onPress={onOuvrir}
      onLongPress={onLongPress}
      style={({ pressed }) => [styles.carte, pressed && styles.appuyee, style]}
    >
      <EtagereDuJour livre={livre} largeur={ETAGERE_DU_JOUR.tailles.accueil} />
      <View style={styles.textes}>
        <LigneDOuCaPart texte={dOu} lignes={uneLigne} style={styles.dOu} />
        <MotsEntiers numberOfLines={deuxLignes} style={styles.titre}>
          {livre.titre}
        </MotsEntiers>
        {auteur !== '' && (
          <MotsEntiers numberOfLines={uneLigne} style={styles.auteur}>
            {auteur}
          </MotsEntiers>
        )}
      </View>
      {traits.length > 0 && (
        <View style={styles.ligneDesTraits}>
          <PlumeIA taille={CARTE_DU_FIL.plume} style={{ marginTop: (ligneDesTraits - CARTE_DU_FIL.plume) / 2 }} />
          <Text numberOfLines={deuxLignes} style={styles.traits}>
            {joindre(traits)}
          </Text>
        </View>
      )}
      {pied && (
        <Pressable
          accessible={false}
          tabIndex={-1}
          hitSlop={CARTE_DU_FIL.margeDuPied}
          onPress={pied.onPress}
          style={styles.pied}
        >
          <PointDAttention cerne={COULEURS.fondNote} />
          <Text style={styles.texteDuPied}>{pied.texte}</Text>
        </Pressable>
      )}
    </Pressable>
  );
}

/** In its place, once the reader has said no to every book of the day. It opens nothing. */
export function CarteToutEcarte({ onOuvrir, style, ...gestes }: ProprietesDUneFiche) {
  return (
    <Pressable
      {...gestes}
      role="note"
      aria-label={MOTS_DU_TOUT_ECARTE.libelle}
      onPress={onOuvrir}
      style={[styles.carte, style]}
    >
      <EtagereDuJour enPointille largeur={ETAGERE_DU_JOUR.tailles.accueil} />
      <View style={styles.textes}>
        <Text style={styles.toutEcarte}>{MOTS_DU_FIL.toutEcarte}</Text>
        <Text style={styles.demain}>{MOTS_DU_FIL.demain}</Text>
      </View>
    </Pressable>
  );
}

const UNE_LIGNE = '\u00a0';
const MOTS_DE_LA_PLACE = { cherche: 'On cherche…', rien: 'Rien pour l’instant.' } as const;

/**
 * Keeps the place of a card that is being fetched, or that hasn't come: room for the highest, around a shelf that waits
 * for its book.
 */
export function PlaceDuneFiche({ enRoute }: { enRoute: boolean }) {
  return (
    <View style={[styles.carte, styles.placeGardee]}>
      <EtagereDuJour enPointille largeur={ETAGERE_DU_JOUR.tailles.accueil} />
      <View style={styles.textes}>
        <LigneDOuCaPart texte={UNE_LIGNE} />
        <Text style={[styles.titre, styles.attente]}>{enRoute ? MOTS_DE_LA_PLACE.cherche : MOTS_DE_LA_PLACE.rien}</Text>
        <Text style={styles.auteur}>{UNE_LIGNE}</Text>
      </View>
      <Text style={styles.traits}>{UNE_LIGNE}</Text>
    </View>
  );
}

const centre = { textAlign: 'center' } as const;
/** The title and the traits may each take a second line. */
const SECONDES_LIGNES = CARTE_DU_FIL.typo.titre.lineHeight + CARTE_DU_FIL.typo.traits.lineHeight;

const styles = StyleSheet.create({
  carte: {
    flexGrow: 1,
    justifyContent: 'center',
    gap: CARTE_DU_FIL.rangs,
    paddingTop: CARTE_DU_FIL.haut,
    paddingHorizontal: CARTE_DU_FIL.cotes,
    paddingBottom: CARTE_DU_FIL.bas,
    borderRadius: CARTE_DU_FIL.rayon,
    backgroundColor: COULEURS.fondNote,
  },
  placeGardee: {
    paddingTop: CARTE_DU_FIL.haut + SECONDES_LIGNES / 2,
    paddingBottom: CARTE_DU_FIL.bas + SECONDES_LIGNES / 2,
  },
  appuyee: { backgroundColor: NAISSANCE.appui },
  textes: { gap: CARTE_DU_FIL.textes },
  dOu: { ...centre, color: CARTE_DU_FIL.cuivre },
  titre: { ...CARTE_DU_FIL.typo.titre, ...centre, color: COULEURS.textePrincipal },
  attente: { color: COULEURS.texteSecondaire },
  auteur: { ...CARTE_DU_FIL.typo.auteur, ...centre, color: COULEURS.texteSecondaire },
  ligneDesTraits: {
    flexDirection: 'row',
    justifyContent: 'center',
    alignItems: 'flex-start',
    gap: CARTE_DU_FIL.avantLesTraits,
  },
  traits: { ...CARTE_DU_FIL.typo.traits, ...centre, flexShrink: 1, color: COULEURS.texteCourant },
  pied: { flexDirection: 'row', justifyContent: 'center', alignItems: 'center', gap: CARTE_DU_FIL.ecartDuPied },
  texteDuPied: { ...FAMILLE_IA.typo.pied, flexShrink: 1, color: COULEURS.texteCourant },
  toutEcarte: { ...FAMILLE_IA.typo.toutEcarte, ...centre, color: COULEURS.textePrincipal },
  demain: { ...FAMILLE_IA.typo.demain, ...centre, color: COULEURS.texteSecondaire },
});
