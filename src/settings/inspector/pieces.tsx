import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { ditChoisi } from '../../design/controls/buttons';
import { useTexteAgrandi } from '../../design/controls/large-print';
import { ATELIER } from '../../design/layout/wishes-and-menus';
import { Pressable } from '../../design/pieces/Pressable';
import { Text } from '../../design/pieces/Text';
import { COULEURS } from '../../design/tokens/colours';
import { ROLES } from '../../design/tokens/roles';
import { ESPACES, MESURES } from '../../design/tokens/spacing';
import { TYPO } from '../../design/tokens/type';
import { SONDE } from './probe-pieces';

/** Its title is shown as it is given: it may hold the name of a table. */
export function Partie({ titre, children }: { titre: string; children: ReactNode }) {
  return (
    <View style={styles.partie}>
      <Text role="heading" aria-level={2} style={styles.titre}>
        {titre}
      </Text>
      {children}
    </View>
  );
}

export function Note({ children }: { children: string }) {
  return <Text style={SONDE.aide}>{children}</Text>;
}

/** A name, and beside it what it holds. */
export function Paire({ nom, children }: { nom: ReactNode; children: ReactNode }) {
  const enColonne = useTexteAgrandi();
  return (
    <View style={!enColonne && ETABLI.rang}>
      <View style={!enColonne && styles.nom}>{nom}</View>
      <View style={!enColonne && styles.valeur}>{children}</View>
    </View>
  );
}

interface ProprietesDesOnglets {
  cles: readonly string[];
  choisie: string;
  libelles?: Readonly<Record<string, string>>;
  onChoisir: (cle: string) => void;
}

export function Onglets({ cles, choisie, libelles, onChoisir }: ProprietesDesOnglets) {
  return (
    <View style={styles.onglets}>
      {cles.map((cle) => (
        <Pressable
          key={cle}
          role="button"
          {...ditChoisi(cle === choisie)}
          onPress={() => onChoisir(cle)}
          style={[styles.onglet, cle === choisie && styles.ongletChoisi]}
        >
          <Text style={[ETABLI.texte, cle === choisie && ETABLI.choisi]}>{libelles?.[cle] ?? cle}</Text>
        </Pressable>
      ))}
    </View>
  );
}

export const ETABLI = StyleSheet.create({
  carte: {
    gap: ESPACES.petit,
    padding: ESPACES.moyen,
    borderWidth: MESURES.filet,
    borderColor: COULEURS.bordure,
    borderRadius: MESURES.rayonCarte,
    backgroundColor: COULEURS.fondCarte,
  },
  rang: { flexDirection: 'row', alignItems: 'center', gap: ESPACES.petit },
  reste: { flex: 1 },
  texte: { ...TYPO.texteAide, color: COULEURS.textePrincipal },
  choisi: { color: ROLES.choisi },
});

const styles = StyleSheet.create({
  partie: { gap: ESPACES.moyen, marginTop: ESPACES.enorme },
  titre: { ...TYPO.titreSection, color: ROLES.titreSection },
  nom: { flex: 2, alignSelf: 'flex-start' },
  valeur: { flex: 3 },
  onglets: { flexDirection: 'row', flexWrap: 'wrap', gap: ESPACES.petit },
  onglet: {
    justifyContent: 'center',
    minHeight: ATELIER.onglet,
    paddingHorizontal: ESPACES.moyen,
    borderWidth: MESURES.filet,
    borderColor: COULEURS.bordure,
    borderRadius: MESURES.rayonPastille,
    backgroundColor: COULEURS.fondCarte,
  },
  ongletChoisi: { borderColor: ROLES.choisi },
});
