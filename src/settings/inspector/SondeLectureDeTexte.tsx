import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { BoutonContour } from '../../design/controls/buttons';
import { choisirUneImage } from '../../design/controls/pickers';
import { ATELIER } from '../../design/layout/wishes-and-menus';
import { Text } from '../../design/pieces/Text';
import { MESURES } from '../../design/tokens/spacing';
import { cadrerUneCouverture, leScannerEstLa } from '../../notebook/reading/document-scanner';
import {
  laBriqueDImageEstLa,
  laLectureDePhotoEstPossible,
  laLectureDeTexteEstLa,
  lireUneImage,
  type PhotoLue,
  refaireLImage,
  SENS_D_UNE_ETAGERE,
} from '../../notebook/reading/image-text';
import { languesEnClair, SIGNES_D_UNE_LIGNE_DE_RECOPIER } from '../../notebook/rules/page-text';
import { SYSTEME } from '../../phone/device/system';
import { PhotoAffichee } from '../../phone/pictures/picture';
import { jeterLaPhotoDuCache } from '../../store/files/photos-and-sounds';
import { messageDe } from '../../store/rules/texts';
import { LigneDeSonde, SONDE } from './probe-pieces';

const MOTS = {
  photo: 'Lire une photo',
  etagere: 'Lire une étagère',
  cadrer: 'Cadrer puis lire',
  enCours: 'Lecture…',
  annule: '2. Annulé.',
  effacer: 'Effacer les images',
  aide: '« Lire une photo » : choisis la photo d’une page de livre. « Lire une étagère » : choisis la photo d’une étagère, compte toi-même les tranches, et note combien de titres sont lus dans chaque sens. « Cadrer puis lire » : vise une page, garde-la, puis regarde le texte lu. Essaie aussi une page ou une étagère en arabe. Le cadre vert montre chaque ligne lue sur la photo ; « | » marque une ligne couchée. Touche « Effacer les images » à la fin. Rien ne part du téléphone, et rien n’est écrit dans ta bibliothèque.',
} as const;

const LIGNES_MONTREES = 40;

type Genre = 'photo' | 'etagere' | 'cadrer';
type LectureDeLaSonde = PhotoLue & { nom: string; adresse: string };
type Issue = { annulee?: true; erreur?: string; lectures?: LectureDeLaSonde[] };

const presente = (la: boolean) => (la ? 'présente' : 'ABSENTE');

/** Each picture that it makes or receives is added to `images`, for the caller to delete. */
async function essayerDeLire(genre: Genre, images: string[]): Promise<Issue> {
  try {
    const photo = await (genre === 'cadrer' ? cadrerUneCouverture() : choisirUneImage());
    if (!photo) return { annulee: true };
    images.push(photo);
    const lectures: LectureDeLaSonde[] = [];
    for (const { nom, degres } of SENS_D_UNE_ETAGERE.slice(0, genre === 'etagere' ? undefined : 1)) {
      const copie = await refaireLImage(photo, degres);
      images.push(copie.adresse);
      lectures.push({ ...(await lireUneImage(copie)), nom, adresse: copie.adresse });
    }
    return { lectures };
  } catch (erreur) {
    return { erreur: messageDe(erreur) };
  }
}

function effacer(images: string[]): { effacees: number; total: number } {
  const total = images.length;
  return { total, effacees: images.splice(0).filter(jeterLaPhotoDuCache).length };
}

