import { useCallback, useEffect, useRef, useState } from 'react';
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { BoutonContour } from '../../design/controls/buttons';
import { AppareilPhoto } from '../../design/controls/camera';
import { Champ, ErreurDeChamp } from '../../design/controls/fields';
import { useLignesAuPlus } from '../../design/controls/large-print';
import { choisirUneImage } from '../../design/controls/pickers';
import {
  FeuilleBasse,
  PiedDeFeuille,
  QuitterSansEnregistrer,
  useDerniere,
  useHauteurLibreDeLaFeuille,
} from '../../design/controls/sheets';
import { useGeste } from '../../design/controls/useGeste';
import { FICHE_LIVRE } from '../../design/layout/book-page';
import { ecrire } from '../../design/pages/writing';
import { PhotoEnGrand, ROLE_D_UNE_IMAGE_A_TOUCHER } from '../../design/pieces/cover';
import { MessageTemporaire } from '../../design/pieces/messages';
import { Text } from '../../design/pieces/Text';
import { LienSobre } from '../../design/pieces/text-pieces';
import { COULEURS } from '../../design/tokens/colours';
import { ROLES } from '../../design/tokens/roles';
import { ESPACES, MESURES } from '../../design/tokens/spacing';
import { TYPO } from '../../design/tokens/type';
import { PhotoAffichee } from '../../phone/pictures/picture';
import { tenter } from '../../store/app/attempt';
import { useLecture } from '../../store/app/useLecture';
import { histoireDeLExemplaire, jeLAiDeNouveau, jeNeLAiPlus, raconterLExemplaire } from '../../store/books/copies';
import { garderLaPhoto, jeterLesPhotos, nomDePhotoDeDedicace } from '../../store/files/photos-and-sounds';
import type { LivreEnBase } from '../../store/rules/records';
import { entreGuillemets } from '../../store/rules/texts';
import {
  type BrouillonDuDepart,
  type BrouillonDuRecit,
  brouillonDeLExemplaire,
  type DepartDeLExemplaire,
  departDuBrouillon,
  histoireDuBrouillon,
  leBrouillonDeLExemplaireAChange,
  leDepartAChange,
  ligneDeLExemplaire,
  lirePlusChezMoi,
  MENTION_PLUS_CHEZ_MOI,
  MOT_DE_L_EXEMPLAIRE_AU_PLUS,
  MOTS_DE_L_EXEMPLAIRE,
  MOTS_DU_DEPART,
  phraseDeLEncart,
  phraseDuRetour,
  raisonDuDepart,
} from '../rules/copy-story';

const MOTS = {
  exemple: 'Pour mes 30 ans',
  continuer: 'Continuer',
  photoPerdue: 'La photo n’a pas pu être gardée. Essaie de la reprendre.',
  pasEnregistre: 'Cet exemplaire n’a pas pu être enregistré.',
  pasParti: 'Ce livre n’a pas pu quitter ta bibliothèque.',
  modifier: 'Modifier l’histoire de cet exemplaire',
  enGrand: 'La dédicace. L’ouvrir en grand',
  fermerLaDedicace: 'Fermer la dédicace',
  deNouveau: 'Je l’ai de nouveau',
  deNouveauParle: 'Je l’ai de nouveau. Il revient dans Mes livres et sur ses étagères',
} as const;

type Feuille = 'raconter' | 'quitter' | 'partir' | 'quitterLeDepart' | null;

const SANS_MOT: BrouillonDuDepart = { mot: '', faute: '' };

/**
 * What the page knows and does of the reader's copy. The page holds it, so that a story half told outlives
 * the camera, which takes the place of everything else.
 */
