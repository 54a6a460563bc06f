import { NativeModules } from 'react-native';

export interface TexteReconnu {
  blocks: {
    lines: {
      text: string;
      frame: { left: number; top: number; right: number; bottom: number };
      recognizedLanguages: string[];
    }[];
  }[];
}

function chargerLaBrique(): typeof import('@react-native-ml-kit/text-recognition').default {
  return require('@react-native-ml-kit/text-recognition').default;
}

export function estLa(): boolean {
  return Boolean(NativeModules.TextRecognition);
}

/** Latin letters, read on the phone itself. */
export async function reconnaitre(adresse: string): Promise<TexteReconnu> {
  const { blocks } = await chargerLaBrique().recognize(adresse);
  return {
    blocks: blocks.map(({ lines }) => ({
      lines: lines.map(({ text, frame, recognizedLanguages }) => {
        const { left, top, width, height } = frame ?? { left: 0, top: 0, width: 0, height: 0 };
        return {
          text,
          frame: { left, top, right: left + width, bottom: top + height },
          recognizedLanguages: recognizedLanguages
            .map(({ languageCode }) => languageCode)
            .filter((langue) => langue !== 'und'),
        };
      }),
    })),
  };
}
