import type { Appareil } from './device';
import { CACHE, systemeDeFichiers } from './files';
import type { Ecran } from './views';

/** Where `plugins/picked-photo.ts` has Android put it: a phone's engine can't load the plugin itself. */
export const PHOTO_CHOISIE = { dossier: 'photo-choisie', enChemin: 'photo.part' };

interface Taille {
  width: number;
  height: number;
}

/** Only their first and last bytes are those of a picture: the phone alone would look further. */
const JPEG = { debut: Buffer.from('ffd8ffe000104a464946', 'hex'), fin: Buffer.from('ffd9', 'hex') };
const PNG = { debut: Buffer.from('89504e470d0a1a0a', 'hex'), fin: Buffer.from('0000000049454e44ae426082', 'hex') };

/** Just before its end, a picture of this phone tells its size. */
const LONGUEUR_DE_LA_TAILLE = 16;
const image = ({ debut, fin }: typeof JPEG, { width, height }: Taille, contenu: Uint8Array | string = '') =>
  Buffer.concat([
    debut,
    Buffer.from(contenu),
    Buffer.from(`${width} x ${height}`.padStart(LONGUEUR_DE_LA_TAILLE)),
    fin,
  ]);

/** Of any that the camera hasn’t taken. */
export const TAILLE_DES_AUTRES = { width: 1200, height: 1800 };

export function tailleDeLImage({ disque }: Appareil, adresse: string): Taille {
  const fin = disque.existe(adresse) ? disque.octets(adresse).slice(-LONGUEUR_DE_LA_TAILLE - PNG.fin.length) : [];
  const lue = / (\d+) x (\d+)/.exec(Buffer.from(fin).toString('latin1'));
  return lue ? { width: Number(lue[1]), height: Number(lue[2]) } : TAILLE_DES_AUTRES;
}

/** What a photo weighs once it is saved, its quality set as for a print. Smaller, it holds more to each pixel. */
const photoDe = (taille: Taille) =>
  image(JPEG, taille, Buffer.alloc(Math.round(6 * (taille.width * taille.height) ** 0.75)));

/** Every photo of the reader's says it, as older phones let apps read it. */
export const LIEU_D_UNE_PHOTO = 'rue du Temple';

/** In milliseconds. */
const OUVERTURE_D_UNE_PHOTO = 20;

export const nouvellePhoto = ({ disque }: Appareil) => disque.deposer('photo.jpg', image(JPEG, TAILLE_DES_AUTRES));
export const nouvelleCapture = ({ disque }: Appareil) => disque.deposer('capture.png', image(PNG, TAILLE_DES_AUTRES));

/** The sensor's whole picture, upright: far more than the view shows. */
const PHOTO_ENTIERE = { width: 3000, height: 4000 };
const DUREE_D_UNE_PHOTO = 900;
const COPIE_D_UNE_PHOTO = 300;

/** In milliseconds, for a photo that the phone keeps on the web. */
export const ARRIVEE_D_UNE_PHOTO = 10_000;

/** A new activity is handed what was picked before it is in front, and does what the app's plugin tells it to. */
export function recevoirLaPhotoChoisie(appareil: Appareil): void {
  const { disque, horloge, photoChoisie } = appareil;
  if (!photoChoisie) return;
  appareil.photoChoisie = null;
  const { FileSystemDirectory, FileSystemFile } = systemeDeFichiers(disque);
  const dossier = `${CACHE}${PHOTO_CHOISIE.dossier}`;
  new FileSystemDirectory(dossier).create();
  const enChemin = new FileSystemFile(`${dossier}/${PHOTO_CHOISIE.enChemin}`);
  enChemin.create({ overwrite: true });
  horloge.apres(ARRIVEE_D_UNE_PHOTO, () => {
    // The app has picked another since, and thrown its folder away.
    if (!disque.existe(enChemin.uri)) return;
    disque.ecrire(enChemin.uri, photoChoisie);
    enChemin.moveSync(new FileSystemFile(`${dossier}/photo.jpg`));
  });
}

