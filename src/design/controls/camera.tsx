import { type ReactNode, useEffect, useRef, useState } from 'react';
import { Keyboard, ScrollView, StyleSheet, View } from 'react-native';
import { suivreLEtat } from '../../phone/device/app-state';
import { ouvrirLesReglages } from '../../phone/device/links';
import { type Appareil, demanderLeDroit, lireLeDroit, VueDeLaCamera } from '../../phone/pictures/camera';
import type { Droit } from '../../phone/types';
import { useLecture } from '../../store/app/useLecture';
import { lesPhotosPartentEnLigne } from '../../store/backup/journal';
import { jeterLaPhotoDuCache } from '../../store/files/photos-and-sounds';
import type { RoleDIcone } from '../icons/glyphs';
import { Icone } from '../icons/Icone';
import { SCANNER } from '../layout/add-and-scan';
import { BarreDEtatSurLeNoir, usePleinEcran } from '../pages/page-frame';
import { useBasDeLEcran } from '../pages/useBasDeLEcran';
import { direLEchec } from '../pages/writing';
import { Pressable } from '../pieces/Pressable';
import { Text } from '../pieces/Text';
import { TitreQuiTient } from '../pieces/TitreQuiTient';
import { MOTS_DE_L_ECHEC } from '../rules/failure-words';
import { COULEURS, FIXES } from '../tokens/colours';
import { ANNEAU_DECLENCHEUR, APPAREIL, PERMISSION, RAYON_DECLENCHEUR } from '../tokens/controls';
import { ESPACES, MESURES } from '../tokens/spacing';
import { TYPO } from '../tokens/type';
import { BoutonContour, BoutonPlein } from './buttons';
import { useLignesAuPlus } from './large-print';
import { useRetourAndroid } from './motion';
import { useLecteurOccupe } from './reader-busy';
import { useGeste } from './useGeste';
import { useTitreDePage } from './useTitreDePage';

/** Enough to read a cover by, and light enough to keep. */
export const QUALITE_D_UNE_PHOTO = 0.7;

const MOTS = {
  annuler: 'Annuler',
  declencheur: 'Prendre la photo',
  sansPhoto: 'Tu peux enregistrer ce livre sans photo, et l’ajouter plus tard.',
  autoriser: 'Autoriser l’appareil photo',
  nePasAutoriser: 'Ne pas autoriser',
  refusee: 'L’appareil photo n’est pas accessible',
  reglages: 'Ouvrir les réglages',
  resteIci: 'reste sur ton téléphone',
  partEnLigne: 'est gardée sur ton téléphone et dans ta sauvegarde en ligne',
} as const;

/** What becomes of a photo that isn't taken yet: "La photo" is followed by it. */
export function useOuVaLaPhoto(): string {
  return useLecture(lesPhotosPartentEnLigne) ? MOTS.partEnLigne : MOTS.resteIci;
}

/** The round button of every camera screen. */
export function Declencheur({
  parle = MOTS.declencheur,
  enCours,
  onPress,
}: {
  parle?: string;
  enCours: boolean;
  onPress: () => void;
}) {
  return (
    <Pressable
      role="button"
      aria-label={parle}
      aria-busy={enCours}
      disabled={enCours}
      onPress={onPress}
      style={styles.declencheur}
    />
  );
}

interface ProprietesDeLAppareil {
  /** What to frame. */
  aide: string;
  titre: string;
  /** Given what becomes of the photo, as `useOuVaLaPhoto` says it. */
  explication: (ouElleVa: string) => string;
  /** The way out when the camera is refused for good. */
  retour: string;
  /** Given an empty address when no photo came. */
  onPrise: (adresse: string) => void;
  onAnnuler: () => void;
}

/** One photo, with the app's own camera. */
export function AppareilPhoto({ aide, titre, explication, retour, onPrise, onAnnuler }: ProprietesDeLAppareil) {
  useRetourAndroid(onAnnuler);
  // It takes the place of a form, which waits for the photo.
  useLecteurOccupe(true);
  useEffect(() => Keyboard.dismiss(), []);
  return (
    <AvecPermissionCamera
      role="appareilPhoto"
      titre={titre}
      explication={explication(useOuVaLaPhoto())}
      secours={{ libelle: retour, explication: MOTS.sansPhoto, onPress: onAnnuler }}
      onRenoncer={onAnnuler}
    >
      {(onPanne) => <Viseur aide={aide} onPrise={onPrise} onAnnuler={onAnnuler} onPanne={onPanne} />}
    </AvecPermissionCamera>
  );
}

interface ProprietesDuViseur extends Pick<ProprietesDeLAppareil, 'aide' | 'onPrise' | 'onAnnuler'> {
  onPanne: () => void;
}

