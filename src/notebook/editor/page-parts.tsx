import { type ComponentProps, useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { BoutonContour } from '../../design/controls/buttons';
import { useNomDuChamp } from '../../design/controls/field-names';
import { SANS_CONTOUR, SUIT_LE_TEXTE } from '../../design/controls/fields';
import { DESSINE, useTexteAgrandi } from '../../design/controls/large-print';
import { MON_CARNET, NOTE_DU_CARNET } from '../../design/layout/notebook';
import { ChampDeTexte } from '../../design/pieces/ChampDeTexte';
import { Couverture } from '../../design/pieces/cover';
import { Text } from '../../design/pieces/Text';
import { CHOISIR_DANS_TES_PHOTOS } from '../../design/rules/photo-words';
import { COULEURS } from '../../design/tokens/colours';
import { ROLES } from '../../design/tokens/roles';
import { EN_TETE, ESPACES, MESURES } from '../../design/tokens/spacing';
import { TYPO } from '../../design/tokens/type';
import { PhotoAffichee } from '../../phone/pictures/picture';
import type { LivreEnBase } from '../../store/rules/records';
import { ligneDeLaCarteDeLaPage } from '../rules/wording';
import { PhotoPerdue, usePhotoPerdue } from '../screens/lost-photo';
import { ZoneDeLecture } from '../voice/ZoneDeLecture';
import type { BrouillonDeTrace } from './draft';
import { Lien, LienChanger } from './links';

const MOTS = {
  passage: { placeholder: 'Recopie le passage', nom: 'Le passage' },
  note: { placeholder: 'Ce que tu en penses', nom: 'Ta note' },
  mot: { placeholder: 'Un mot pour t’en souvenir…', nom: 'Un mot pour t’en souvenir' },
  legende: { placeholder: 'Une légende, si tu veux', nom: 'La légende' },
  repere: { placeholder: 'p. 41, chapitre 3…', nom: 'Repère' },
  horodatage: { placeholder: '1 h 12', nom: 'Horodatage' },
  photo: 'La photo de la page',
  reprendre: 'Reprendre',
  photographier: 'Photographier la page',
  reenregistrer: 'Réenregistrer',
} as const;

const { pageBlanche, voix } = MON_CARNET;
const PROPORTIONS_D_UNE_PAGE = 3 / 4;

type Champ = ComponentProps<typeof ChampDeTexte>;

/** Words written straight on the paper; the field grows with them. */
export function ChampDeLaPage({ style, ...champ }: Champ) {
  return <ChampDeTexte multiline scrollEnabled={false} {...champ} style={[styles.champ, style]} />;
}

export function PassageRecopie(champ: Omit<Champ, 'nom'>) {
  return (
    <View>
      <Text aria-hidden allowFontScaling={false} style={styles.guillemet}>
        «
      </Text>
      <ChampDeLaPage {...MOTS.passage} {...champ} style={styles.passage} />
    </View>
  );
}

/** The paper grows with the note, and always keeps a free line under it. */
export function NoteSurLaPage(champ: Omit<Champ, 'nom'>) {
  const reglure = pageBlanche.reglure * useWindowDimensions().fontScale;
  const [ecrites, setEcrites] = useState(0);
  const lignes = Math.max(pageBlanche.lignesMinNote, ecrites + 1);
  const hauts = Array.from({ length: lignes }, (_, ligne) => (ligne + 1) * reglure - MESURES.filet);
  return (
    <View style={{ minHeight: lignes * reglure }}>
      {hauts.map((top) => (
        <View key={top} style={[styles.reglure, { top }]} />
      ))}
      <View style={styles.marge} />
      <Text aria-hidden allowFontScaling={false} style={styles.g}>
        g
      </Text>
      <ChampDeLaPage
        {...MOTS.note}
        {...champ}
        onLayout={({ nativeEvent }) => setEcrites(Math.round(nativeEvent.layout.height / reglure))}
        // A touch on the empty lines is a touch on the note.
        style={[styles.note, { minHeight: (pageBlanche.lignesMinNote - 1) * reglure }]}
      />
    </View>
  );
}

interface ProprietesDeLaPhoto {
  entree: BrouillonDeTrace;
  onLegende: (texte: string) => void;
  onPhotographier: () => void;
  onChoisir: () => void;
}

export function PhotoSurLaPage({ entree, onLegende, onPhotographier, onChoisir }: ProprietesDeLaPhoto) {
  return (
    <>
      {entree.photo ? (
        <View>
          <Tirage key={entree.photo} adresse={entree.photo} />
          <Lien libelle={MOTS.reprendre} onPress={onPhotographier} style={styles.aGauche} />
        </View>
      ) : (
        <View style={styles.sansPhoto}>
          <BoutonContour libelle={MOTS.photographier} picto="appareilPhoto" onPress={onPhotographier} />
          <BoutonContour libelle={CHOISIR_DANS_TES_PHOTOS} picto="carnetPhoto" onPress={onChoisir} />
        </View>
      )}
      <ChampDeLaPage {...MOTS.legende} value={entree.texte} onChangeText={onLegende} style={styles.legende} />
    </>
  );
}

function Tirage({ adresse }: { adresse: string }) {
  const [proportions, setProportions] = useState(PROPORTIONS_D_UNE_PAGE);
  const [perdue, perdre] = usePhotoPerdue(adresse);
  const image = [styles.image, { aspectRatio: proportions }];
  return (
    <View style={styles.tirage}>
      {perdue ? (
        <View style={image}>
          <PhotoPerdue dite taillePicto={NOTE_DU_CARNET.photo.picto} />
        </View>
      ) : (
        <PhotoAffichee
          adresse={adresse}
          aria-label={MOTS.photo}
          resizeMode="cover"
          onCharge={({ largeur, hauteur }) => setProportions(largeur / hauteur || PROPORTIONS_D_UNE_PAGE)}
          onEchec={perdre}
          style={image}
        />
      )}
    </View>
  );
}

interface ProprietesDeLaVoix {
  entree: BrouillonDeTrace;
  titre?: string;
  onMot: (texte: string) => void;
  onReenregistrer?: () => void;
}

export function VoixSurLaPage({ entree, titre, onMot, onReenregistrer }: ProprietesDeLaVoix) {
  const maxHeight = voix.lignesDuMot * TYPO.motDeLaVoix.lineHeight * useWindowDimensions().fontScale;
  return (
    <>
      <ChampDeLaPage
        {...MOTS.mot}
        scrollEnabled
        value={entree.texte}
        onChangeText={onMot}
        style={[TYPO.motDeLaVoix, { maxHeight }]}
      />
      <View>
        <ZoneDeLecture son={entree.son} onde={entree.onde} dureeSon={entree.dureeSon} titre={titre} />
        {onReenregistrer && <Lien libelle={MOTS.reenregistrer} onPress={onReenregistrer} style={styles.aGauche} />}
      </View>
    </>
  );
}

export function Repere({ audio, valeur, onChange }: { audio: boolean; valeur: string; onChange: (v: string) => void }) {
  const { nom: libelle, placeholder } = audio ? MOTS.horodatage : MOTS.repere;
  const nom = useNomDuChamp(libelle);
  return (
    <View style={styles.repere}>
      <Text aria-hidden={!nom.etiquette} {...nom.etiquette} style={styles.nomDuRepere}>
        {libelle}
      </Text>
      <ChampDeTexte
        nom={nom}
        placeholder={placeholder}
        autoCapitalize="none"
        value={valeur}
        onChangeText={onChange}
        style={styles.champDuRepere}
      />
    </View>
  );
}

export function CarteDuLivre({ livre, onChanger }: { livre: LivreEnBase; onChanger?: () => void }) {
  const agrandi = useTexteAgrandi();
  const ligne = ligneDeLaCarteDeLaPage(livre);
  const changer = onChanger && <LienChanger titre={livre.titre} onPress={onChanger} />;
  return (
    <View style={styles.carte}>
      <Couverture livre={livre} largeur={pageBlanche.dos} avecTitre={false} initiale />
      <View style={styles.textesDeLaCarte}>
        <Text numberOfLines={agrandi ? undefined : 1} style={styles.titreDeLaCarte}>
          {livre.titre}
        </Text>
        {ligne !== '' && (
          <Text numberOfLines={1} style={styles.ligneDeLaCarte}>
            {ligne}
          </Text>
        )}
        {agrandi && changer}
      </View>
      {!agrandi && changer}
    </View>
  );
}

const styles = StyleSheet.create({
  champ: { ...SANS_CONTOUR, ...SUIT_LE_TEXTE, padding: 0, color: COULEURS.textePrincipal, textAlignVertical: 'top' },
  aGauche: { alignSelf: 'flex-start' },
  // The sign stands in the middle of a line that is twice as high as its ink.
  guillemet: {
    ...TYPO.guillemetPageBlanche,
    ...DESSINE,
    marginTop: pageBlanche.hauteurGuillemet - TYPO.guillemetPageBlanche.lineHeight + ESPACES.moyen,
    color: ROLES.marque,
  },
  passage: { ...TYPO.citationPageBlanche, minHeight: 3 * TYPO.citationPageBlanche.lineHeight },
  reglure: { position: 'absolute', left: 0, right: 0, height: MESURES.filet, backgroundColor: COULEURS.reglure },
  marge: {
    position: 'absolute',
    top: 0,
    bottom: 0,
    left: pageBlanche.marge,
    width: MESURES.filet,
    backgroundColor: COULEURS.margeDuCahier,
  },
  g: {
    ...TYPO.gPageBlanche,
    ...DESSINE,
    position: 'absolute',
    width: pageBlanche.marge,
    color: ROLES.marque,
    textAlign: 'center',
  },
  note: { ...TYPO.notePageBlanche, marginLeft: pageBlanche.marge + pageBlanche.ecartTexteNote },
  tirage: {
    padding: pageBlanche.bordPhoto,
    borderWidth: MESURES.filet,
    borderColor: COULEURS.filetPhotoCollee,
    backgroundColor: COULEURS.fondCarte,
  },
  image: { width: '100%', backgroundColor: COULEURS.fondPhotoAbsente },
  sansPhoto: {
    minHeight: pageBlanche.hauteurSansPhoto,
    justifyContent: 'center',
    gap: pageBlanche.ecartBoutonsPhoto,
    padding: ESPACES.grand,
    borderWidth: MESURES.filet,
    borderColor: COULEURS.filetPhotoCollee,
  },
  legende: TYPO.legendePageBlanche,
  repere: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: pageBlanche.ecartRepere,
    borderBottomWidth: MESURES.filet,
    borderBottomColor: COULEURS.filetChamp,
  },
  nomDuRepere: { ...TYPO.nomDuRepere, color: COULEURS.texteSecondaire },
  champDuRepere: {
    ...TYPO.champDuRepere,
    ...SANS_CONTOUR,
    flex: 1,
    minWidth: 0,
    minHeight: EN_TETE.zoneTactile,
    padding: 0,
    color: COULEURS.textePrincipal,
  },
  carte: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: pageBlanche.ecartCarte,
    paddingVertical: pageBlanche.padCarte.vertical,
    paddingHorizontal: pageBlanche.padCarte.cotes,
    borderRadius: MESURES.rayonCarte,
    borderWidth: MESURES.filet,
    borderColor: COULEURS.filetNote,
    backgroundColor: COULEURS.fondCarte,
  },
  textesDeLaCarte: { flex: 1, gap: pageBlanche.ecartTextesCarte },
  titreDeLaCarte: { ...TYPO.titreDuPlateau, color: COULEURS.textePrincipal },
  ligneDeLaCarte: { ...TYPO.ligneCarteDuLivre, color: COULEURS.texteSecondaire },
});
