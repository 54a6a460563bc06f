import { type ReactNode, useState } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { RangeeABascule } from '../controls/Bascule';
import { useLignesAuPlus, useTexteAgrandi } from '../controls/large-print';
import { Icone } from '../icons/Icone';
import { REGLAGES } from '../layout/settings';
import { Pressable } from '../pieces/Pressable';
import { Text } from '../pieces/Text';
import { COULEURS } from '../tokens/colours';
import { ROLES } from '../tokens/roles';
import { MESURES } from '../tokens/spacing';
import { TYPO } from '../tokens/type';
import { COMMUNS } from './setting-styles';

export function TitreDeGroupe({ children, precision = '' }: { children: string; precision?: string }) {
  return (
    <View
      accessible
      role="heading"
      aria-level={2}
      aria-label={precision ? `${children}, ${precision}` : children}
      style={styles.groupe}
    >
      <Text style={styles.titre}>{children}</Text>
      {precision !== '' && <Text style={styles.precision}>{precision}</Text>}
    </View>
  );
}

export function ChevronDeLaRangee() {
  return <Icone role="suivant" couleur={COULEURS.filetChamp} cadre={REGLAGES.chevron} />;
}

interface Ligne {
  libelle: string;
  /** Spoken in place of what the row shows. */
  lu?: string;
  /** The first of its group has a rule above it too. */
  premiere?: boolean;
}

/** A row that leads somewhere. */
export function Rangee({ libelle, detail, premiere, lu, onPress }: Ligne & { detail?: string; onPress: () => void }) {
  const uneLigne = useLignesAuPlus(1);
  const enGrand = useTexteAgrandi();
  return (
    <Pressable
      role="button"
      aria-label={lu ?? (detail ? `${libelle}, ${detail}` : libelle)}
      onPress={onPress}
      style={({ pressed }) => [
        styles.rangee,
        styles.avecChevron,
        premiere && styles.premiere,
        pressed && COMMUNS.appuyee,
      ]}
    >
      <View style={enGrand ? COMMUNS.textes : styles.coteACote}>
        <Text numberOfLines={uneLigne} style={[COMMUNS.libelle, styles.aGauche]}>
          {libelle}
        </Text>
        {detail ? (
          <Text numberOfLines={uneLigne} style={styles.detail}>
            {detail}
          </Text>
        ) : null}
      </View>
      <ChevronDeLaRangee />
    </Pressable>
  );
}

interface ProprietesDeLaCarte {
  lu: string;
  onPress: () => void;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/** A card that leads somewhere. */
export function CarteQuiMene({ lu, onPress, style, children }: ProprietesDeLaCarte) {
  return (
    <Pressable
      role="button"
      aria-label={lu}
      onPress={onPress}
      style={({ pressed }) => [COMMUNS.carte, styles.carte, style, pressed && COMMUNS.appuyee]}
    >
      {children}
      <ChevronDeLaRangee />
    </Pressable>
  );
}

/** A switch beside a label that wraps stays level with its first line. */
export function hauteurDeLaPremiereLigne(
  mesure: { nativeEvent?: { lines?: readonly { height?: number }[] } } | null | undefined,
  sinon: number,
): number {
  const hauteur = mesure?.nativeEvent?.lines?.[0]?.height ?? 0;
  return Number.isFinite(hauteur) && hauteur > 0 ? hauteur : sinon;
}

interface ProprietesDeLInterrupteur extends Omit<Ligne, 'lu'> {
  aide?: string;
  valeur: boolean;
  onChange: (valeur: boolean) => void;
  eteint?: boolean;
}

export function RangeeInterrupteur({ libelle, aide, premiere, eteint, ...bascule }: ProprietesDeLInterrupteur) {
  const [premiereLigne, setPremiereLigne] = useState<number>(TYPO.libelleReglage.lineHeight);
  return (
    <RangeeABascule
      {...bascule}
      parle={aide ? `${libelle}. ${aide}` : libelle}
      eteint={eteint}
      style={[styles.rangee, premiere && styles.premiere]}
      styleDesTextes={COMMUNS.textes}
      styleDeLaBascule={[aide ? [styles.enHaut, { height: premiereLigne }] : undefined, eteint && styles.eteinte]}
    >
      <Text
        onTextLayout={(mesure) => setPremiereLigne(hauteurDeLaPremiereLigne(mesure, premiereLigne))}
        style={[COMMUNS.libelle, eteint && styles.eteinte]}
      >
        {libelle}
      </Text>
      {/* It may say why the switch is off: it stays readable. */}
      {aide ? <Text style={COMMUNS.aide}>{aide}</Text> : null}
    </RangeeABascule>
  );
}

const styles = StyleSheet.create({
  groupe: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'baseline',
    justifyContent: 'space-between',
    columnGap: REGLAGES.ecartDansLaRangee,
    marginTop: REGLAGES.groupe.haut,
    marginBottom: REGLAGES.groupe.bas,
  },
  titre: { ...TYPO.titreSection, flexShrink: 1, color: ROLES.titreSection, textTransform: 'uppercase' },
  precision: { ...TYPO.nomDeRangee, color: COULEURS.texteSecondaire },
  rangee: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: REGLAGES.ecartDansLaRangee,
    minHeight: REGLAGES.hauteurRangee,
    paddingVertical: REGLAGES.aideDeLaRangee.marge,
    borderBottomWidth: MESURES.filet,
    borderColor: COULEURS.bordure,
  },
  premiere: { borderTopWidth: MESURES.filet },
  carte: { flexDirection: 'row', alignItems: 'center', gap: REGLAGES.profil.ecart },
  eteinte: { opacity: REGLAGES.rangeeEteinte },
  aGauche: { flexShrink: 1 },
  avecChevron: { gap: REGLAGES.ecartValeurChevron },
  // A value that has no room beside its label goes under it.
  coteACote: {
    flex: 1,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    columnGap: REGLAGES.ecartDansLaRangee,
  },
  detail: { ...TYPO.valeurReglage, color: COULEURS.texteSecondaire },
  enHaut: { alignSelf: 'flex-start', justifyContent: 'center' },
});