export function useCetExemplaire(livre: Pick<LivreEnBase, 'id' | 'plusChezMoi'>, onChange?: () => void) {
  const stockee = useLecture(() => histoireDeLExemplaire(livre.id), [livre.id]);
  const histoire = stockee?.histoire ?? null;
  const dedicace = stockee?.dedicace ?? '';
  const parti = lirePlusChezMoi(livre.plusChezMoi);

  const [feuille, setFeuille] = useState<Feuille>(null);
  const [brouillon, setBrouillon] = useState<BrouillonDuRecit | null>(null);
  const [depart, setDepart] = useState<BrouillonDuRecit | null>(null);
  const [faute, setFaute] = useState('');
  const [appareil, setAppareil] = useState(false);
  const [enGrand, setEnGrand] = useState(false);
  const [partir, setPartir] = useState<BrouillonDuDepart | null>(null);
  const [retour, setRetour] = useState<{ depart: DepartDeLExemplaire | null; places: number } | null>(null);
  const [range, setRange] = useState(false);
  const photos = usePhotosEnAttente();

  const fermer = () => {
    photos.oublier();
    setFeuille(null);
    setBrouillon(null);
    setDepart(null);
    setFaute('');
  };
  const fermerLeDepart = () => {
    setFeuille(null);
    setPartir(null);
  };
  const changerLaPhoto = (adresse: string) => {
    if (adresse !== '') setBrouillon((actuel) => actuel && { ...actuel, dedicace: adresse });
  };

  return {
    livre,
    histoire,
    dedicace,
    parti,
    feuille,
    brouillon,
    depart,
    faute,
    appareil,
    enGrand,
    partir,
    retour,
    range,
    setFeuille,
    setBrouillon,
    setEnGrand,
    setPartir,

    // The story.
    raconter() {
      const telle = brouillonDeLExemplaire(histoire, dedicace);
      setBrouillon(telle);
      setDepart(telle);
      setFaute('');
      setFeuille('raconter');
    },
    demanderDeQuitter() {
      if (brouillon && depart && leBrouillonDeLExemplaireAChange(depart, brouillon)) setFeuille('quitter');
      else fermer();
    },
    fermer,
    enregistrer() {
      if (!brouillon) return;
      const racontee = histoireDuBrouillon(brouillon, histoire);
      if (!racontee.ok) {
        setFaute(racontee.erreur);
        return;
      }
      let photo = brouillon.dedicace;
      if (photo !== '' && photo !== depart?.dedicace) {
        photo = photos.garder(photo);
        if (photo === '') {
          setFaute(MOTS.photoPerdue);
          return;
        }
        // The file has moved: should the book refuse it, another try finds it where it is now.
        setBrouillon({ ...brouillon, dedicace: photo });
      }
      const ecrite = tenter(() => raconterLExemplaire(livre.id, { histoire: racontee.histoire, dedicace: photo }));
      if (!ecrite.ok) {
        setFaute(MOTS.pasEnregistre);
        return;
      }
      photos.confier(photo);
      jeterLesPhotos(ecrite.photos);
      fermer();
      onChange?.();
    },

    // Its photo.
    photographier() {
      setFeuille(null);
      setAppareil(true);
    },
    revenirDeLAppareil(adresse: string) {
      setAppareil(false);
      changerLaPhoto(adresse);
      setFeuille('raconter');
    },
    async choisir() {
      changerLaPhoto(await choisirUneImage());
    },

    // The copy leaves, and comes back.
    ouvrirLeDepart() {
      setPartir(SANS_MOT);
      setFeuille('partir');
    },
    demanderDeQuitterLeDepart() {
      if (partir && leDepartAChange(SANS_MOT, partir)) setFeuille('quitterLeDepart');
      else fermerLeDepart();
    },
    fermerLeDepart,
    enregistrerLeDepart() {
      if (!partir) return;
      if (!tenter(() => jeNeLAiPlus(livre.id, departDuBrouillon(partir).depart)).ok) {
        setPartir({ ...partir, faute: MOTS.pasParti });
        return;
      }
      fermerLeDepart();
      setRetour(null);
      setRange(true);
      onChange?.();
    },
    revenir() {
      const revenu = ecrire(() => jeLAiDeNouveau(livre.id));
      if (!revenu.ok) return;
      setRange(false);
      setRetour({ depart: parti, places: revenu.places });
      onChange?.();
    },
    annulerLeRetour() {
      setRetour(null);
      const tel = retour?.depart;
      if (tel && ecrire(() => jeNeLAiPlus(livre.id, tel)).ok) onChange?.();
    },
    annulerLeRange() {
      setRange(false);
      if (ecrire(() => jeLAiDeNouveau(livre.id)).ok) onChange?.();
    },
    // A message counts its time again when it is given another function.
    oublierLeRetour: useCallback(() => setRetour(null), []),
    oublierLeRange: useCallback(() => setRange(false), []),
  };
}

export type EtatDeLExemplaire = ReturnType<typeof useCetExemplaire>;

