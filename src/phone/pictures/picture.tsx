import type { ReactElement } from 'react';
import { Image, type ImageProps } from 'react-native';
import { ENTETE_DU_PROGRAMME } from '../online/program-name';
import type { Taille } from '../types';
import { useDansUneCapture, usePhotoAttendue } from './awaited';

export type ProprietesDeLaPhoto = Omit<ImageProps, 'source' | 'onLoad' | 'onError'> & {
  adresse: string;
  onCharge?: (taille: Taille) => void;
  onEchec?: () => void;
};

/** Upright, whichever way the phone was held. A capture waits for it. */
export function PhotoAffichee({ adresse, onCharge, onEchec, ...props }: ProprietesDeLaPhoto): ReactElement {
  const arrivee = usePhotoAttendue(adresse);
  const fondu = useDansUneCapture() ? 0 : props.fadeDuration;
  return (
    <Image
      {...props}
      fadeDuration={fondu}
      // Android sends the headers of a source that stands in a list, and drops those of one that stands alone.
      source={[{ uri: adresse, headers: ENTETE_DU_PROGRAMME }]}
      onLoad={({ nativeEvent: { source } }) => {
        onCharge?.({ largeur: source.width, hauteur: source.height });
        arrivee();
      }}
      onError={() => {
        onEchec?.();
        arrivee();
      }}
    />
  );
}

export async function tailleDe(adresse: string): Promise<Taille | null> {
  try {
    const { width, height } = await Image.getSizeWithHeaders(adresse, ENTETE_DU_PROGRAMME);
    return { largeur: width, hauteur: height };
  } catch {
    return null;
  }
}
