import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { AvecPermissionCamera, QUALITE_D_UNE_PHOTO, useOuVaLaPhoto } from '../../design/controls/camera';
import { FenetreEntiere } from '../../design/controls/FenetreEntiere';
import { useTexteAgrandi } from '../../design/controls/large-print';
import { Icone } from '../../design/icons/Icone';
import { SCAN_VIDE, SCANNER } from '../../design/layout/add-and-scan';
import { MON_CARNET } from '../../design/layout/notebook';
import { BarreDEtatSurLeNoir } from '../../design/pages/page-frame';
import { direLEchec } from '../../design/pages/writing';
import { Pressable } from '../../design/pieces/Pressable';
import { Text } from '../../design/pieces/Text';
import { MOTS_DE_L_ECHEC } from '../../design/rules/failure-words';
import { CHOISIR_DANS_TES_PHOTOS } from '../../design/rules/photo-words';
import { APPAREIL } from '../../design/tokens/controls';
import { ESPACES, MESURES } from '../../design/tokens/spacing';
import { TYPO } from '../../design/tokens/type';
import { type Appareil, VueDeLaCamera } from '../../phone/pictures/camera';
import { jeterLaPhotoDuCache } from '../../store/files/photos-and-sounds';

const MOTS = {
  titre: 'Photographier une page',
  explication: 'L’appareil photo sert uniquement à garder cette page dans ton carnet.',
  promesse: (ouElleVa: string) => `La photo ${ouElleVa}.`,
  sansAppareil: 'Tu peux aussi choisir une photo déjà prise.',
  annuler: 'Annuler',
  pour: 'Pour ',
  aide: 'Cadre la page entière',
  prendre: 'Prendre la photo',
} as const;

const { appareil } = MON_CARNET;

interface Proprietes {
  /** The title of the book. */
  pour?: string;
  /** Given an empty address when no photo came. */
  onPrise: (adresse: string) => void;
  onAnnuler: () => void;
  onChoisirDansLesPhotos: () => void;
}

/** A window of its own: the screen that opened it stays beneath with its draft, out of the tab bar's reach. */
export function AppareilDeLaPage(props: Proprietes) {
  const { onAnnuler, onChoisirDansLesPhotos } = props;
  const promesse = MOTS.promesse(useOuVaLaPhoto());
  return (
    <FenetreEntiere aria-label={MOTS.titre} onRequestClose={onAnnuler}>
      <AvecPermissionCamera
        role="appareilPhoto"
        titre={MOTS.titre}
        explication={`${MOTS.explication} ${promesse}`}
        secours={{ libelle: CHOISIR_DANS_TES_PHOTOS, explication: MOTS.sansAppareil, onPress: onChoisirDansLesPhotos }}
        onRenoncer={onAnnuler}
      >
        {(onPanne) => <Viseur {...props} promesse={promesse} onPanne={onPanne} />}
      </AvecPermissionCamera>
    </FenetreEntiere>
  );
}

interface ProprietesDuViseur extends Proprietes {
  promesse: string;
  onPanne: () => void;
}

