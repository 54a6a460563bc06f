import { Asset } from 'expo-asset';
import { loadAsync } from 'expo-font';

export function charger(faces: Record<string, number>): Promise<void> {
  return loadAsync(faces);
}

export async function enBase64(face: number): Promise<string> {
  const fichier = await (await fetch(Asset.fromModule(face).uri)).blob();
  return new Promise((repondre, echouer) => {
    const lecteur = new FileReader();
    lecteur.onload = () => repondre(String(lecteur.result).split(',')[1] ?? '');
    lecteur.onerror = () => echouer(lecteur.error);
    lecteur.readAsDataURL(fichier);
  });
}
