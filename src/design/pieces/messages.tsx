import { useEffect, useRef } from 'react';
import { Animated, type StyleProp, StyleSheet, useWindowDimensions, View, type ViewStyle } from 'react-native';
import { dureeVoulue, lecteurDEcran } from '../../phone/device/accessibility';
import { SYSTEME } from '../../phone/device/system';
import { enPhrases } from '../../store/rules/texts';
import { useTexteAgrandi } from '../controls/large-print';
import { useApparition, useReglageDuTelephone } from '../controls/motion';
import { APRES_LE_TITRE, useAnnonce } from '../controls/useAnnonce';
import { Icone } from '../icons/Icone';
import { CONNEXION } from '../layout/first-launch';
import { useBasRecouvert } from '../pages/above-a-bar';
import { useHautDesBoutons } from '../pages/above-the-buttons';
import { COULEURS } from '../tokens/colours';
import { MESSAGES, MOUVEMENT } from '../tokens/controls';
import { SOULIGNEMENT_LIEN } from '../tokens/roles';
import { ESPACES, MESURES } from '../tokens/spacing';
import { TYPO } from '../tokens/type';
import { Pressable } from './Pressable';
import { useAnnulationOfferte } from './pending-undo';
import { Text } from './Text';

const DANS_UN_NAVIGATEUR = SYSTEME.nom === 'web';

interface ProprietesDeLAlerte {
  titre?: string;
  texte: string;
  /** Said aloud as it shows, and each time it changes. */
  annoncer?: boolean;
  action?: string;
  onAction?: () => void;
  style?: StyleProp<ViewStyle>;
}

/** A refusal, an error or a warning, which stays in the page. */
export function Alerte({ titre, texte, annoncer: aDire = false, action, onAction, style }: ProprietesDeLAlerte) {
  useAnnonce(aDire && texte && enPhrases([titre, texte]));
  const premiereLigne = titre ? CONNEXION.typo.titreDeLAlerte : TYPO.texteAide;
  const { fontScale } = useWindowDimensions();
  return (
    <View role="alert" style={[styles.alerte, style]}>
      <Icone
        role="info"
        couleur={COULEURS.textePrincipal}
        taille={MESSAGES.taillePictoAlerte}
        cadre={MESSAGES.taillePictoAlerte}
        style={{ height: premiereLigne.lineHeight * fontScale }}
      />
      <View style={styles.textesDeLAlerte}>
        {titre ? <Text style={styles.titre}>{titre}</Text> : null}
        <Text style={styles.texte}>{texte}</Text>
        {action && onAction && (
          <Pressable
            role="link"
            aria-label={action}
            hitSlop={MESSAGES.margeDuLienAlerte}
            onPress={onAction}
            style={styles.lien}
          >
            <Text style={styles.texteDuLien}>{action}</Text>
          </Pressable>
        )}
      </View>
    </View>
  );
}

/** A short answer inside a sheet, which takes it away again. */
export function MessageDansLaFeuille({ texte, style }: { texte: string; style?: StyleProp<ViewStyle> }) {
  useAnnonce(texte);
  return (
    <View role="alert" style={[styles.boite, styles.sansAction, style]}>
      <Text style={styles.message}>{texte}</Text>
    </View>
  );
}

export function useLecteurDEcran(): boolean {
  return useReglageDuTelephone('lecteur', lecteurDEcran);
}

interface ProprietesDuMessage {
  visible: boolean;
  texte: string;
  action?: string;
  onAction?: () => void;
  /** The time ran out, and the reader let it. Another function starts the time again. */
  onFini?: () => void;
  /** From the bottom of the view that holds it, or from the phone's navigation bar where that covers it. */
  bas?: number;
  duree?: number;
}

