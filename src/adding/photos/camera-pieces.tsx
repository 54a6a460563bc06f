import { useContext } from 'react';
import { StyleSheet, View } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { ChargementG } from '../../design/brand/marks';
import { Declencheur } from '../../design/controls/camera';
import { useTexteAgrandi } from '../../design/controls/large-print';
import { useAnnonce } from '../../design/controls/useAnnonce';
import { AJOUT, PHOTOGRAPHIER, SCAN_VIDE, SCANNER } from '../../design/layout/add-and-scan';
import { useBasDeLEcran } from '../../design/pages/useBasDeLEcran';
import { Pressable } from '../../design/pieces/Pressable';
import { Text } from '../../design/pieces/Text';
import { CHOISIR_DANS_TES_PHOTOS } from '../../design/rules/photo-words';
import { SOULIGNEMENT_LIEN } from '../../design/tokens/roles';
import { EN_TETE, ESPACES, MESURES } from '../../design/tokens/spacing';
import { TYPO } from '../../design/tokens/type';
import type { ModeDeLaPhoto } from '../../store/app/settings';
import {
  CONSIGNE_DE_L_ETAGERE,
  CONSIGNE_DE_LA_PILE,
  CONSIGNE_DE_LA_PRISE,
  compteDesPhotos,
  LECTURE_EN_COURS,
  LIBELLE_ANNULER,
  LIBELLE_TERMINE,
  NOTE_DE_L_ETAGERE,
  NOTE_DE_LA_PRISE,
  NOTE_LUE_SUR_LE_TELEPHONE,
  NOTE_LUE_SUR_LE_TELEPHONE_ET_EN_LIGNE,
  numeroDeLaPhoto,
  PRECISION_DE_LA_PRISE,
  photoQuiSeLit,
  phraseDeLaLectureRatee,
  pourLEtagere,
  REESSAYER_CETTE_PHOTO,
  reessayerLesPhotos,
} from '../rules/photo-wording';
import { BarreDeLAppareil, ChoixDuMode } from '../scanner/camera-frame';
import { PanneauDesLivresLus } from '../scanner/pile-panel';
import type { PileDesPhotos } from './usePileDesPhotos';

const FERMER_L_APPAREIL = 'Fermer l’appareil';

const MODES: readonly { mode: ModeDeLaPhoto; libelle: string }[] = [
  { mode: 'un', libelle: 'Un livre' },
  { mode: 'plusieurs', libelle: 'Plusieurs' },
];

/** What is photographed: a cover, or what feeds the pile. */
interface Prise {
  pile: PileDesPhotos | undefined;
  etagere: { nom: string } | null;
  couvertureEnLecture: boolean;
}

// ---------------------------------------------------------------------------
// At the top
// ---------------------------------------------------------------------------

interface ProprietesDeLaBarre extends Prise {
  mode: ModeDeLaPhoto;
  onMode: (mode: ModeDeLaPhoto) => void;
  onFermer: () => void;
}

export function BarreDeLaPrise({ pile, etagere, couvertureEnLecture, mode, onMode, onFermer }: ProprietesDeLaBarre) {
  const photos = pile?.photos ?? 0;
  if (etagere) return <BarreDeLEtagere photos={photos} onAnnuler={onFermer} />;
  return (
    <BarreDeLAppareil fermer={FERMER_L_APPAREIL} encre={SCAN_VIDE.encre} onFermer={onFermer} style={styles.barre}>
      <View style={styles.aDroite}>
        <ChoixDuMode
          parle="Combien de livres"
          modes={MODES}
          choisi={MODES.find((choix) => choix.mode === mode)}
          eteint={couvertureEnLecture}
          onChoisir={(choix) => onMode(choix.mode)}
        />
        {photos > 0 && (
          <Text aria-label={compteDesPhotos(photos)} style={[styles.mot, styles.compte]}>
            {photos}
          </Text>
        )}
      </View>
    </BarreDeLAppareil>
  );
}

function BarreDeLEtagere({ photos, onAnnuler }: { photos: number; onAnnuler: () => void }) {
  const haut = useContext(SafeAreaInsetsContext)?.top ?? 0;
  return (
    <View
      style={[styles.barre, styles.barreDeLEtagere, { minHeight: haut + SCAN_VIDE.hauteurBarre, paddingTop: haut }]}
    >
      <Pressable
        role="button"
        aria-label={`${LIBELLE_ANNULER}, fermer l’appareil`}
        onPress={onAnnuler}
        style={styles.annuler}
      >
        <Text style={styles.mot}>{LIBELLE_ANNULER}</Text>
      </Pressable>
      <Text aria-label={compteDesPhotos(photos)} style={styles.mot}>
        {numeroDeLaPhoto(photos)}
      </Text>
    </View>
  );
}

// ---------------------------------------------------------------------------
// In the middle
// ---------------------------------------------------------------------------

interface ProprietesDuMilieu extends Prise {
  /** The phone reads the spines itself. */
  surPlace: boolean;
  envoiAccorde: boolean;
  echec: string | null;
}