function Viseur({ pour, promesse, onPrise, onAnnuler, onChoisirDansLesPhotos, onPanne }: ProprietesDuViseur) {
  const camera = useRef<Appareil>(null);
  const etat = useRef<'attend' | 'prete' | 'prend' | 'quittee'>('attend');
  const [enCours, setEnCours] = useState(false);
  const { top, bottom } = useSafeAreaInsets();
  const agrandi = useTexteAgrandi();
  useEffect(
    () => () => {
      etat.current = 'quittee';
    },
    [],
  );

  const prendre = async () => {
    if (etat.current !== 'prete' || !camera.current) return;
    etat.current = 'prend';
    setEnCours(true);
    const photo = await camera.current.prendre(QUALITE_D_UNE_PHOTO).catch(() => null);
    if (etat.current !== 'prend') return void jeterLaPhotoDuCache(photo);
    if (photo !== null) return onPrise(photo);
    onAnnuler();
    direLEchec(MOTS_DE_L_ECHEC.ecriture);
  };

  return (
    <View style={[styles.ecran, { paddingTop: top, paddingBottom: bottom }]}>
      <BarreDEtatSurLeNoir />
      <View style={styles.barre}>
        <Pressable role="button" hitSlop={appareil.debord} onPress={onAnnuler}>
          <Text style={styles.annuler}>{MOTS.annuler}</Text>
        </Pressable>
        {pour ? (
          <Text numberOfLines={1} style={styles.pour}>
            {MOTS.pour}
            <Text style={styles.titre}>{pour}</Text>
          </Text>
        ) : null}
      </View>
      <View style={styles.viseur}>
        <VueDeLaCamera
          ref={camera}
          style={StyleSheet.absoluteFill}
          onPrete={() => {
            if (etat.current === 'attend') etat.current = 'prete';
          }}
          onPanne={onPanne}
        />
        <View style={[styles.coin, styles.enHaut, styles.aGauche]} />
        <View style={[styles.coin, styles.enHaut, styles.aDroite]} />
        <View style={[styles.coin, styles.enBas, styles.aGauche]} />
        <View style={[styles.coin, styles.enBas, styles.aDroite]} />
        <Text style={styles.aide}>{MOTS.aide}</Text>
      </View>
      <Text style={styles.promesse}>{promesse}</Text>
      <View style={styles.bas}>
        <Pressable
          role="button"
          aria-label={CHOISIR_DANS_TES_PHOTOS}
          // The photo that comes closes this window, which an iPhone can't do under its picker.
          disabled={enCours}
          onPress={onChoisirDansLesPhotos}
          style={[styles.cote, styles.photos]}
        >
          <Icone role="carnetPhoto" couleur={SCAN_VIDE.encre} taille={appareil.bouton.icone} />
          {/* The shutter stays in the middle: enlarged words would have no room beside it. */}
          {!agrandi && <Text style={styles.motDesPhotos}>{CHOISIR_DANS_TES_PHOTOS}</Text>}
        </Pressable>
        <Pressable
          role="button"
          aria-label={MOTS.prendre}
          aria-busy={enCours}
          disabled={enCours}
          onPress={prendre}
          style={styles.anneau}
        >
          <View style={styles.pastille} />
        </Pressable>
        <View style={styles.cote} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  ecran: { flex: 1, backgroundColor: SCAN_VIDE.fondAppareil },
  barre: {
    minHeight: appareil.hauteurBarre,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: appareil.ecartBarre,
    paddingHorizontal: appareil.margeBarre,
  },
  annuler: { ...TYPO.annulerEnHaut, color: SCAN_VIDE.encre },
  pour: { ...TYPO.pourDuPlateau, lineHeight: TYPO.titreDuPlateau.lineHeight, flexShrink: 1, color: SCAN_VIDE.gris },
  titre: { ...TYPO.titreDuPlateau, color: SCAN_VIDE.encre },
  viseur: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    marginVertical: appareil.margeCadre.vertical,
    marginHorizontal: appareil.margeCadre.cotes,
    overflow: 'hidden',
  },
  coin: { position: 'absolute', width: appareil.coin, height: appareil.coin, borderColor: SCAN_VIDE.cuivre },
  enHaut: { top: 0, borderTopWidth: appareil.traitCoin },
  enBas: { bottom: 0, borderBottomWidth: appareil.traitCoin },
  aGauche: { left: 0, borderLeftWidth: appareil.traitCoin },
  aDroite: { right: 0, borderRightWidth: appareil.traitCoin },
  // On a veil: the page that is framed is as light as the words.
  aide: {
    ...TYPO.aideDuScan,
    paddingVertical: ESPACES.tresPetit,
    paddingHorizontal: ESPACES.moyen,
    borderRadius: MESURES.rayonPastille,
    backgroundColor: SCANNER.voileEcran,
    color: SCAN_VIDE.encre,
    textAlign: 'center',
  },
  promesse: {
    ...TYPO.precisionDuScan,
    paddingHorizontal: appareil.margeBas,
    color: SCAN_VIDE.gris,
    textAlign: 'center',
  },
  bas: {
    minHeight: appareil.hauteurBas,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: appareil.margeBas,
  },
  cote: { width: appareil.largeurCote },
  photos: {
    alignItems: 'center',
    gap: appareil.bouton.ecart,
    paddingVertical: appareil.bouton.pad,
    borderRadius: appareil.bouton.rayon,
    borderWidth: MESURES.filet,
    borderColor: SCAN_VIDE.pointilles,
  },
  motDesPhotos: { ...TYPO.motDuBoutonPhotos, color: SCAN_VIDE.encre, textAlign: 'center' },
  anneau: {
    width: APPAREIL.declencheur,
    height: APPAREIL.declencheur,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: APPAREIL.declencheur / 2,
    borderWidth: appareil.anneau,
    borderColor: SCAN_VIDE.encre,
  },
  pastille: {
    width: appareil.pastille,
    height: appareil.pastille,
    borderRadius: appareil.pastille / 2,
    backgroundColor: SCAN_VIDE.encre,
  },
});