/** The native halves of Expo's camera, picker, image tools and photo library. */
export function modulesDesImages(appareil: Appareil, ecran: Ecran) {
  const { disque, fenetres, horloge } = appareil;
  const camera = appareil.droit('camera');
  /** Until it answers, the picker takes every other wish for one that was given up. */
  let ouvert = false;
  const choisir = async () => {
    if (ouvert) return { canceled: true, assets: null };
    ouvert = true;
    const octets = image(JPEG, TAILLE_DES_AUTRES, LIEU_D_UNE_PHOTO);
    if (!appareil.reglages.finieDansLesPhotos) {
      // The picker copies what was picked before it tells of it.
      await new Promise<void>((copiee) => horloge.apres(COPIE_D_UNE_PHOTO, copiee));
      ouvert = false;
      return { canceled: false, assets: [{ uri: disque.deposer('photo.jpg', octets) }] };
    }
    // It answers to the activity that it was opened from, and to no other.
    appareil.photoChoisie = octets;
    return new Promise<never>(() => {});
  };
  const lancer = fenetres ? () => fenetres.choisir('the photo picker', choisir) : choisir;

  /** A photo needs its time, and never comes once its camera is gone. On a full phone it can't be written. */
  function takePicture(this: { nativeTag: number }, { pictureRef }: { pictureRef?: boolean }) {
    return new Promise((donner, refuser) => {
      horloge.apres(DUREE_D_UNE_PHOTO, () => {
        if (!ecran.toutes().some(({ tag }) => tag === this.nativeTag)) return;
        try {
          if (appareil.reglages.cameraEnPanne) throw new Error('Failed to capture image');
          const uri = disque.deposer('photo.jpg', image(JPEG, PHOTO_ENTIERE));
          donner({ ...PHOTO_ENTIERE, ...(pictureRef ? { release() {} } : { uri }) });
        } catch (erreur) {
          refuser(erreur);
        }
      });
    });
  }

  function manipulate(source: string | Taille) {
    let { width, height } = typeof source === 'string' ? tailleDeLImage(appareil, source) : source;
    const travail = {
      rotate(degres: number) {
        if (degres % 180 !== 0) [width, height] = [height, width];
        return travail;
      },
      crop(cadre: Taille & { originX: number; originY: number }) {
        if (cadre.originX + cadre.width > width || cadre.originY + cadre.height > height) {
          throw new Error('Invalid crop options have been passed.');
        }
        ({ width, height } = cadre);
        return travail;
      },
      resize(voulue: { width?: number; height?: number }) {
        const echelle = voulue.width ? voulue.width / width : (voulue.height ?? height) / height;
        [width, height] = [voulue.width ?? Math.round(width * echelle), voulue.height ?? Math.round(height * echelle)];
        return travail;
      },
      async renderAsync() {
        await new Promise<void>((ouverte) => horloge.apres(OUVERTURE_D_UNE_PHOTO, ouverte));
        // The library that opens a picture of the web asks for it under its own name.
        if (typeof source === 'string' && !(await imageArrive(appareil, source))) {
          throw new Error(`Could not load the image: ${source}`);
        }
        const taille = { width, height };
        const saveAsync = async ({ format, base64 }: { format: string; base64?: boolean }) => {
          const png = format === 'png';
          const octets = png ? image(PNG, taille) : photoDe(taille);
          const uri = disque.nouvelleAdresse(png ? 'image.png' : 'image.jpg');
          disque.ecrireSansRegarder(uri, octets);
          return { ...taille, uri, base64: base64 ? octets.toString('base64') : undefined };
        };
        return { ...taille, saveAsync, release() {} };
      },
      release() {},
    };
    return travail;
  }

  const ranger = async (adresse: string) => {
    if (!disque.existe(adresse)) throw new Error(`No such file: ${adresse}`);
    appareil.photosRangees.push(adresse);
  };

  return {
    ExpoCamera: {
      getCameraPermissionsAsync: camera.lire,
      requestCameraPermissionsAsync: camera.demander,
      isModernBarcodeScannerAvailable: true,
      // An iPhone hands over a picture that isn't saved yet by a method of its own.
      ViewPrototypes: { ExpoCamera: { takePicture, takePictureRef: takePicture } },
    },
    ExpoImageManipulator: { Context: class {}, manipulate },
    ExponentImagePicker: {
      launchImageLibraryAsync: lancer,
      launchCameraAsync: lancer,
      requestCameraPermissionsAsync: camera.demander,
    },
    ExpoMediaLibrary: { MediaType: {}, SortBy: {} },
    ExpoMediaLibraryNext: {
      Asset: Object.assign(class {}, { create: ranger }),
      Query: class {},
      Album: class {},
      requestPermissionsAsync: appareil.droit('photos').demander,
    },
  };
}

/** Known at once for a picture of the phone; one of the web comes when its server gives it. */
export function imageArrive(
  { disque, reseau }: Appareil,
  adresse: string,
  entetes?: Record<string, string>,
): boolean | Promise<boolean> {
  if (/^https?:/.test(adresse)) return reseau.imageArrive(adresse, entetes);
  return !adresse.startsWith('file:') || disque.existe(adresse);
}
