import type { Appareil } from './device';

/** Only their first bytes are those of a picture: the phone alone would look further. */
const JPEG = Buffer.from('ffd8ffe000104a46494600ffd9', 'hex');
export const PNG = Buffer.from('89504e470d0a1a0a', 'hex');

export const nouvellePhoto = ({ disque }: Appareil) => disque.deposer('photo.jpg', JPEG);

/** The native halves of Expo's camera, picker, image tools and photo library. */
export function modulesDesImages(appareil: Appareil) {
  const { disque } = appareil;
  const camera = appareil.droit('camera');
  const choisir = async () => ({ canceled: false, assets: [{ uri: nouvellePhoto(appareil) }] });

  function manipulate(adresse: string) {
    let [width, height] = [1200, 1800];
    const travail = {
      rotate(degres: number) {
        if (degres % 180 !== 0) [width, height] = [height, width];
        return travail;
      },
      resize(voulue: { width?: number; height?: number }) {
        const echelle = voulue.width ? voulue.width / width : (voulue.height ?? height) / height;
        [width, height] = [voulue.width ?? Math.round(width * echelle), voulue.height ?? Math.round(height * echelle)];
        return travail;
      },
      async renderAsync() {
        if (!imageLisible(appareil, adresse)) throw new Error(`Could not load the image: ${adresse}`);
        const taille = { width, height };
        const saveAsync = async ({ format }: { format: string }) => {
          const [nom, octets] = format === 'png' ? ['image.png', PNG] : ['image.jpg', JPEG];
          return { ...taille, uri: disque.deposer(nom, octets), base64: octets.toString('base64') };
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
      ViewPrototypes: {
        ExpoCamera: { takePicture: async () => ({ uri: nouvellePhoto(appareil), width: 3000, height: 4000 }) },
      },
    },
    ExpoImageManipulator: { Context: class {}, manipulate },
    ExponentImagePicker: {
      launchImageLibraryAsync: choisir,
      launchCameraAsync: choisir,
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

export function imageLisible({ disque }: Appareil, adresse: string): boolean {
  return !adresse.startsWith('file:') || disque.existe(adresse);
}
