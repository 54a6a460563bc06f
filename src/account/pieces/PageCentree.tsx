import type { ReactNode } from 'react';
import { ScrollView, type StyleProp, StyleSheet, type TextStyle, View } from 'react-native';
import { useTexteAgrandi } from '../../design/controls/large-print';
import { useTitreDePage } from '../../design/controls/useTitreDePage';
import { LienRetour } from '../../design/icons/Icone';
import { CONNEXION, EX_LIBRIS, PREMIER_LANCEMENT, SAUVEGARDE_EN_LIGNE } from '../../design/layout/first-launch';
import { PAGE } from '../../design/pages/page-frame';
import { useBasDeLEcran } from '../../design/pages/useBasDeLEcran';
import { TitreQuiTient } from '../../design/pieces/TitreQuiTient';
import { COULEURS } from '../../design/tokens/colours';
import { ROLES } from '../../design/tokens/roles';
import { EN_TETE, ESPACES, MESURES } from '../../design/tokens/spacing';
import { TYPO } from '../../design/tokens/type';

interface ProprietesDeLaBarre {
  /** Without it the bar only keeps its place, so that the dashes of a way never move. */
  retour?: string;
  onRetour?: () => void;
  aDroite?: ReactNode;
  filet?: boolean;
}

/** The top of the pages of the account and of the first launch. */
export function BarreDuHaut({ retour, onRetour, aDroite, filet = false }: ProprietesDeLaBarre) {
  const enGrand = useTexteAgrandi();
  return (
    <View style={[styles.barre, enGrand && styles.surDeuxLignes, filet && styles.filet]}>
      {retour && onRetour && (
        <LienRetour libelle={retour} lignes={enGrand ? 2 : 1} onPress={onRetour} style={styles.retour} />
      )}
      {aDroite}
    </View>
  );
}

interface Proprietes {
  /** Stays above what scrolls. */
  enTete?: ReactNode;
  marge?: number;
  /** At the very bottom of what scrolls. */
  pied?: ReactNode;
  /** Stays below what scrolls. */
  bouton?: ReactNode;
  children: ReactNode;
}

/** One column, a little above the middle of the screen; it scrolls when it is too long for it. */
export function PageCentree({
  enTete,
  marge = SAUVEGARDE_EN_LIGNE.premiere.marge,
  pied,
  bouton,
  children,
}: Proprietes) {
  const bas = useBasDeLEcran(EX_LIBRIS.hautSousLaBarre);
  return (
    <View style={PAGE.ecran}>
      {enTete ?? <View style={styles.barreDEtat} />}
      <ScrollView
        automaticallyAdjustKeyboardInsets
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={[styles.page, { paddingHorizontal: marge, paddingBottom: bouton ? 0 : bas }]}
      >
        <View style={styles.dessus} />
        {children}
        <View style={styles.dessous} />
        {pied}
      </ScrollView>
      {bouton && (
        <View style={{ paddingTop: ESPACES.moyen, paddingHorizontal: marge, paddingBottom: bas }}>{bouton}</View>
      )}
    </View>
  );
}

export function Titre({ children, style }: { children: string; style?: StyleProp<TextStyle> }) {
  // A question mark must not end up alone on its line.
  return (
    <TitreQuiTient {...useTitreDePage(children)} style={[TEXTES.titre, style]}>
      {children.replace(' ?', '\u00A0?')}
    </TitreQuiTient>
  );
}

const { premiere } = SAUVEGARDE_EN_LIGNE;

/** What such a column is made of; each keeps its distance from the one above. */
export const TEXTES = StyleSheet.create({
  surtitre: {
    ...TYPO.titreSection,
    color: ROLES.titreSection,
    textAlign: 'center',
    textTransform: 'uppercase',
    marginBottom: EX_LIBRIS.ecartSousExLibris,
  },
  titre: { ...TYPO.titreFiche, alignSelf: 'stretch', color: COULEURS.textePrincipal, textAlign: 'center' },
  phrase: {
    ...TYPO.texteAvantCamera,
    color: COULEURS.texteSecondaire,
    textAlign: 'center',
    marginTop: EX_LIBRIS.ecartAvantLaPhrase,
  },
  libelle: {
    ...TYPO.libelleChamp,
    color: COULEURS.texteSecondaire,
    textAlign: 'center',
    marginTop: EX_LIBRIS.ecartAvantLeChamp,
  },
  note: { ...TYPO.texteAide, color: COULEURS.texteSecondaire, textAlign: 'center', marginTop: ESPACES.moyen },
});

export const BLOCS = StyleSheet.create({
  auMilieu: { alignSelf: 'center' },
  alerte: { marginTop: premiere.avantLAlerte },
  bouton: { minHeight: EX_LIBRIS.hauteurBouton, marginTop: premiere.avantLeBouton },
  autreBouton: { minHeight: EX_LIBRIS.hauteurBouton, marginTop: PREMIER_LANCEMENT.choix.ecart },
  lien: { marginTop: premiere.sousLeBouton },
});

const styles = StyleSheet.create({
  barreDEtat: { height: EN_TETE.barreEtat },
  barre: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: ESPACES.grand,
    minHeight: EN_TETE.barreEtat + CONNEXION.enTete,
    paddingTop: EN_TETE.barreEtat,
    paddingHorizontal: CONNEXION.margeEnTete,
  },
  surDeuxLignes: { flexWrap: 'wrap', rowGap: 0 },
  filet: { borderBottomWidth: MESURES.filet, borderBottomColor: COULEURS.bordure },
  retour: { alignSelf: 'center' },
  page: { flexGrow: 1 },
  dessus: { flexGrow: EX_LIBRIS.partEnHaut, minHeight: PREMIER_LANCEMENT.sousLesTraits },
  dessous: { flexGrow: EX_LIBRIS.partEnBas },
});
