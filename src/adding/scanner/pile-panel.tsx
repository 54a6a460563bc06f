import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { ChargementG } from '../../design/brand/marks';
import { BoutonPlein } from '../../design/controls/buttons';
import { useLignesAuPlus } from '../../design/controls/large-print';
import { useAnnonce } from '../../design/controls/useAnnonce';
import { PILE_DU_SCAN } from '../../design/layout/add-and-scan';
import { useBasDeLEcran } from '../../design/pages/useBasDeLEcran';
import { Text } from '../../design/pieces/Text';
import { MotsEntiers } from '../../design/pieces/TitreQuiTient';
import { COULEURS } from '../../design/tokens/colours';
import { MESURES } from '../../design/tokens/spacing';
import { TYPO } from '../../design/tokens/type';
import { enPhrases } from '../../store/rules/texts';
import { compteDesPhotos, intituleDesLivresLus, VOIR_LES_LIVRES } from '../rules/photo-wording';

interface ProprietesDuPanneau {
  intitule: string;
  /** At the other end of the heading. */
  aDroite?: ReactNode;
  action?: { libelle: string; onPress: () => void };
  /** Something else stands between the panel and the bottom of the screen. */
  surUnPied?: boolean;
  children?: ReactNode;
}

export function PanneauDePile({ intitule, aDroite, action, surUnPied = false, children }: ProprietesDuPanneau) {
  const bas = useBasDeLEcran(PILE_DU_SCAN.bas);
  return (
    <View style={[styles.panneau, { marginBottom: surUnPied ? PILE_DU_SCAN.marge : bas }]}>
      <View style={styles.entete}>
        <Text role="heading" aria-level={2} style={styles.intitule}>
          {intitule}
        </Text>
        {aDroite}
      </View>
      {children}
      {action && <BoutonPlein {...action} style={styles.pied} />}
    </View>
  );
}

interface ProprietesDesLivresLus {
  livres: number;
  photos: number;
  /** The last book read. */
  dernier?: { titre: string; auteur: string } | null;
  /** What happens to the last photo. */
  etat?: string;
  enLecture?: boolean;
  onVoir?: () => void;
}

/** What the photos of a pile or of a shelf have given so far. */
export function PanneauDesLivresLus({
  livres,
  photos,
  dernier,
  etat = '',
  enLecture = false,
  onVoir,
}: ProprietesDesLivresLus) {
  const uneLigne = useLignesAuPlus(1);
  useAnnonce(dernier && enPhrases([dernier.titre, dernier.auteur]));
  useAnnonce(etat);
  return (
    <PanneauDePile
      surUnPied
      intitule={intituleDesLivresLus(livres)}
      aDroite={<Text style={styles.compte}>{compteDesPhotos(photos)}</Text>}
      action={onVoir && { libelle: VOIR_LES_LIVRES, onPress: onVoir }}
    >
      {dernier && (
        <View style={[styles.ligne, styles.dernier]}>
          <MotsEntiers numberOfLines={uneLigne} style={STYLES_DE_LA_PILE.titre}>
            {dernier.titre || dernier.auteur}
          </MotsEntiers>
          {dernier.titre !== '' && dernier.auteur !== '' && (
            <MotsEntiers numberOfLines={uneLigne} style={STYLES_DE_LA_PILE.sous}>
              {dernier.auteur}
            </MotsEntiers>
          )}
        </View>
      )}
      {etat !== '' && (
        <View style={[styles.ligne, STYLES_DE_LA_PILE.attente]}>
          {enLecture && <ChargementG hauteur={PILE_DU_SCAN.hauteurG} message={etat} />}
          <Text style={[STYLES_DE_LA_PILE.sous, styles.etat]}>{etat}</Text>
        </View>
      )}
    </PanneauDePile>
  );
}

/** The texts of a row, whether a code or a photo gave the book. */
export const STYLES_DE_LA_PILE = StyleSheet.create({
  titre: { ...TYPO.titreDeLaPile, color: COULEURS.textePrincipal },
  sous: { ...TYPO.sousDeLaPile, color: COULEURS.texteSecondaire },
  attente: { flexDirection: 'row', alignItems: 'center', gap: PILE_DU_SCAN.ecartG },
});

const styles = StyleSheet.create({
  panneau: {
    marginHorizontal: PILE_DU_SCAN.marge,
    paddingTop: PILE_DU_SCAN.padHaut,
    paddingRight: PILE_DU_SCAN.padDroite,
    paddingBottom: PILE_DU_SCAN.padBas,
    paddingLeft: PILE_DU_SCAN.padGauche,
    borderRadius: PILE_DU_SCAN.rayon,
    backgroundColor: COULEURS.fondCarte,
  },
  entete: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: PILE_DU_SCAN.ecartLigne,
    minHeight: PILE_DU_SCAN.hauteurEntete,
    marginRight: PILE_DU_SCAN.retraitEntete,
  },
  intitule: {
    ...TYPO.intituleOuLeRanger,
    flexShrink: 1,
    color: COULEURS.texteSecondaire,
    textTransform: 'uppercase',
  },
  compte: { ...TYPO.sousDeLaPile, color: COULEURS.texteSecondaire },
  pied: { marginTop: PILE_DU_SCAN.hautPied, marginRight: PILE_DU_SCAN.retraitEntete },
  ligne: {
    minHeight: PILE_DU_SCAN.hauteurLigne,
    marginRight: PILE_DU_SCAN.retraitEntete,
    borderTopWidth: MESURES.filet,
    borderTopColor: COULEURS.bordure,
  },
  dernier: { justifyContent: 'center', gap: PILE_DU_SCAN.ecartTextes },
  etat: { flexShrink: 1 },
});
