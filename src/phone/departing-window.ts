import { Platform } from 'react-native';

/** In milliseconds, with some to spare. */
const DEPART = 600;

/**
 * What a window of the phone's own answers or fails with, such as a picker. An iPhone's answers first and then begins to
 * leave; a window of the app that opened or closed meanwhile would freeze it. Whoever gave up is answered at once.
 */
export async function uneFoisPartie<Reponse>(
  attendue: Promise<Reponse>,
  aRenonce: (reponse: Reponse) => boolean,
): Promise<Reponse> {
  let renonce = false;
  try {
    const reponse = await attendue;
    renonce = aRenonce(reponse);
    return reponse;
  } finally {
    if (Platform.OS === 'ios' && !renonce) await new Promise((partie) => setTimeout(partie, DEPART));
  }
}