/** Photos kept among the lasting ones for a story that isn't stored yet. They go with it when it is given up. */
function usePhotosEnAttente() {
  const gardees = useRef<string[]>([]);
  const oublier = useGeste(() => {
    jeterLesPhotos(gardees.current);
    gardees.current = [];
  });
  useEffect(() => oublier, []);
  return {
    oublier,
    /** Its lasting address; empty when it can't be kept. */
    garder(adresse: string): string {
      if (gardees.current.includes(adresse)) return adresse;
      const gardee = garderLaPhoto(adresse, null, nomDePhotoDeDedicace());
      if (gardee !== '') gardees.current.push(gardee);
      return gardee;
    },
    /** The book has it now. */
    confier(adresse: string) {
      gardees.current = gardees.current.filter((gardee) => gardee !== adresse);
    },
  };
}

interface Proprietes {
  etat: EtatDeLExemplaire;
}

// ---------------------------------------------------------------------------
// On the page
// ---------------------------------------------------------------------------

/** How the copy came, on one line. */
export function HistoireDeLExemplaire({ etat }: Proprietes) {
  const ligne = ligneDeLExemplaire(etat.histoire);
  if (ligne === '') return null;
  return (
    <Pressable
      role="button"
      aria-label={ligne}
      accessibilityHint={MOTS.modifier}
      onPress={etat.raconter}
      style={({ pressed }) => [styles.histoire, pressed && styles.appuye]}
    >
      <Text style={styles.texteDeLHistoire}>{ligne}</Text>
    </Pressable>
  );
}

export function MotEtPhotoDeLExemplaire({ etat }: Proprietes) {
  const mot = etat.histoire?.mot.trim() ?? '';
  const { dedicace } = etat;
  const lignes = useLignesAuPlus(etiquette.lignesDuMot);
  if (mot === '' && dedicace === '') return null;
  return (
    <View style={styles.motEtPhoto}>
      {dedicace !== '' && (
        <Pressable {...ROLE_D_UNE_IMAGE_A_TOUCHER} aria-label={MOTS.enGrand} onPress={() => etat.setEnGrand(true)}>
          <PhotoAffichee adresse={dedicace} resizeMode="cover" style={styles.photo} />
        </Pressable>
      )}
      {mot !== '' && (
        <Pressable
          role="button"
          aria-label={entreGuillemets(mot)}
          accessibilityHint={MOTS.modifier}
          onPress={etat.raconter}
          style={({ pressed }) => [styles.plein, pressed && styles.appuye]}
        >
          <Text numberOfLines={lignes} style={styles.mot}>
            {entreGuillemets(mot)}
          </Text>
        </Pressable>
      )}
      <DedicaceEnGrand uri={etat.enGrand ? dedicace : ''} onFermer={() => etat.setEnGrand(false)} />
    </View>
  );
}

function DedicaceEnGrand({ uri, onFermer }: { uri: string; onFermer: () => void }) {
  return <PhotoEnGrand uri={uri} fermer={MOTS.fermerLaDedicace} onFermer={onFermer} />;
}

/** At the top of the page of a book that has left home. */
export function EncartDuDepart({ etat }: Proprietes) {
  const { parti } = etat;
  if (!parti) return null;
  const raison = raisonDuDepart(parti);
  return (
    <View style={styles.encart}>
      <View accessible role="group" aria-label={phraseDeLEncart(parti)}>
        <Text style={styles.titreDeLEncart}>{MENTION_PLUS_CHEZ_MOI}</Text>
        {raison !== '' && <Text style={styles.raison}>{raison}</Text>}
        {parti.mot !== '' && <Text style={[styles.mot, styles.motDuDepart]}>{parti.mot}</Text>}
      </View>
      <LienSobre libelle={MOTS.deNouveau} parle={MOTS.deNouveauParle} onPress={etat.revenir} />
    </View>
  );
}

// ---------------------------------------------------------------------------
// Its sheets
// ---------------------------------------------------------------------------

