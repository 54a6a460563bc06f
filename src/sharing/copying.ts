import { copier, estLa } from '../phone/sharing/clipboard';
import { messageDeCopieImpossible } from './rules/share-words';

/** `phrase` is shown when nothing was copied. */
export async function copierUnTexte(texte: string): Promise<{ fait: true } | { phrase: string }> {
  if (estLa() && (await copier(texte))) return { fait: true };
  return { phrase: messageDeCopieImpossible(!estLa()) };
}