export function MilieuDeLaPrise({
  pile,
  etagere,
  couvertureEnLecture,
  surPlace,
  envoiAccorde,
  echec,
}: ProprietesDuMilieu) {
  useAnnonce(couvertureEnLecture && LECTURE_EN_COURS);
  if (couvertureEnLecture) {
    return (
      <View style={styles.milieu}>
        <Cadre {...PHOTOGRAPHIER.cadre} />
        <View style={[styles.textes, styles.attente]}>
          <ChargementG hauteur={PHOTOGRAPHIER.cadre.equerre} message={LECTURE_EN_COURS} />
          <Text style={styles.consigne}>{LECTURE_EN_COURS}</Text>
        </View>
      </View>
    );
  }
  if (!pile) {
    return (
      <View style={styles.milieu}>
        <Cadre {...PHOTOGRAPHIER.cadre} />
        <View style={styles.textes}>
          <Text style={styles.consigne}>{CONSIGNE_DE_LA_PRISE}</Text>
          <Text style={styles.precision}>{PRECISION_DE_LA_PRISE}</Text>
          {echec ? <Echec phrase={echec} /> : <Text style={styles.precision}>{NOTE_DE_LA_PRISE}</Text>}
        </View>
      </View>
    );
  }
  const pour = pourLEtagere(etagere?.nom);
  const note = surPlace
    ? envoiAccorde
      ? NOTE_LUE_SUR_LE_TELEPHONE_ET_EN_LIGNE
      : NOTE_LUE_SUR_LE_TELEPHONE
    : etagere
      ? NOTE_DE_L_ETAGERE
      : NOTE_DE_LA_PRISE;
  return (
    <View style={styles.milieu}>
      <Cadre {...PHOTOGRAPHIER.cadreDeLaPile} />
      <View style={[styles.textes, styles.textesDeLaPile]}>
        <Text style={styles.consigne}>{etagere ? CONSIGNE_DE_L_ETAGERE : CONSIGNE_DE_LA_PILE}</Text>
        {pour !== '' && (
          <Text numberOfLines={1} style={styles.precision}>
            {pour}
          </Text>
        )}
        {pile.entamee || !pile.echec ? (
          <Text style={styles.precision}>{note}</Text>
        ) : (
          <Echec phrase={phraseDeLaLectureRatee(pile.echec)} />
        )}
        {echec && <Echec phrase={echec} />}
      </View>
    </View>
  );
}

function Echec({ phrase }: { phrase: string }) {
  useAnnonce(phrase);
  return <Text style={[styles.precision, styles.echec]}>{phrase}</Text>;
}

/** Where to hold the book: four corners, which leave their place to long words. */
function Cadre({ largeur, hauteur }: { largeur: number; hauteur: number }) {
  return (
    <View aria-hidden style={{ width: largeur, height: hauteur, flexShrink: 1 }}>
      <View style={[styles.equerre, styles.enHautAGauche]} />
      <View style={[styles.equerre, styles.enHautADroite]} />
      <View style={[styles.equerre, styles.enBasAGauche]} />
      <View style={[styles.equerre, styles.enBasADroite]} />
    </View>
  );
}

// ---------------------------------------------------------------------------
// At the bottom
// ---------------------------------------------------------------------------

interface ProprietesDuPied extends Prise {
  /** Reads the last cover again; nothing when there is none to read. */
  onReessayer: (() => void) | undefined;
  /** The books show once the photo being taken has come. */
  bilanDemande: boolean;
  onVoirLesLivres: () => void;
  onChoisir: () => void;
  onPrendre: () => void;
}

export function PiedDeLaPrise({
  pile,
  etagere,
  couvertureEnLecture,
  onReessayer,
  bilanDemande,
  onVoirLesLivres,
  onChoisir,
  onPrendre,
}: ProprietesDuPied) {
  const bas = useBasDeLEcran(SCAN_VIDE.basEtagere);
  const quoi = etagere ? 'la rangée' : pile ? 'la pile' : 'la couverture';
  const enGrand = useTexteAgrandi();
  // Between two words in large print, the shutter has no room.
  const deuxLignes = enGrand && etagere !== null;
  const entamee = pile?.entamee ?? false;
  const peutTerminer = entamee && !bilanDemande;
  return (
    <>
      {pile && entamee && (
        <LivresLus pile={pile} photoAttendue={bilanDemande} onVoir={etagere ? undefined : onVoirLesLivres} />
      )}
      <View style={[styles.pied, { paddingBottom: bas }]}>
        {pile && pile.photosARelire > 0 && (
          <Lien libelle={reessayerLesPhotos(pile.photosARelire)} onPress={pile.relire} />
        )}
        {!pile && !couvertureEnLecture && onReessayer && <Lien libelle={REESSAYER_CETTE_PHOTO} onPress={onReessayer} />}
        <View style={[styles.rangee, deuxLignes && styles.surDeuxLignes]}>
          <Pressable
            role="button"
            disabled={couvertureEnLecture}
            onPress={onChoisir}
            style={[styles.cote, deuxLignes && styles.auDessus, enGrand && styles.entier]}
          >
            <Text style={[styles.mot, couvertureEnLecture && styles.motPale]}>{CHOISIR_DANS_TES_PHOTOS}</Text>
          </Pressable>
          <View style={couvertureEnLecture && styles.pale}>
            <Declencheur parle={`Prendre ${quoi} en photo`} enCours={couvertureEnLecture} onPress={onPrendre} />
          </View>
          {etagere ? (
            <Pressable
              role="button"
              disabled={!peutTerminer}
              onPress={onVoirLesLivres}
              style={[styles.cote, styles.coteDroit]}
            >
              <Text style={[styles.mot, !peutTerminer && styles.motPale]}>{LIBELLE_TERMINE}</Text>
            </Pressable>
          ) : (
            <View style={styles.cote} />
          )}
        </View>
      </View>
    </>
  );
}

