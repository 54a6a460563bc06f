import { requireOptionalNativeModule } from 'expo';
import type { BarcodeScanningResult, CameraView, PictureRef } from 'expo-camera';
import { type ReactElement, type Ref, useImperativeHandle, useRef } from 'react';
import { Dimensions, type StyleProp, View, type ViewStyle } from 'react-native';
import { suivreUnDroit } from '../permission';
import type { Droit } from '../types';
import { estLa as lesImagesSeRefont } from './image';
import { type Cotes, codeMontre, partieMontree } from './preview';
import { enregistrerEnEntier } from './whole-picture';

type Brique = typeof import('expo-camera');

/**
 * `prendre` answers what the view shows as an upright photo without details in the cache folder, or '' when none came.
 * It fails when the camera isn't ready, and never answers once the view has gone.
 */
export interface Appareil {
  prendre(qualite: number): Promise<string>;
}

export interface ProprietesDeLaCamera {
  ref?: Ref<Appareil>;
  style?: StyleProp<ViewStyle>;
  onPrete?: () => void;
  /** The camera can't start. */
  onPanne?: () => void;
  /** A code that stays in view is told again and again. Of several, each look of the camera tells only one. */
  onCode?: (texte: string) => void;
}

/** One object for the life of the app: another one would restart the camera. */
const CODES_DES_LIVRES = { barcodeTypes: ['ean13' as const, 'ean8' as const] };

function brique(): Brique | null {
  return requireOptionalNativeModule('ExpoCamera') && require('expo-camera');
}

const droit = suivreUnDroit(
  () => brique()!.Camera.getCameraPermissionsAsync(),
  () => brique()!.Camera.requestCameraPermissionsAsync(),
);

/** Read it again when the app becomes active: the reader may come back from the settings. */
export async function lireLeDroit(): Promise<Droit> {
  return brique() ? droit.lire() : 'refuse';
}

export async function demanderLeDroit(): Promise<Droit> {
  return brique() ? droit.demander() : 'refuse';
}

/** Cut before it becomes a file, so that it is compressed only once. */
async function garderCeQuiSeVoyait(photo: PictureRef, vue: Cotes, qualite: number): Promise<string> {
  const { ImageManipulator }: typeof import('expo-image-manipulator') = require('expo-image-manipulator');
  const travail = ImageManipulator.manipulate(photo);
  try {
    const montree = await travail.crop(partieMontree(photo, vue, Dimensions.get('screen'))).renderAsync();
    try {
      return (await enregistrerEnEntier(montree, { compress: qualite })).uri;
    } finally {
      montree.release();
    }
  } finally {
    travail.release();
    photo.release();
  }
}

/** The back camera. What shows over it is laid over it: the view takes no children. */
export function VueDeLaCamera({ ref, style, onPrete, onPanne, onCode }: ProprietesDeLaCamera): ReactElement {
  const vue = useRef<CameraView>(null);
  const taille = useRef<Cotes>(Dimensions.get('window'));
  const suite = useRef(onCode);
  suite.current = onCode;
  // Without a handler Android restarts the camera: a screen that stops listening is merely told nothing.
  const lit = useRef(false);
  lit.current ||= onCode !== undefined;
  const entendre = useRef(({ data, bounds }: BarcodeScanningResult) => {
    if (codeMontre(bounds, taille.current)) suite.current?.(data);
  }).current;
  useImperativeHandle(
    ref,
    () => ({
      async prendre(qualite) {
        if (!vue.current) throw new Error('The camera is not ready.');
        if (!lesImagesSeRefont()) return (await vue.current.takePictureAsync({ quality: qualite }))?.uri ?? '';
        const photo = await vue.current.takePictureAsync({ pictureRef: true });
        return photo ? garderCeQuiSeVoyait(photo, taille.current, qualite) : '';
      },
    }),
    [],
  );

  const Vue = brique()?.CameraView;
  if (!Vue) return <View style={style} />;
  return (
    <Vue
      ref={vue}
      style={style}
      facing="back"
      onLayout={({ nativeEvent }) => {
        taille.current = nativeEvent.layout;
      }}
      onCameraReady={onPrete}
      onMountError={onPanne}
      barcodeScannerSettings={lit.current ? CODES_DES_LIVRES : undefined}
      onBarcodeScanned={lit.current ? entendre : undefined}
    />
  );
}
