import type { ReactElement } from 'react';
import { Image, type ImageProps } from 'react-native';
import type { Taille } from '../types';

export type ProprietesDeLaPhoto = Omit<ImageProps, 'source' | 'onLoad' | 'onError'> & {
  adresse: string;
  onCharge?: (taille: Taille) => void;
  onEchec?: () => void;
};

/** Upright, whichever way the phone was held. Android fades it in: a card to capture needs `fadeDuration={0}`. */
export function PhotoAffichee({ adresse, onCharge, onEchec, ...props }: ProprietesDeLaPhoto): ReactElement {
  return (
    <Image
      {...props}
      source={{ uri: adresse }}
      onLoad={({ nativeEvent: { source } }) => onCharge?.({ largeur: source.width, hauteur: source.height })}
      onError={() => onEchec?.()}
    />
  );
}

export async function tailleDe(adresse: string): Promise<Taille | null> {
  try {
    const { width, height } = await Image.getSize(adresse);
    return { largeur: width, hauteur: height };
  } catch {
    return null;
  }
}
