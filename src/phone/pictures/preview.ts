import type { BarcodeBounds } from 'expo-camera';

export interface Cotes {
  width: number;
  height: number;
}

/** The part of a photo that the camera's view showed: the preview fills the view, and goes on beyond its edges. */
export function partieMontree(photo: Cotes, vue: Cotes, ecran: Cotes) {
  // Held sideways, the phone turns the photo but not the app.
  const tournee = photo.width > photo.height !== ecran.width > ecran.height;
  const [large, haute] = tournee ? [vue.height, vue.width] : [vue.width, vue.height];
  const echelle = Math.min(photo.width / large, photo.height / haute);
  const [width, height] = [Math.round(large * echelle), Math.round(haute * echelle)];
  return {
    originX: Math.floor((photo.width - width) / 2),
    originY: Math.floor((photo.height - height) / 2),
    width,
    height,
  };
}

/** Whether any of a code shows: the camera also reads what lies beyond its view. Without a size, its place isn't known. */
export function codeMontre({ origin: { x, y }, size }: BarcodeBounds, vue: Cotes): boolean {
  if (size.width === 0 && size.height === 0) return true;
  return x < vue.width && x + size.width > 0 && y < vue.height && y + size.height > 0;
}
