import { type Tentative, tenter } from '../../store/app/attempt';
import { tenirLeReleveAJour } from '../../store/app/begun';
import { MOTS_DE_L_ECHEC } from '../rules/failure-words';
import { MESSAGES } from '../tokens/controls';

let phrase = '';
let minuterie: ReturnType<typeof setTimeout> | undefined;
const abonnes = new Set<() => void>();

export function suivreLEchec(abonne: () => void): () => void {
  abonnes.add(abonne);
  return () => abonnes.delete(abonne);
}

/** Empty while there is nothing to tell. */
export const phraseDeLEchec = () => phrase;

/** For what is lost without a write: a screen that writes leaves it to `ecrire`. */
export function direLEchec(nouvelle: string): void {
  if (nouvelle === '' && phrase === '') return;
  clearTimeout(minuterie);
  phrase = nouvelle;
  if (nouvelle !== '') minuterie = setTimeout(() => direLEchec(''), MESSAGES.dureeAvecActionEtLecteur);
  for (const abonne of abonnes) abonne();
}

/**
 * How a screen writes. When the write fails the reader is told, whatever window is on top, and the answer has `ok`
 * false: the field or the sheet then stays as it is. `ditesIci` are the refusals that the screen words itself.
 *
 *   if (ecrire(() => changerImpression(id, { impression })).ok) fermer();
 */
export function ecrire<T>(ecriture: () => T, ditesIci: readonly string[] = []): Tentative<T> {
  const tentative = tenter(ecriture);
  const { ok, raison = '' } = tentative as { ok: boolean; raison?: string };
  if (ok) tenirLeReleveAJour();
  if (ok || ditesIci.includes(raison)) direLEchec('');
  else direLEchec(raison === 'ecriture' ? MOTS_DE_L_ECHEC.ecriture : MOTS_DE_L_ECHEC.refus);
  return tentative;
}
