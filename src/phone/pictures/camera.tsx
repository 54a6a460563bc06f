import { requireOptionalNativeModule } from 'expo';
import type { CameraView } from 'expo-camera';
import { type ReactElement, type Ref, useImperativeHandle, useRef } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { suivreUnDroit } from '../permission';
import type { Droit } from '../types';

type Brique = typeof import('expo-camera');

/** `prendre` answers an upright photo without details in the cache folder, or '' when none came; it fails when the camera isn't ready. */
export interface Appareil {
  prendre(qualite: number): Promise<string>;
}

export interface ProprietesDeLaCamera {
  ref?: Ref<Appareil>;
  style?: StyleProp<ViewStyle>;
  onPrete?: () => void;
  /** A code that stays in view is told again about twice a second. */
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

/** The back camera. What shows over it is laid over it: the view takes no children. */
export function VueDeLaCamera({ ref, style, onPrete, onCode }: ProprietesDeLaCamera): ReactElement {
  const vue = useRef<CameraView>(null);
  const suite = useRef(onCode);
  suite.current = onCode;
  // Without a handler Android restarts the camera: a screen that stops listening is merely told nothing.
  const lit = useRef(false);
  lit.current ||= onCode !== undefined;
  const entendre = useRef(({ data }: { data: string }) => suite.current?.(data)).current;
  useImperativeHandle(
    ref,
    () => ({
      async prendre(qualite) {
        if (!vue.current) throw new Error('The camera is not ready.');
        return (await vue.current.takePictureAsync({ quality: qualite }))?.uri ?? '';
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
      onCameraReady={onPrete}
      barcodeScannerSettings={lit.current ? CODES_DES_LIVRES : undefined}
      onBarcodeScanned={lit.current ? entendre : undefined}
    />
  );
}
