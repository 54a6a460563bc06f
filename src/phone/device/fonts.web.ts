import { Asset } from 'expo-asset';
import { loadAsync } from 'expo-font';
import { StyleSheet } from 'react-native';

export function charger(faces: Record<string, number>): Promise<void> {
  montrerLesJambages();
  return loadAsync(faces);
}

/** What the page gives to every text that may be cut at the end of its line. */
const { coupe } = StyleSheet.create({ coupe: { textOverflow: 'ellipsis', whiteSpace: 'nowrap' } as object });

/**
 * A phone draws the tail of a "g" below a tight line; a browser cuts it off each text whose lines are counted.
 * Any more room than a tail needs would show the accents of the line that was cut. Safari knows no such
 * room: there the foot of a text on one line, which has no line below, isn't cut at all.
 */
function montrerLesJambages(): void {
  const [classes] = (StyleSheet as unknown as (style: object) => [string])(coupe);
  const surUneLigne = classes
    .split(' ')
    .map((classe) => `.${classe}`)
    .join('');
  const feuille = document.head.appendChild(document.createElement('style'));
  feuille.textContent = `
    [dir=auto] { overflow-clip-margin: 0.1em }
    ${surUneLigne} { overflow: clip }
    :where(${surUneLigne}) { min-width: 0 }
    @supports not (overflow-clip-margin: 0.1em) {
      ${surUneLigne} { overflow-x: clip; overflow-y: visible }
    }`;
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
