import type { Police } from './type';

/** The files that the app carries: the screens are drawn with them, and a printed notebook takes some along. */
export const FACES: Record<Police, number> = {
  Literata_400Regular: require('@expo-google-fonts/literata/400Regular/Literata_400Regular.ttf'),
  Literata_500Medium: require('@expo-google-fonts/literata/500Medium/Literata_500Medium.ttf'),
  Literata_400Regular_Italic: require('@expo-google-fonts/literata/400Regular_Italic/Literata_400Regular_Italic.ttf'),
  Literata_500Medium_Italic: require('@expo-google-fonts/literata/500Medium_Italic/Literata_500Medium_Italic.ttf'),
  Literata_600SemiBold_Italic: require('@expo-google-fonts/literata/600SemiBold_Italic/Literata_600SemiBold_Italic.ttf'),
  Karla_400Regular: require('@expo-google-fonts/karla/400Regular/Karla_400Regular.ttf'),
  Karla_500Medium: require('@expo-google-fonts/karla/500Medium/Karla_500Medium.ttf'),
  Karla_600SemiBold: require('@expo-google-fonts/karla/600SemiBold/Karla_600SemiBold.ttf'),
  Karla_700Bold: require('@expo-google-fonts/karla/700Bold/Karla_700Bold.ttf'),
  Karla_400Regular_Italic: require('@expo-google-fonts/karla/400Regular_Italic/Karla_400Regular_Italic.ttf'),
};