interface ProprietesDesLivres {
  pile: PileDesPhotos;
  photoAttendue: boolean;
  onVoir: (() => void) | undefined;
}

function LivresLus({ pile, photoAttendue, onVoir }: ProprietesDesLivres) {
  const { tranches, photos, dernier, enLecture, rang, echec } = pile;
  const seLit = enLecture > 0 || photoAttendue;
  return (
    <PanneauDesLivresLus
      livres={tranches.length}
      photos={photos}
      dernier={dernier}
      etat={seLit ? photoQuiSeLit(rang) : echec ? phraseDeLaLectureRatee(echec) : ''}
      enLecture={seLit}
      onVoir={onVoir}
    />
  );
}

function Lien({ libelle, onPress }: { libelle: string; onPress: () => void }) {
  return (
    <Pressable role="button" onPress={onPress} style={styles.lien}>
      <Text style={styles.texteDuLien}>{libelle}</Text>
    </Pressable>
  );
}

const { equerre, trait } = PHOTOGRAPHIER.cadre;

const styles = StyleSheet.create({
  // Words must stay readable when the camera looks at a white page.
  barre: { backgroundColor: SCAN_VIDE.fond },
  barreDeLEtagere: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: MESURES.margeExterieure,
  },
  annuler: { justifyContent: 'center', minHeight: EN_TETE.zoneTactile },
  aDroite: { flexDirection: 'row', alignItems: 'center' },
  mot: { ...TYPO.libelleBouton, color: SCAN_VIDE.encre },
  motPale: { color: SCAN_VIDE.gris },
  compte: { width: PHOTOGRAPHIER.zoneDuCompte, textAlign: 'center' },

  milieu: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: PHOTOGRAPHIER.sousLeCadre,
    overflow: 'hidden',
    pointerEvents: 'none',
  },
  textes: {
    gap: PHOTOGRAPHIER.ecartPrecision,
    maxWidth: PHOTOGRAPHIER.largeurTexte + 2 * ESPACES.moyen,
    paddingVertical: ESPACES.petit,
    paddingHorizontal: ESPACES.moyen,
    borderRadius: MESURES.rayonCarte,
    backgroundColor: SCANNER.voileEcran,
  },
  textesDeLaPile: { maxWidth: PHOTOGRAPHIER.largeurTexteDeLaPile + 2 * ESPACES.moyen },
  attente: { alignItems: 'center', gap: ESPACES.petit },
  consigne: { ...TYPO.aideDuScan, color: SCAN_VIDE.encre, textAlign: 'center' },
  precision: { ...TYPO.precisionDuScan, color: SCAN_VIDE.encre, textAlign: 'center' },
  echec: { ...TYPO.aideDeLaPile },
  equerre: { position: 'absolute', width: equerre, height: equerre, borderColor: SCAN_VIDE.cuivre },
  enHautAGauche: { top: 0, left: 0, borderTopWidth: trait, borderLeftWidth: trait },
  enHautADroite: { top: 0, right: 0, borderTopWidth: trait, borderRightWidth: trait },
  enBasAGauche: { bottom: 0, left: 0, borderBottomWidth: trait, borderLeftWidth: trait },
  enBasADroite: { bottom: 0, right: 0, borderBottomWidth: trait, borderRightWidth: trait },

  lien: {
    alignSelf: 'center',
    justifyContent: 'center',
    minHeight: EN_TETE.zoneTactile,
    marginBottom: ESPACES.petit,
  },
  texteDuLien: { ...TYPO.lienDeLaPile, ...SOULIGNEMENT_LIEN, color: SCAN_VIDE.encre },
  pied: { paddingTop: ESPACES.grand, paddingHorizontal: MESURES.margeExterieure, backgroundColor: SCAN_VIDE.fond },
  rangee: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  pale: { opacity: AJOUT.opaciteEstompee },
  cote: {
    flexShrink: 1,
    justifyContent: 'center',
    width: PHOTOGRAPHIER.largeurChoisir,
    minHeight: EN_TETE.zoneTactile,
  },
  surDeuxLignes: { flexWrap: 'wrap' },
  auDessus: { width: '100%' },
  entier: { flexShrink: 0 },
  coteDroit: { alignItems: 'flex-end' },
});
