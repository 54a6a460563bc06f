import { getDocumentAsync } from 'expo-document-picker';
import { copieDuFichierChoisi } from './chosen-file';
import type { FichierChoisi } from './file-picker';

export async function choisirUnFichier(): Promise<FichierChoisi | null> {
  const { assets } = await getDocumentAsync({ type: '*/*', base64: false });
  const choisi = assets?.[0];
  if (!choisi) return null;
  const contenu = await (await fetch(choisi.uri)).arrayBuffer();
  URL.revokeObjectURL(choisi.uri);
  return copieDuFichierChoisi(choisi.name, new Uint8Array(contenu));
}
