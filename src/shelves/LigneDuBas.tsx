import { useEffect, useRef } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { useGeste } from '../design/controls/useGeste';
import { GESTE_DE_L_ETAGERE } from '../design/layout/wishes-and-menus';
import { FiletQuiParait } from '../design/pages/passing-under';
import { Pressable } from '../design/pieces/Pressable';
import { Text } from '../design/pieces/Text';
import { COULEURS } from '../design/tokens/colours';
import { ROLES } from '../design/tokens/roles';
import { ESPACES } from '../design/tokens/spacing';
import { TYPO } from '../design/tokens/type';
import { useApercu } from './drawing/ApercuDuLivre';

interface Proprietes {
  libelle: string;
  onPress: () => void;
  /** More of the list lies under it. */
  filet?: boolean;
}

/** The action at the foot of a page of shelves: its words stand on a small shelf of their own. */
export function LigneDuBas({ libelle, onPress, filet = true }: Proprietes) {
  const bande = useRef<View>(null);
  const noterLeBas = useApercu()?.noterLeBas;
  const mesurer = useGeste(() => bande.current?.measureInWindow((_x, y) => noterLeBas?.(y)));
  const { height } = useWindowDimensions();
  useEffect(() => {
    mesurer();
    return () => noterLeBas?.(null);
  }, [height, mesurer, noterLeBas]);
  return (
    <Pressable
      ref={bande}
      role="button"
      aria-label={libelle}
      onPress={onPress}
      onLayout={mesurer}
      style={({ pressed }) => [styles.bande, pressed && styles.appuyee]}
    >
      <FiletQuiParait visible={filet} bord="haut" />
      <View style={styles.etagere}>
        <Text style={styles.mots}>{libelle}</Text>
        <View style={styles.planche}>
          <View style={[styles.equerre, { borderLeftWidth: fil }]} />
          <View style={[styles.equerre, { borderRightWidth: fil }]} />
        </View>
      </View>
    </Pressable>
  );
}

const { hauteur, basDuFil, padMots, sousLesMots, fil, equerre } = GESTE_DE_L_ETAGERE;

const styles = StyleSheet.create({
  bande: {
    alignItems: 'center',
    justifyContent: 'flex-end',
    minHeight: hauteur,
    paddingBottom: basDuFil,
    backgroundColor: COULEURS.fondPage,
    outlineOffset: -ESPACES.tresPetit,
  },
  appuyee: { backgroundColor: COULEURS.fondNote },
  etagere: { gap: sousLesMots, maxWidth: '90%' },
  mots: {
    ...TYPO.construireUneEtagere,
    paddingHorizontal: padMots,
    color: COULEURS.textePrincipal,
    textAlign: 'center',
  },
  planche: {
    flexDirection: 'row',
    justifyContent: 'space-between',
    paddingHorizontal: equerre.retrait,
    borderTopWidth: fil,
    borderTopColor: ROLES.marque,
  },
  equerre: { width: equerre.largeur, height: equerre.hauteur, borderBottomWidth: fil, borderColor: ROLES.marque },
});
