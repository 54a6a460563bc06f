import { type ReactNode, useContext } from 'react';
import { Pressable, type StyleProp, StyleSheet, Text, type TextStyle, View, type ViewStyle } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { BoutonContour, BoutonPlein } from '../../design/controls/buttons';
import { ErreurDeChamp } from '../../design/controls/fields';
import { useLignesAuPlus } from '../../design/controls/large-print';
import { Icone } from '../../design/icons/Icone';
import { CARTE_DU_SCAN, PILE_DU_SCAN } from '../../design/layout/add-and-scan';
import { COULEURS } from '../../design/tokens/colours';
import { ROLES, SOULIGNEMENT_LIEN } from '../../design/tokens/roles';
import { EN_TETE, MESURES } from '../../design/tokens/spacing';
import { TYPO } from '../../design/tokens/type';
import { ChargementG } from '../../shell/brand/marks';
import type { Refus } from '../../store/rules/records';
import { MOTS_DU_LIVRE_TROUVE, PHRASE_DE_LA_MEME_EDITION } from '../rules/entry-wording';
import { compteDesPhotos, intituleDesLivresLus, VOIR_LES_LIVRES } from '../rules/photo-wording';
import { type EditionDejaLa, echecDeLAjout, phraseDuLivreDejaLa } from '../rules/scan';

/** What stands at the bottom keeps clear of the phone's own bar, even a high one. */
export function useBasDeLEcran(bas: number): number {
  return Math.max(bas, useContext(SafeAreaInsetsContext)?.bottom ?? 0);
}

interface ProprietesDeLaCroix {
  parle: string;
  /** Size of the drawn cross, in a zone that a finger finds. */
  dessin: number;
  encre?: string;
  eteinte?: boolean;
  onPress: () => void;
  style?: StyleProp<ViewStyle>;
}

export function Croix({
  parle,
  dessin,
  encre = COULEURS.textePrincipal,
  eteinte = false,
  onPress,
  style,
}: ProprietesDeLaCroix) {
  return (
    <Pressable role="button" aria-label={parle} disabled={eteinte} onPress={onPress} style={[styles.croix, style]}>
      <Icone role="fermer" couleur={eteinte ? COULEURS.pictoEteint : encre} taille={dessin} />
    </Pressable>
  );
}

/** A word about a book that was found: it is there already, or wished for. */
export function PastilleContour({ libelle, style }: { libelle: string; style?: StyleProp<ViewStyle> }) {
  return (
    <View style={[styles.pastille, style]}>
      <Text style={styles.libelleDeLaPastille}>{libelle}</Text>
    </View>
  );
}

interface ProprietesDeLEchec {
  refus: Refus | null;
  /** Without it the reader can't try again from here. */
  onReessayer?: () => void;
}

/** Why a book was not added. */
export function EchecDeLAjout({ refus, onReessayer }: ProprietesDeLEchec) {
  const echec = echecDeLAjout(refus);
  if (!echec) return null;
  return (
    <View aria-live="polite">
      <ErreurDeChamp texte={echec.phrase} />
      {echec.reessayer && onReessayer && <LienSouligne libelle="Réessayer" onPress={onReessayer} />}
    </View>
  );
}

interface ProprietesDuDejaLa {
  memeEdition: boolean;
  /** Those that the library has. */
  editions: readonly EditionDejaLa[];
  refus: Refus | null;
  /** None as long as nothing tells which edition it would be. */
  onAjouterLEdition?: (() => void) | undefined;
  onOuvrir: () => void;
  style: StyleProp<TextStyle>;
}

/** What can be done with a book that was found and is already there. */
export function DejaChezToi({ memeEdition, editions, refus, onAjouterLEdition, onOuvrir, style }: ProprietesDuDejaLa) {
  const ajouter = memeEdition ? undefined : onAjouterLEdition;
  const Ouvrir = ajouter ? BoutonContour : BoutonPlein;
  return (
    <>
      <Text style={style}>{memeEdition ? PHRASE_DE_LA_MEME_EDITION : phraseDuLivreDejaLa(editions)}</Text>
      <EchecDeLAjout refus={refus} />
      {ajouter && <BoutonPlein libelle={MOTS_DU_LIVRE_TROUVE.ajouterLEdition} onPress={ajouter} />}
      <Ouvrir libelle={MOTS_DU_LIVRE_TROUVE.ouvrir} onPress={onOuvrir} />
    </>
  );
}

interface ProprietesDuLien {
  libelle: string;
  parle?: string;
  onPress: () => void;
}

export function LienSouligne({ libelle, parle = libelle, onPress }: ProprietesDuLien) {
  return (
    <Pressable role="button" aria-label={parle} onPress={onPress} style={styles.lien}>
      <Text style={styles.texteDuLien}>{libelle}</Text>
    </Pressable>
  );
}

// ---------------------------------------------------------------------------
// The panel that fills while the camera reads
// ---------------------------------------------------------------------------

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
  return (
    <PanneauDePile
      surUnPied
      intitule={intituleDesLivresLus(livres)}
      aDroite={<Text style={styles.compte}>{compteDesPhotos(photos)}</Text>}
      action={onVoir && { libelle: VOIR_LES_LIVRES, onPress: onVoir }}
    >
      {dernier && (
        <View aria-live="polite" style={[styles.ligne, styles.dernier]}>
          <Text numberOfLines={uneLigne} style={STYLES_DE_LA_PILE.titre}>
            {dernier.titre || dernier.auteur}
          </Text>
          {dernier.titre !== '' && dernier.auteur !== '' && (
            <Text numberOfLines={uneLigne} style={STYLES_DE_LA_PILE.sous}>
              {dernier.auteur}
            </Text>
          )}
        </View>
      )}
      {etat !== '' && (
        <View aria-live="polite" style={[styles.ligne, STYLES_DE_LA_PILE.attente]}>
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
  croix: {
    alignItems: 'center',
    justifyContent: 'center',
    width: EN_TETE.zoneTactile,
    height: EN_TETE.zoneTactile,
  },
  pastille: {
    alignSelf: 'flex-start',
    paddingVertical: CARTE_DU_SCAN.padPastilleV,
    paddingHorizontal: CARTE_DU_SCAN.padPastilleH,
    borderWidth: MESURES.filet,
    borderColor: COULEURS.textePrincipal,
    borderRadius: CARTE_DU_SCAN.rayonPastille,
  },
  libelleDeLaPastille: { ...TYPO.pastilleContour, color: COULEURS.textePrincipal },
  lien: { alignSelf: 'flex-start', justifyContent: 'center', minHeight: EN_TETE.zoneTactile },
  texteDuLien: { ...TYPO.lienDeLaPile, ...SOULIGNEMENT_LIEN, color: ROLES.lien },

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