/** Floats near the bottom for a while. Its owner hides it, whether its action was taken or its time ran out. */
export function MessageTemporaire({
  visible,
  texte,
  action = '',
  onAction,
  onFini,
  bas = 0,
  duree,
}: ProprietesDuMessage) {
  const { monte, progres, reduit } = useApparition(visible, MOUVEMENT.message);
  const lecteur = useLecteurDEcran();
  const agrandi = useTexteAgrandi();
  useAnnulationOfferte(visible && action !== '');
  const recouvert = useBasRecouvert();
  const hautDesBoutons = useHautDesBoutons();

  useEffect(() => {
    if (!visible) return;
    const avecAction = lecteur ? MESSAGES.dureeAvecActionEtLecteur : MESSAGES.dureeAvecAction;
    const usuelle = duree ?? (action ? avecAction : MESSAGES.duree);
    const finir = () => onFini?.();
    let temps = setTimeout(finir, usuelle);
    let attendu = true;
    dureeVoulue(usuelle).then((voulue) => {
      if (!attendu || voulue <= usuelle) return;
      clearTimeout(temps);
      temps = setTimeout(finir, voulue);
    });
    return () => {
      attendu = false;
      clearTimeout(temps);
    };
  }, [visible, action, duree, lecteur, onFini]);

  // Said after the title of the page that the reader comes back to. In a browser its live region tells of it.
  useAnnonce(!DANS_UN_NAVIGATEUR && visible && texte && enPhrases([texte, action]), APRES_LE_TITRE);

  // The owner may forget its words at once: the message leaves with those it had.
  const dernier = useRef({ texte, action });
  if (visible || texte) dernier.current = { texte, action };
  if (!monte) return null;

  const descente = progres.interpolate({ inputRange: [0, 1], outputRange: [MOUVEMENT.message.decalage, 0] });
  return (
    <Animated.View
      role="alert"
      aria-live={DANS_UN_NAVIGATEUR ? 'polite' : undefined}
      style={[
        styles.boite,
        styles.flottante,
        !dernier.current.action && styles.sansAction,
        agrandi && styles.enColonne,
        {
          bottom: Math.max(bas, hautDesBoutons) + recouvert,
          opacity: progres,
          transform: reduit ? [] : [{ translateY: descente }],
          // Undone twice by a quick hand, the same thing would come back twice.
          pointerEvents: visible ? 'auto' : 'none',
        },
      ]}
    >
      <Text style={styles.message}>{dernier.current.texte}</Text>
      {dernier.current.action ? (
        <Pressable role="button" onPress={onAction} style={[styles.action, agrandi && styles.actionDessous]}>
          <Text style={styles.texteDeLAction}>{dernier.current.action}</Text>
        </Pressable>
      ) : null}
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  alerte: {
    flexDirection: 'row',
    gap: MESSAGES.ecartPictoAlerte,
    padding: ESPACES.moyen,
    borderWidth: MESURES.filet,
    borderColor: COULEURS.filetNote,
    borderRadius: MESURES.rayonCarte,
    backgroundColor: COULEURS.fondNote,
  },
  textesDeLAlerte: { flex: 1 },
  titre: {
    ...CONNEXION.typo.titreDeLAlerte,
    color: COULEURS.textePrincipal,
    marginBottom: MESSAGES.avantLeLienAlerte,
  },
  texte: { ...TYPO.texteAide, color: COULEURS.textePrincipal },
  lien: { alignSelf: 'flex-start', marginTop: MESSAGES.avantLeLienAlerte },
  texteDuLien: { ...TYPO.lienResultat, ...SOULIGNEMENT_LIEN, color: COULEURS.textePrincipal },

  boite: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    minHeight: MESSAGES.hauteurMessage,
    paddingLeft: ESPACES.grand,
    paddingRight: ESPACES.tresPetit,
    borderRadius: MESURES.rayonBoutonEtMenu,
    backgroundColor: COULEURS.textePrincipal,
  },
  sansAction: { paddingRight: ESPACES.grand },
  enColonne: { flexDirection: 'column', alignItems: 'stretch', paddingRight: ESPACES.grand },
  actionDessous: { alignSelf: 'flex-end', marginRight: -ESPACES.petit },
  flottante: { position: 'absolute', left: MESURES.margeExterieure, right: MESURES.margeExterieure },
  message: {
    ...TYPO.texteMessage,
    flexGrow: 1,
    flexShrink: 1,
    color: COULEURS.texteInverse,
    paddingVertical: ESPACES.petit,
  },
  action: { paddingVertical: ESPACES.moyen, paddingHorizontal: ESPACES.petit },
  texteDeLAction: {
    ...TYPO.libelleBouton,
    color: COULEURS.texteInverse,
    textDecorationLine: 'underline',
    textDecorationColor: COULEURS.texteInverse,
  },
});
