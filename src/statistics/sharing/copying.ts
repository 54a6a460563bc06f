import { copier } from '../../phone/sharing/clipboard';

/** `phrase` is shown when nothing was copied. */
export async function copierUnTexte(texte: string): Promise<{ fait: true } | { phrase: string }> {
  return (await copier(texte)) ? { fait: true } : { phrase: 'Le texte n’a pas pu être copié' };
}