export function FeuillesDeLExemplaire({ etat }: Proprietes) {
  return (
    <>
      <FeuilleRaconter etat={etat} />
      <QuitterSansEnregistrer
        visible={etat.feuille === 'quitter'}
        libelleAnnuler={MOTS.continuer}
        onQuitter={etat.fermer}
        onRester={() => etat.setFeuille('raconter')}
      />
      <FeuilleJeNeLAiPlus etat={etat} />
      <QuitterSansEnregistrer
        visible={etat.feuille === 'quitterLeDepart'}
        libelleAnnuler={MOTS.continuer}
        onQuitter={etat.fermerLeDepart}
        onRester={() => etat.setFeuille('partir')}
      />
    </>
  );
}

function FeuilleRaconter({ etat }: Proprietes) {
  const brouillon = useDerniere(etat.brouillon);
  if (!brouillon) return null;
  return (
    <FeuilleBasse
      visible={etat.feuille === 'raconter' && etat.brouillon !== null}
      titre={MOTS_DE_L_EXEMPLAIRE.titre}
      sousTitre={MOTS_DE_L_EXEMPLAIRE.sousTitre}
      onFermer={etat.demanderDeQuitter}
    >
      <Recit etat={etat} brouillon={brouillon} />
      <PiedDeFeuille libelleAction="Enregistrer" onAnnuler={etat.demanderDeQuitter} onAction={etat.enregistrer} />
    </FeuilleBasse>
  );
}

function Recit({ etat, brouillon }: Proprietes & { brouillon: BrouillonDuRecit }) {
  const hauteur = useHauteurLibreDeLaFeuille();
  const { auMoins, pied } = exemplaire.feuille;
  return (
    <ScrollView
      keyboardShouldPersistTaps="handled"
      style={[styles.recit, hauteur !== null && { maxHeight: Math.max(auMoins, hauteur - pied) }]}
      contentContainerStyle={styles.contenuDuRecit}
    >
      <Text role="heading" aria-level={2} style={[styles.titre, styles.premierTitre]}>
        {MOTS_DE_L_EXEMPLAIRE.mot}
      </Text>
      <Champ
        lignes={3}
        parle={MOTS_DE_L_EXEMPLAIRE.mot}
        invitation={MOTS.exemple}
        auPlus={MOT_DE_L_EXEMPLAIRE_AU_PLUS}
        valeur={brouillon.mot}
        onChange={(mot) => etat.setBrouillon({ ...brouillon, mot })}
      />
      <Text role="heading" aria-level={2} style={styles.titre}>
        {MOTS_DE_L_EXEMPLAIRE.photo}
      </Text>
      {brouillon.dedicace !== '' && (
        <View style={styles.vignetteEtLien}>
          <View accessible role="img" aria-label={MOTS_DE_L_EXEMPLAIRE.photo}>
            <PhotoAffichee adresse={brouillon.dedicace} resizeMode="cover" style={styles.vignette} />
          </View>
          <LienSobre
            libelle={MOTS_DE_L_EXEMPLAIRE.retirerLaPhoto}
            onPress={() => etat.setBrouillon({ ...brouillon, dedicace: '' })}
          />
        </View>
      )}
      <View style={styles.boutonsDeLaPhoto}>
        <BoutonContour
          picto="photo"
          libelle={MOTS_DE_L_EXEMPLAIRE.prendre}
          onPress={etat.photographier}
          style={styles.plein}
        />
        <BoutonContour
          picto="phototheque"
          libelle={MOTS_DE_L_EXEMPLAIRE.choisir}
          onPress={etat.choisir}
          style={styles.plein}
        />
      </View>
      <ErreurDeChamp texte={etat.faute} />
    </ScrollView>
  );
}

function FeuilleJeNeLAiPlus({ etat }: Proprietes) {
  const partir = useDerniere(etat.partir);
  if (!partir) return null;
  return (
    <FeuilleBasse
      visible={etat.feuille === 'partir' && etat.partir !== null}
      titre={MOTS_DU_DEPART.titre}
      sousTitre={MOTS_DU_DEPART.sousTitre}
      onFermer={etat.demanderDeQuitterLeDepart}
    >
      <Champ
        lignes={3}
        libelle={MOTS_DU_DEPART.mot}
        invitation={MOTS_DU_DEPART.exemple}
        auPlus={MOT_DE_L_EXEMPLAIRE_AU_PLUS}
        erreur={partir.faute}
        valeur={partir.mot}
        onChange={(mot) => etat.setPartir({ mot, faute: '' })}
      />
      <PiedDeFeuille
        libelleAction="Enregistrer"
        onAnnuler={etat.demanderDeQuitterLeDepart}
        onAction={etat.enregistrerLeDepart}
      />
    </FeuilleBasse>
  );
}