function Viseur({ aide, onPrise, onAnnuler, onPanne }: ProprietesDuViseur) {
  const appareil = useRef<Appareil>(null);
  const etat = useRef<'attend' | 'prete' | 'prend' | 'quittee'>('attend');
  // Also while the camera wakes up: the button then says that a press would take nothing.
  const [enCours, setEnCours] = useState(true);
  const bas = useBasDeLEcran(ESPACES.tresGrand) + ESPACES.grand;

  useEffect(
    () => () => {
      etat.current = 'quittee';
    },
    [],
  );

  const prendre = async () => {
    if (etat.current !== 'prete' || !appareil.current) return;
    etat.current = 'prend';
    setEnCours(true);
    const photo = await appareil.current.prendre(QUALITE_D_UNE_PHOTO).catch(() => null);
    // The reader may have left meanwhile: a photo must not open anything then.
    if (etat.current !== 'prend') {
      jeterLaPhotoDuCache(photo);
      return;
    }
    if (photo !== null) return onPrise(photo);
    onAnnuler();
    direLEchec(MOTS_DE_L_ECHEC.ecriture);
  };

  return (
    <View style={[styles.appareil, usePleinEcran()]}>
      <BarreDEtatSurLeNoir />
      <VueDeLaCamera
        ref={appareil}
        style={StyleSheet.absoluteFill}
        onPrete={() => {
          if (etat.current !== 'attend') return;
          etat.current = 'prete';
          setEnCours(false);
        }}
        onPanne={onPanne}
      />
      <View style={styles.bandeau}>
        <Text numberOfLines={useLignesAuPlus(2)} style={styles.aide}>
          {aide}
        </Text>
      </View>
      <View style={[styles.barre, { paddingBottom: bas }]}>
        <Pressable role="button" onPress={onAnnuler} style={styles.annuler}>
          <Text style={styles.texteAnnuler}>{MOTS.annuler}</Text>
        </Pressable>
        <Declencheur enCours={enCours} onPress={prendre} />
        {/* As wide as the word on the left, so that the button stays in the middle. */}
        <View aria-hidden style={styles.contrepoids}>
          <Text style={styles.texteAnnuler}>{MOTS.annuler}</Text>
        </View>
      </View>
    </View>
  );
}

interface AccesALaCamera {
  droit: Droit;
  demander: () => void;
  /** The camera didn't start. It is tried again when the reader comes back to the app. */
  enPanne: boolean;
  onPanne: () => void;
}

/** Whether the app may use the camera, how to ask for it, and whether it works. */
export function useAccesALaCamera(): AccesALaCamera {
  const [droit, setDroit] = useState<Droit>('inconnu');
  const [enPanne, setEnPanne] = useState(false);
  const suivre = useGeste((lecture: Promise<Droit>) => lecture.then(setDroit, () => setDroit('refuse')));
  useEffect(() => {
    suivre(lireLeDroit());
    // The reader may come back from the phone's settings.
    return suivreLEtat((etat) => {
      if (etat !== 'active') return;
      setEnPanne(false);
      suivre(lireLeDroit());
    });
  }, []);
  return { droit, demander: () => suivre(demanderLeDroit()), enPanne, onPanne: () => setEnPanne(true) };
}

interface ProprietesDeLaPermission {
  role: RoleDIcone;
  titre: string;
  explication: string;
  secours: { libelle: string; explication: string; onPress: () => void };
  onRenoncer: () => void;
  /** Its camera tells `onPanne` when it can't start. */
  children: (onPanne: () => void) => ReactNode;
}

/** Asks in the app's own words before the phone does, then shows the camera screen. */
export function AvecPermissionCamera({
  role,
  titre,
  explication,
  secours,
  onRenoncer,
  children,
}: ProprietesDeLaPermission) {
  const { droit, demander, enPanne, onPanne } = useAccesALaCamera();

  if (droit === 'donne' && !enPanne) return children(onPanne);
  if (droit === 'inconnu') return <View style={[styles.page, styles.ecran]} />;
  if (droit !== 'demandable') return <EcranDeRefus droit={droit} secours={secours} onRenoncer={onRenoncer} />;
  return (
    <EcranDePermission role={role} titre={titre} explication={explication}>
      <BoutonPlein libelle={MOTS.autoriser} onPress={demander} style={styles.bouton} />
      <Renoncer libelle={MOTS.nePasAutoriser} onPress={onRenoncer} />
    </EcranDePermission>
  );
}

function Renoncer({ libelle, onPress }: { libelle: string; onPress: () => void }) {
  return (
    <Pressable role="button" onPress={onPress} style={styles.lien}>
      <Text style={styles.texteDuLien}>{libelle}</Text>
    </Pressable>
  );
}

