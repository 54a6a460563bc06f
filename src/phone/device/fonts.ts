import { Asset } from 'expo-asset';
import { File } from 'expo-file-system';
import { loadAsync } from 'expo-font';

/** Each face under the name that the text styles call it by. */
export function charger(faces: Record<string, number>): Promise<void> {
  return loadAsync(faces);
}

/** In an installed app the font files are packed resources, readable only once copied out. */
export async function enBase64(face: number): Promise<string> {
  const { localUri } = await Asset.fromModule(face).downloadAsync();
  if (!localUri) throw new Error('This font file has no copy on the phone.');
  return new File(localUri).base64();
}
