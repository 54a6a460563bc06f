import { type ReactElement, useEffect, useEffectEvent } from 'react';
import { Image } from 'react-native';
import { aAfficher } from '../data/files';
import type { Taille } from '../types';
import { usePhotoAttendue } from './awaited';
import type { ProprietesDeLaPhoto } from './picture';

/** Nothing for a file that is gone. */
function adresseDeLaPage(adresse: string): string | null {
  try {
    return aAfficher(adresse);
  } catch {
    return null;
  }
}

export function PhotoAffichee({ adresse, onCharge, onEchec, ...props }: ProprietesDeLaPhoto): ReactElement {
  const uri = adresseDeLaPage(adresse);
  const arrivee = usePhotoAttendue(adresse);
  const echouer = () => {
    onEchec?.();
    arrivee();
  };
  const manquer = useEffectEvent(echouer);
  useEffect(() => {
    if (uri === null) manquer();
  }, [uri]);
  return (
    <Image
      {...props}
      source={uri === null ? undefined : { uri }}
      onLoad={async () => {
        const taille = onCharge && (await tailleDe(adresse));
        if (taille) onCharge(taille);
        arrivee();
      }}
      onError={echouer}
    />
  );
}

export async function tailleDe(adresse: string): Promise<Taille | null> {
  const image = new window.Image();
  try {
    image.src = aAfficher(adresse);
    await image.decode();
    return { largeur: image.naturalWidth, hauteur: image.naturalHeight };
  } catch {
    return null;
  }
}
