import { type AccessibilityActionInfo, StyleSheet, View } from 'react-native';
import { SYSTEME } from '../../phone/device/system';
import { Icone } from '../icons/Icone';
import { MES_ENVIES } from '../layout/wishes-and-menus';
import { COULEURS } from '../tokens/colours';
import { ESPACES } from '../tokens/spacing';
import { TIRE_AU_DOIGT } from './motion';
import type { RangementDeLaListe } from './useListeARanger';

const { poignee, zonePoignee, debordPoignee } = MES_ENVIES.ligne;

/** What the reader takes hold of to move a row. */
export function DessinDeLaPoignee({ soulevee = false }: { soulevee?: boolean }) {
  return <Icone role="poignee" couleur={soulevee ? COULEURS.textePrincipal : COULEURS.filetChamp} taille={poignee} />;
}

interface Proprietes {
  rangement: RangementDeLaListe;
  id: string;
  parle: string;
  /** From 1. */
  rang: number;
  total: number;
  /** In place of the four moves that every list offers a screen reader. */
  actions?: readonly AccessibilityActionInfo[];
  onAction?: (nom: string) => void;
}

/** Stands at the end of a row, beside its button and never within it. For a finger, a keyboard and a screen reader. */
export function PoigneeDeRangement({
  rangement,
  id,
  parle,
  rang,
  total,
  actions = rangement.actions,
  onAction = (nom) => rangement.agir(id, nom),
}: Proprietes) {
  // A phone would read these as a percentage.
  const valeurs = SYSTEME.nom === 'web' && { 'aria-valuemin': 1, 'aria-valuemax': total, 'aria-valuenow': rang };
  return (
    <View
      {...rangement.poignee(id)}
      {...valeurs}
      accessible
      role="slider"
      aria-label={parle}
      accessibilityActions={actions}
      onAccessibilityAction={({ nativeEvent }) => onAction(nativeEvent.actionName)}
      style={[styles.poignee, TIRE_AU_DOIGT]}
    >
      <DessinDeLaPoignee soulevee={rangement.soulevee === id} />
    </View>
  );
}

const styles = StyleSheet.create({
  poignee: {
    alignSelf: 'stretch',
    alignItems: 'center',
    justifyContent: 'center',
    width: zonePoignee,
    marginRight: -debordPoignee,
    outlineOffset: -ESPACES.minuscule,
  },
});
