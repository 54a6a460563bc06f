import { type StyleProp, StyleSheet, useWindowDimensions, View, type ViewStyle } from 'react-native';
import { BoutonPlein } from '../controls/buttons';
import { ICONES, type RoleDIcone } from '../icons/glyphs';
import { Icone } from '../icons/Icone';
import { Pressable } from '../pieces/Pressable';
import { Text } from '../pieces/Text';
import { COULEURS } from '../tokens/colours';
import { ROLES, SOULIGNEMENT_LIEN } from '../tokens/roles';
import { EN_TETE } from '../tokens/spacing';
import { TYPO } from '../tokens/type';
import { DessinDuLieuVide, type DessinDuVide } from './empty-drawings';

/** A whole collection that holds nothing yet. */
export const ECRAN_VIDE = {
  ecartDessin: 30,
  ecartTextes: 10,
  margeCote: 28,
  margeBasse: 40,
  bouton: { avant: 24, icone: 20, ecartIcone: 10 },
  lien: { avant: 8, icone: 18, ecart: 6, zone: 44 },
} as const;

/** A list that has things, but none that answers. */
export const LIEU_VIDE = { ecart: 22, margeBasse: 40, largeurTextes: 300 } as const;

interface ActionDuVide {
  libelle: string;
  picto: RoleDIcone;
}

interface ProprietesDeLEcran {
  dessin: DessinDuVide;
  titre: string;
  phrase: string;
  action?: ActionDuVide;
  onAction?: () => void;
  /** What the button opened lies over a part of it, which hides the rest. */
  actionOuverte?: boolean;
  lien?: string;
  onLien?: () => void;
  style?: StyleProp<ViewStyle>;
}

export function EcranVide({
  dessin,
  titre,
  phrase,
  action,
  onAction,
  actionOuverte = false,
  lien,
  onLien,
  style,
}: ProprietesDeLEcran) {
  const { fontScale } = useWindowDimensions();
  return (
    <View style={[styles.ecran, style]}>
      <DessinDuLieuVide nom={dessin} />
      <View style={styles.textes}>
        <Text role="heading" aria-level={2} style={styles.titre}>
          {titre}
        </Text>
        <Text style={styles.phrase}>{phrase}</Text>
        {action && (
          <BoutonDuVide
            action={action}
            onPress={() => onAction?.()}
            style={[styles.bouton, actionOuverte && styles.cache]}
          />
        )}
        {lien ? (
          <Pressable
            role="button"
            aria-label={lien}
            onPress={onLien}
            style={[styles.lien, action && { marginTop: avantLeLien(fontScale) }]}
          >
            <Icone
              role="envies"
              couleur={COULEURS.textePrincipal}
              taille={ECRAN_VIDE.lien.icone}
              cadre={ECRAN_VIDE.lien.icone}
              trait={ICONES.trait.objet}
            />
            <Text style={styles.texteDuLien}>{lien}</Text>
          </Pressable>
        ) : null}
      </View>
    </View>
  );
}

interface ProprietesDuBouton {
  action: ActionDuVide;
  onPress: () => void;
  style?: StyleProp<ViewStyle>;
}

export function BoutonDuVide({ action, onPress, style }: ProprietesDuBouton) {
  return (
    <BoutonPlein
      {...action}
      onPress={onPress}
      taillePicto={ECRAN_VIDE.bouton.icone}
      style={[{ gap: ECRAN_VIDE.bouton.ecartIcone }, style]}
    />
  );
}

export function LieuVide({ titre, lien, onLien }: { titre: string; lien?: string; onLien?: () => void }) {
  return (
    <View style={styles.lieu}>
      <Text style={styles.phraseDuLieu}>{titre}</Text>
      {lien ? (
        <Pressable role="button" aria-label={lien} onPress={onLien} style={styles.lienDuLieu}>
          <Text style={styles.texteDuLienDuLieu}>{lien}</Text>
        </Pressable>
      ) : null}
    </View>
  );
}

/** The button and the text of the link stand apart, not the room to touch it. */
function avantLeLien(agrandissement: number): number {
  const { avant, zone } = ECRAN_VIDE.lien;
  const vide = Math.max(0, zone - TYPO.libelleBouton.fontSize * agrandissement);
  return avant - ECRAN_VIDE.ecartTextes - vide / 2;
}

const styles = StyleSheet.create({
  ecran: {
    flexGrow: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: ECRAN_VIDE.ecartDessin,
    paddingHorizontal: ECRAN_VIDE.margeCote,
    paddingBottom: ECRAN_VIDE.margeBasse,
  },
  textes: { alignSelf: 'stretch', alignItems: 'center', gap: ECRAN_VIDE.ecartTextes },
  titre: { ...TYPO.titreDEtagereVide, color: COULEURS.textePrincipal, textAlign: 'center' },
  phrase: { ...TYPO.phraseDEtagereVide, color: COULEURS.texteCourant, textAlign: 'center' },
  bouton: { alignSelf: 'stretch', marginTop: ECRAN_VIDE.bouton.avant - ECRAN_VIDE.ecartTextes },
  cache: { opacity: 0 },
  lien: { flexDirection: 'row', alignItems: 'center', gap: ECRAN_VIDE.lien.ecart, minHeight: ECRAN_VIDE.lien.zone },
  texteDuLien: { ...TYPO.libelleBouton, ...SOULIGNEMENT_LIEN, flexShrink: 1, color: ROLES.lien },

  lieu: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: LIEU_VIDE.ecart,
    paddingBottom: LIEU_VIDE.margeBasse,
  },
  phraseDuLieu: {
    ...TYPO.phraseLieuVide,
    maxWidth: LIEU_VIDE.largeurTextes,
    color: COULEURS.texteCourant,
    textAlign: 'center',
  },
  lienDuLieu: { minHeight: EN_TETE.zoneOutil, justifyContent: 'center' },
  texteDuLienDuLieu: { ...TYPO.libellePuce, ...SOULIGNEMENT_LIEN, color: ROLES.lien },
});
