import { setZXingModuleOverrides } from 'barcode-detector/ponyfill';
import { Asset } from 'expo-asset';
import { CameraView } from 'expo-camera';
import { type ReactElement, useImperativeHandle, useRef } from 'react';
import lecteurDeCodes from 'zxing-wasm/reader/zxing_reader.wasm';
import { demanderLeDroitAuNavigateur, lireLeDroitDuNavigateur } from '../browser-permission';
import type { Droit } from '../types';
import type { ProprietesDeLaCamera } from './camera';
import { garderDansLeCache } from './canvas';

// The reader of barcodes comes with the app: left to itself, the library fetches it from the internet.
setZXingModuleOverrides({ locateFile: () => Asset.fromModule(lecteurDeCodes).uri });

const CODES_DES_LIVRES = { barcodeTypes: ['ean13' as const, 'ean8' as const] };

/** The library turns a computer's camera into a mirror, where the title of a book would be read backwards. */
const SANS_MIROIR = 'video { transform: none !important }';

export function lireLeDroit(): Promise<Droit> {
  return lireLeDroitDuNavigateur('camera');
}

export function demanderLeDroit(): Promise<Droit> {
  return demanderLeDroitAuNavigateur('camera');
}

/** The library calls its camera ready before the first picture has come, and would then refuse to take one. */
async function premiereImage(): Promise<void> {
  const vue = document.querySelector('video');
  if (!vue || vue.readyState === vue.HAVE_ENOUGH_DATA) return;
  await new Promise((venue) => vue.addEventListener('canplaythrough', venue, { once: true }));
}

export function VueDeLaCamera({ ref, style, onPrete, onPanne, onCode }: ProprietesDeLaCamera): ReactElement {
  const vue = useRef<CameraView>(null);
  // The library goes on calling the first function that it was given.
  const suite = useRef(onCode);
  suite.current = onCode;
  useImperativeHandle(
    ref,
    () => ({
      async prendre(qualite) {
        await premiereImage();
        if (!vue.current) throw new Error('The camera is not ready.');
        const photo = await vue.current.takePictureAsync({ quality: qualite, imageType: 'jpg' });
        const octets = await (await fetch(photo.uri)).arrayBuffer();
        return garderDansLeCache(new Uint8Array(octets), 'jpeg');
      },
    }),
    [],
  );
  return (
    <>
      <style>{SANS_MIROIR}</style>
      <CameraView
        ref={vue}
        style={style}
        facing="back"
        onCameraReady={onPrete}
        onMountError={onPanne}
        barcodeScannerSettings={CODES_DES_LIVRES}
        onBarcodeScanned={onCode && (({ data }) => suite.current?.(data))}
      />
    </>
  );
}
