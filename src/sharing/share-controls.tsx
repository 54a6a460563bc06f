import { StyleSheet, View } from 'react-native';
import { RangeeABascule } from '../design/controls/Bascule';
import type { RoleDIcone } from '../design/icons/glyphs';
import { Icone } from '../design/icons/Icone';
import { CARTES_DU_CARNET } from '../design/layout/share-cards';
import { CARTOGRAPHIE } from '../design/layout/statistics';
import { Pressable } from '../design/pieces/Pressable';
import { Text } from '../design/pieces/Text';
import { COULEURS } from '../design/tokens/colours';
import { BOUTONS } from '../design/tokens/controls';
import { ROLES } from '../design/tokens/roles';
import { ESPACES, MESURES } from '../design/tokens/spacing';
import { TYPO } from '../design/tokens/type';
import type { FormatDuPartage } from './rules/share-words';

/** A switch that changes what the cards show. Its owner keeps the value. */
export interface ReglageDuPartage {
  cle: string;
  libelle: string;
  precision?: string;
  valeur: boolean;
  eteint?: boolean;
  onChange: (valeur: boolean) => void;
}

interface ProprietesDesOnglets {
  formats: readonly { cle: FormatDuPartage; libelle: string }[];
  choisi: FormatDuPartage;
  onChoisir: (format: FormatDuPartage) => void;
}

export function OngletsDesFormats({ formats, choisi, onChoisir }: ProprietesDesOnglets) {
  return (
    <View role="tablist" style={styles.onglets}>
      {formats.map(({ cle, libelle }) => (
        <Pressable
          key={cle}
          role="tab"
          aria-selected={cle === choisi}
          onPress={() => onChoisir(cle)}
          style={styles.onglet}
        >
          <Text style={[styles.libelleDOnglet, cle === choisi && styles.ongletChoisi]}>{libelle}</Text>
          <View style={[styles.traitDOnglet, cle === choisi && styles.traitChoisi]} />
        </Pressable>
      ))}
    </View>
  );
}

export function Interrupteur({
  libelle,
  precision,
  premier,
  eteint,
  ...bascule
}: Omit<ReglageDuPartage, 'cle'> & { premier: boolean }) {
  return (
    <RangeeABascule
      {...bascule}
      eteint={eteint}
      parle={precision ? `${libelle}. ${precision}` : libelle}
      style={[styles.interrupteur, premier && styles.premierInterrupteur]}
      styleDesTextes={styles.textes}
      styleDeLaBascule={eteint && styles.eteint}
    >
      <Text style={[styles.libelle, eteint && styles.eteint]}>{libelle}</Text>
      {/* It may say why the switch is off: it stays readable. */}
      {precision ? <Text style={styles.precision}>{precision}</Text> : null}
    </RangeeABascule>
  );
}

const GESTES: Record<'image' | 'texte', { role: RoleDIcone; aFaire: string; fait: string }> = {
  image: { role: 'enregistrerLImage', aFaire: 'Enregistrer dans tes photos', fait: 'Enregistrée dans tes photos' },
  texte: { role: 'copier', aFaire: 'Copier la liste', fait: 'Liste copiée' },
};

interface ProprietesDuBouton {
  format: FormatDuPartage;
  fait: boolean;
  eteint: boolean;
  onPress: () => void;
}

export function BoutonEnregistrer({ format, fait, eteint, onPress }: ProprietesDuBouton) {
  const geste = GESTES[format === 'texte' ? 'texte' : 'image'];
  return (
    <Pressable
      role="button"
      aria-label={fait ? geste.fait : geste.aFaire}
      disabled={eteint}
      onPress={onPress}
      style={({ pressed }) => [styles.enregistrer, pressed && styles.appuye]}
    >
      <Icone role={fait ? 'coche' : geste.role} taille={partage.gestes.icone} />
    </Pressable>
  );
}

const { partage } = CARTES_DU_CARNET;
const { partage: rangee } = CARTOGRAPHIE;

const styles = StyleSheet.create({
  onglets: {
    flexDirection: 'row',
    justifyContent: 'center',
    gap: partage.formats.ecart,
    marginTop: partage.formats.haut,
  },
  onglet: {
    alignItems: 'center',
    justifyContent: 'center',
    gap: partage.formats.ecartDuTrait,
    minWidth: partage.formats.zone,
    minHeight: partage.formats.zone,
  },
  libelleDOnglet: { ...TYPO.libelleBouton, color: COULEURS.texteSecondaire },
  ongletChoisi: { color: COULEURS.textePrincipal },
  traitDOnglet: { width: partage.formats.trait.largeur, height: partage.formats.trait.hauteur },
  traitChoisi: { backgroundColor: ROLES.choisi },

  interrupteur: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: rangee.ecartLigne,
    minHeight: rangee.ligne,
    paddingVertical: ESPACES.tresPetit,
    borderBottomWidth: MESURES.filet,
    borderBottomColor: COULEURS.bordure,
  },
  premierInterrupteur: {
    marginTop: rangee.hautDesReglages,
    borderTopWidth: MESURES.filet,
    borderTopColor: COULEURS.bordure,
  },
  eteint: { opacity: rangee.reglageEteint },
  textes: { flex: 1, gap: rangee.ecartTextes },
  libelle: { ...TYPO.libelleInterrupteur, color: COULEURS.textePrincipal },
  precision: { ...TYPO.precisionLigne, color: COULEURS.texteSecondaire },
  enregistrer: {
    alignItems: 'center',
    justifyContent: 'center',
    width: partage.gestes.enregistrer,
    height: partage.gestes.enregistrer,
    borderWidth: BOUTONS.secondaire.filet,
    borderColor: COULEURS.bordure,
    borderRadius: BOUTONS.secondaire.rayon,
  },
  appuye: { backgroundColor: COULEURS.fondAppui },
});
