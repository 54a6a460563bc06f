import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { FeuilleBasse, PiedDeFeuille } from '../design/controls/sheets';
import { REGLAGES } from '../design/layout/settings';
import { TexteVivant } from '../design/pieces/live-regions';
import { COULEURS } from '../design/tokens/colours';
import { ESPACES } from '../design/tokens/spacing';
import { TYPO } from '../design/tokens/type';
import { BoutonPage } from './BoutonPage';
import { heureVoisine } from './rules/reminders';

const MOTS = {
  titre: 'Heure',
  plusTot: 'Un quart d’heure plus tôt',
  plusTard: 'Un quart d’heure plus tard',
  enregistrer: 'Enregistrer',
} as const;

interface Proprietes {
  visible: boolean;
  /** Where each opening starts from. */
  heure: string;
  onEnregistrer: (heure: string) => void;
  onFermer: () => void;
}

/** The hour of a reminder, a quarter at a time. */
export function FeuilleDeLHeure({ visible, ...reglage }: Proprietes) {
  return (
    <FeuilleBasse visible={visible} titre={MOTS.titre} onFermer={reglage.onFermer}>
      <ReglageDeLHeure {...reglage} />
    </FeuilleBasse>
  );
}

function ReglageDeLHeure({ heure, onEnregistrer, onFermer }: Omit<Proprietes, 'visible'>) {
  const [choisie, setChoisie] = useState(heure);
  return (
    <>
      <View style={styles.reglage}>
        <BoutonPage
          role="unePageDeMoins"
          libelle={MOTS.plusTot}
          onPress={() => setChoisie(heureVoisine(choisie, -1))}
        />
        <TexteVivant style={styles.heure}>{choisie}</TexteVivant>
        <BoutonPage role="unePageDePlus" libelle={MOTS.plusTard} onPress={() => setChoisie(heureVoisine(choisie, 1))} />
      </View>
      <PiedDeFeuille
        libelleAction={MOTS.enregistrer}
        largeurAnnuler={REGLAGES.largeurAnnuler}
        onAction={() => onEnregistrer(choisie)}
        onAnnuler={onFermer}
      />
    </>
  );
}

const styles = StyleSheet.create({
  reglage: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: REGLAGES.heure.ecart,
    marginTop: REGLAGES.heure.hautDesBoutons,
    marginBottom: ESPACES.tresGrand,
  },
  heure: {
    ...TYPO.chiffreReglage,
    minWidth: REGLAGES.heure.largeur,
    color: COULEURS.textePrincipal,
    textAlign: 'center',
  },
});
