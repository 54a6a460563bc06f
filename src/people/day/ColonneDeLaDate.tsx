import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { DESSINE, useTexteAgrandi } from '../../design/controls/large-print';
import { NAISSANCE, PAGE_NAISSANCE } from '../../design/layout/people-and-ai';
import { Text } from '../../design/pieces/Text';
import { longueurDuTexte } from '../../design/rules/lettering';
import { COULEURS } from '../../design/tokens/colours';
import { MESURES } from '../../design/tokens/spacing';
import { TYPO, videSousLaLigneDeBase } from '../../design/tokens/type';
import { SYSTEME } from '../../phone/device/system';
import type { DateDeNaissance } from '../rules/born-today';

const TAILLES = {
  carte: { ...NAISSANCE, jour: TYPO.jourNaissance, exposant: TYPO.exposantNaissance, mois: TYPO.moisNaissance },
  page: {
    ...PAGE_NAISSANCE,
    jour: TYPO.jourPageNaissance,
    exposant: TYPO.exposantPageNaissance,
    mois: TYPO.moisPageNaissance,
  },
} as const;

interface Proprietes {
  date: DateDeNaissance;
  annee?: number | null;
  sur: keyof typeof TAILLES;
  /** Beside the date, after a rule. */
  children: ReactNode;
}

/** The day as on a leaf of a calendar: a drawing, which keeps its size when texts are enlarged. */
export function ColonneDeLaDate({ date, annee, sur, children }: Proprietes) {
  const { jour, exposant, mois, colonneDate, ecartMois, ecartEnTete, ecartTextes, hautDeLExposant } = TAILLES[sur];
  // The month sits close under the figures, whatever room their line leaves below them.
  const vide = (ligne: number) => videSousLaLigneDeBase(jour.fontSize, ligne, SYSTEME.nom);
  const marginBottom = ecartMois - (vide(jour.lineHeight) - vide(jour.fontSize));
  const approche = mois.letterSpacing ?? 0;
  const longueur = longueurDuTexte(date.mois, { corps: mois.fontSize, approche, petitesCapitales: true });
  const part = Math.min(1, colonneDate / longueur);
  // Enlarged, the page's name needs the whole width.
  const dessous = useTexteAgrandi() && sur === 'page';
  return (
    <View style={[!dessous && styles.enTete, { gap: ecartEnTete }]}>
      <View style={[styles.date, { minWidth: colonneDate }]}>
        <View style={[styles.jour, { marginBottom }]}>
          <Text allowFontScaling={false} style={[jour, styles.cuivre]}>
            {date.jour}
          </Text>
          <Text allowFontScaling={false} style={[exposant, styles.cuivre, { marginTop: hautDeLExposant }]}>
            {date.exposant}
          </Text>
        </View>
        <Text
          allowFontScaling={false}
          style={[mois, styles.mois, { fontSize: mois.fontSize * part, letterSpacing: approche * part }]}
        >
          {date.mois}
        </Text>
        {annee ? (
          <Text allowFontScaling={false} style={[TYPO.anneeDistinction, styles.annee, { marginTop: ecartMois }]}>
            {annee}
          </Text>
        ) : null}
      </View>
      <View style={[{ gap: ecartTextes }, !dessous && [styles.auteur, { paddingLeft: ecartEnTete }]]}>{children}</View>
    </View>
  );
}

const styles = StyleSheet.create({
  enTete: { flexDirection: 'row' },
  date: { alignSelf: 'flex-start', alignItems: 'center' },
  jour: { flexDirection: 'row' },
  cuivre: { ...DESSINE, color: NAISSANCE.cuivre },
  mois: { ...DESSINE, color: COULEURS.textePrincipal },
  annee: { ...DESSINE, color: COULEURS.texteSecondaire },
  auteur: { flex: 1, justifyContent: 'center', borderLeftWidth: MESURES.filet, borderLeftColor: NAISSANCE.filet },
});