/** For the inspector: what this phone reads on a photo, line by line. */
export function SondeLectureDeTexte() {
  const [images] = useState<string[]>([]);
  const [enCours, setEnCours] = useState<Genre | null>(null);
  const [issue, setIssue] = useState<Issue | null>(null);
  const [bilan, setBilan] = useState<ReturnType<typeof effacer> | null>(null);
  const montree = useRef(true);
  useEffect(() => {
    montree.current = true;
    return () => {
      montree.current = false;
      effacer(images);
    };
  }, [images]);

  const lire = async (genre: Genre) => {
    effacer(images);
    setBilan(null);
    setIssue(null);
    setEnCours(genre);
    setIssue(await essayerDeLire(genre, images));
    setEnCours(null);
    if (!montree.current) effacer(images);
  };
  const genres: Genre[] = leScannerEstLa() ? ['photo', 'etagere', 'cadrer'] : ['photo', 'etagere'];
  const presences = [
    `1. La lecture : ${presente(laLectureDeTexteEstLa())} sur ce téléphone (android ${SYSTEME.version}).`,
    `   la brique d’image : ${presente(laBriqueDImageEstLa())} · le scanner : ${leScannerEstLa() ? 'présent' : 'absent'}`,
  ];
  return (
    <View style={SONDE.colonne}>
      <LigneDeSonde reussi={laLectureDeTexteEstLa()} texte={presences.join('\n')} />
      {laLectureDePhotoEstPossible() &&
        genres.map((genre) => (
          <BoutonContour
            key={genre}
            libelle={genre === enCours ? MOTS.enCours : MOTS[genre]}
            eteint={enCours !== null}
            onPress={() => lire(genre)}
          />
        ))}
      {issue?.annulee && <LigneDeSonde texte={MOTS.annule} />}
      {issue?.erreur !== undefined && <LigneDeSonde reussi={false} texte={`2. ERREUR : ${issue.erreur}`} />}
      {issue?.lectures?.map((lecture) => (
        <Lecture key={lecture.nom} titre={`2. ${lecture.nom}`} lecture={lecture} />
      ))}
      {issue && !issue.annulee && (
        <BoutonContour
          libelle={MOTS.effacer}
          onPress={() => {
            setBilan(effacer(images));
            setIssue(null);
          }}
        />
      )}
      {bilan && (
        <LigneDeSonde
          reussi={bilan.effacees === bilan.total}
          texte={`3. Effacées : ${bilan.effacees} sur ${bilan.total}.`}
        />
      )}
      <Text style={SONDE.aide}>{MOTS.aide}</Text>
    </View>
  );
}

const enPourCent = (part: number) => `${part * 100}%` as const;

function Lecture({ titre, lecture }: { titre: string; lecture: LectureDeLaSonde }) {
  const { adresse, largeur, hauteur, duree, resume } = lecture;
  const { lignes } = resume;
  const chiffres = [
    `${titre} : ${resume.blocs} bloc(s), ${lignes.length} ligne(s), lue(s) en ${(duree / 1000).toFixed(1)} s`,
    `   image : ${largeur} x ${hauteur}`,
    `   langues : ${languesEnClair(resume.langues)}`,
    `   couchées : ${resume.couchees}`,
    `   plus de ${SIGNES_D_UNE_LIGNE_DE_RECOPIER} signes : ${resume.tropLongues} (la plus longue : ${resume.signesAuPlus})`,
  ];
  const textes = lignes
    .slice(0, LIGNES_MONTREES)
    .map(({ texte, couchee, langues }) => `${couchee ? '|' : '-'} ${texte}${langues.length ? `  [${langues}]` : ''}`);
  if (lignes.length > LIGNES_MONTREES) textes.push(`… et ${lignes.length - LIGNES_MONTREES} de plus`);
  return (
    <>
      <LigneDeSonde texte={chiffres.join('\n')} />
      {largeur > 0 && hauteur > 0 && (
        <View style={{ aspectRatio: largeur / hauteur }}>
          <PhotoAffichee
            adresse={adresse}
            aria-label={`${titre} : la photo lue, avec le cadre de chaque ligne`}
            resizeMode="stretch"
            style={StyleSheet.absoluteFill}
          />
          {lignes.map(({ texte, cadre }) => (
            <View
              key={`${cadre.gauche} ${cadre.haut} ${texte}`}
              style={[
                styles.cadre,
                {
                  left: enPourCent(cadre.gauche / largeur),
                  top: enPourCent(cadre.haut / hauteur),
                  width: enPourCent(cadre.largeur / largeur),
                  height: enPourCent(cadre.hauteur / hauteur),
                },
              ]}
            />
          ))}
        </View>
      )}
      <LigneDeSonde texte={textes.join('\n')} />
    </>
  );
}

const styles = StyleSheet.create({
  cadre: { position: 'absolute', borderWidth: MESURES.filet, borderColor: ATELIER.reussite },
});