/** Drawn in place of the whole page. */
export function AppareilDeLaDedicace({ etat }: Proprietes) {
  return (
    <AppareilPhoto
      aide="Cadre la dédicace."
      titre="Photographier la dédicace"
      explication="La photo de la dédicace reste sur ton téléphone et n’est envoyée nulle part."
      retour="Revenir à la fiche"
      onPrise={etat.revenirDeLAppareil}
      onAnnuler={() => etat.revenirDeLAppareil('')}
    />
  );
}

// ---------------------------------------------------------------------------
// What can be undone
// ---------------------------------------------------------------------------

/** `bas`: from the bottom of the view that holds the message. */
type ProprietesDuMessage = Proprietes & { bas?: number };

export function MessageDuDepart({ etat, bas }: ProprietesDuMessage) {
  return (
    <MessageTemporaire
      visible={etat.range}
      texte={MOTS_DU_DEPART.message}
      action={MOTS_DU_DEPART.annuler}
      onAction={etat.annulerLeRange}
      onFini={etat.oublierLeRange}
      bas={bas}
    />
  );
}

export function MessageDuRetour({ etat, bas }: ProprietesDuMessage) {
  const { retour } = etat;
  return (
    <MessageTemporaire
      visible={retour !== null}
      texte={retour ? phraseDuRetour(retour.places) : ''}
      action={MOTS_DU_DEPART.annuler}
      onAction={etat.annulerLeRetour}
      onFini={etat.oublierLeRetour}
      bas={bas}
    />
  );
}

const { exemplaire, etiquette } = FICHE_LIVRE;

const styles = StyleSheet.create({
  plein: { flex: 1 },
  appuye: { backgroundColor: COULEURS.fondNote },

  histoire: {
    justifyContent: 'center',
    minHeight: FICHE_LIVRE.editions.ligne,
    paddingVertical: FICHE_LIVRE.editions.airDeLaLigne,
    borderBottomWidth: MESURES.filet,
    borderBottomColor: COULEURS.bordure,
  },
  texteDeLHistoire: { ...TYPO.valeurDeFait, color: COULEURS.texteSecondaire },

  motEtPhoto: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: etiquette.ecartPhoto,
    paddingVertical: etiquette.apresLeMot,
    borderBottomWidth: MESURES.filet,
    borderBottomColor: COULEURS.bordure,
  },
  photo: { width: etiquette.photo, height: etiquette.photo, borderRadius: etiquette.rayonPhoto },
  mot: { ...etiquette.mot, color: COULEURS.textePrincipal },

  encart: {
    marginBottom: exemplaire.encart.apres,
    // The link at its foot has room of its own.
    paddingTop: exemplaire.encart.padV,
    paddingHorizontal: exemplaire.encart.padH,
    borderRadius: exemplaire.encart.rayon,
    backgroundColor: COULEURS.fondEncart,
  },
  titreDeLEncart: { ...TYPO.titreDeLEncart, color: COULEURS.textePrincipal },
  raison: { ...TYPO.detailLivre, color: COULEURS.texteSecondaire },
  motDuDepart: { marginTop: exemplaire.avantLeMot },

  // A little wider than what it holds, or it would cut the outline of a field in use.
  recit: { marginBottom: ESPACES.grand, marginHorizontal: -exemplaire.margeDeLaZone },
  contenuDuRecit: { paddingHorizontal: exemplaire.margeDeLaZone },
  titre: {
    ...TYPO.titreSection,
    marginTop: exemplaire.feuille.avantUnTitre,
    marginBottom: exemplaire.feuille.sousUnTitre,
    color: ROLES.titreSection,
    textTransform: 'uppercase',
  },
  premierTitre: { marginTop: 0 },
  vignetteEtLien: { flexDirection: 'row', alignItems: 'center', gap: exemplaire.ecartMotVignette },
  vignette: { width: exemplaire.vignette, height: exemplaire.vignette, borderRadius: exemplaire.rayonVignette },
  boutonsDeLaPhoto: {
    flexDirection: 'row',
    gap: exemplaire.ecartDesBoutonsPhoto,
    marginTop: exemplaire.avantLeBouton,
  },
});