interface ProprietesDuRefus extends Pick<ProprietesDeLaPermission, 'secours' | 'onRenoncer'> {
  droit: Droit;
}

/** Without the right, or with a camera that doesn't start. */
function EcranDeRefus({ droit, secours, onRenoncer }: ProprietesDuRefus) {
  return (
    <EcranDePermission refusee role="rejeter" titre={MOTS.refusee} explication={secours.explication}>
      <BoutonPlein libelle={secours.libelle} onPress={secours.onPress} style={styles.bouton} />
      {droit === 'refuse' && (
        <BoutonContour libelle={MOTS.reglages} onPress={ouvrirLesReglages} style={[styles.bouton, styles.reglages]} />
      )}
      {/* Not every phone has a back button. */}
      {secours.onPress !== onRenoncer && <Renoncer libelle={MOTS.annuler} onPress={onRenoncer} />}
    </EcranDePermission>
  );
}

interface ProprietesDeLEcran extends Pick<ProprietesDeLaPermission, 'role' | 'titre' | 'explication'> {
  refusee?: boolean;
  children: ReactNode;
}

function EcranDePermission({ role, titre, explication, refusee = false, children }: ProprietesDeLEcran) {
  return (
    <ScrollView style={styles.page} contentContainerStyle={styles.ecran}>
      <View style={styles.textes}>
        <View style={[styles.picto, refusee && styles.pictoRefuse]}>
          <Icone role={role} couleur={refusee ? COULEURS.destructif : undefined} />
        </View>
        <TitreQuiTient {...useTitreDePage(titre)} style={styles.titre}>
          {titre}
        </TitreQuiTient>
        <Text style={styles.explication}>{explication}</Text>
      </View>
      <View style={styles.boutons}>{children}</View>
    </ScrollView>
  );
}

/** What is framed may be as white as the words. */
const SUR_L_APERCU = {
  color: FIXES.surLaCamera,
  textShadowColor: FIXES.ombre,
  textShadowOffset: { width: 0, height: 0 },
  textShadowRadius: ESPACES.tresPetit,
} as const;

const styles = StyleSheet.create({
  appareil: { flex: 1, justifyContent: 'space-between', backgroundColor: COULEURS.fondCamera },
  bandeau: {
    paddingTop: ESPACES.maximum + APPAREIL.padBandeau,
    paddingHorizontal: APPAREIL.padBandeau,
    paddingBottom: ESPACES.grand,
    backgroundColor: SCANNER.voileEcran,
  },
  aide: { ...TYPO.texteAide, ...SUR_L_APERCU, textAlign: 'center' },
  barre: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingTop: ESPACES.grand,
    paddingHorizontal: APPAREIL.padBandeau,
    backgroundColor: SCANNER.voileEcran,
  },
  annuler: { paddingVertical: ESPACES.petit },
  texteAnnuler: { ...TYPO.texteRetour, ...SUR_L_APERCU },
  contrepoids: { opacity: 0 },
  declencheur: {
    width: APPAREIL.declencheur,
    height: APPAREIL.declencheur,
    borderRadius: RAYON_DECLENCHEUR,
    backgroundColor: FIXES.surLaCamera,
    boxShadow: [{ offsetX: 0, offsetY: 0, spreadDistance: APPAREIL.anneauDeclencheur, color: ANNEAU_DECLENCHEUR }],
  },

  page: { flex: 1, backgroundColor: COULEURS.fondPage },
  ecran: {
    flexGrow: 1,
    paddingHorizontal: MESURES.margeExterieure,
    paddingTop: PERMISSION.hautDeLEcran,
    paddingBottom: PERMISSION.basDeLEcran,
  },
  textes: { flexGrow: 1, paddingBottom: PERMISSION.espaceApresPicto },
  picto: {
    width: PERMISSION.taillePicto,
    height: PERMISSION.taillePicto,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: MESURES.filet,
    borderColor: COULEURS.bordure,
    borderRadius: PERMISSION.rayonPicto,
    backgroundColor: COULEURS.fondCarte,
    marginBottom: PERMISSION.espaceApresPicto,
  },
  pictoRefuse: { borderColor: COULEURS.destructif },
  titre: { ...TYPO.titreEcran, color: COULEURS.textePrincipal, marginBottom: PERMISSION.espaceApresTitre },
  explication: { ...TYPO.texteLecture, color: COULEURS.texteSecondaire },
  boutons: { gap: PERMISSION.ecartBoutons },
  bouton: { minHeight: PERMISSION.hauteurBouton },
  reglages: { borderColor: COULEURS.bordure },
  lien: { minHeight: PERMISSION.hauteurBouton, alignItems: 'center', justifyContent: 'center' },
  texteDuLien: { ...TYPO.libelleBouton, color: COULEURS.texteSecondaire },
});
