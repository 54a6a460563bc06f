import { copier, estLa } from '../phone/sharing/clipboard';
import type { EntreeDuCarnet } from '../store/rules/records';
import { messageDeCopieImpossible } from './rules/share-words';
import { messageDeCopie, texteACopier } from './rules/trace-plan';

/** `phrase` is shown when nothing was copied. */
export async function copierUnTexte(texte: string): Promise<{ fait: true } | { phrase: string }> {
  if (estLa() && (await copier(texte))) return { fait: true };
  return { phrase: messageDeCopieImpossible(!estLa()) };
}

/** The sentence to show; null when the trace has nothing to copy. */
export async function copierUneTrace(trace: EntreeDuCarnet): Promise<string | null> {
  const texte = texteACopier(trace);
  if (texte === '') return null;
  const copie = await copierUnTexte(texte);
  return 'phrase' in copie ? copie.phrase : messageDeCopie(trace.type);
}
