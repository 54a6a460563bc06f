import { JOUR_DES_LECTEURS } from './ai/ask';
import type { Contexte } from './context';
import { JOUR } from './limits';
import { natureDe } from './requests';
import { SESSION_SANS_USAGE } from './sessions';

/** What has served its time goes, whether or not its reader comes back. Nothing is thrown: the next round tries again. */
export function oublierCeQuiEstPerime(contexte: Contexte): void {
  const { base } = contexte;
  const maintenant = contexte.maintenant();
  try {
    base.transaction(() => {
      base.lancer('DELETE FROM codes WHERE envoyeLe < ?', maintenant - JOUR);
      base.lancer('DELETE FROM sessions WHERE vueLe < ?', maintenant - SESSION_SANS_USAGE);
      base.lancer('DELETE FROM sessions_relevees WHERE le < ?', maintenant - SESSION_SANS_USAGE);
      base.lancer('DELETE FROM demandes_a_l_ia WHERE jour <> ?', JOUR_DES_LECTEURS.format(maintenant));
    });
  } catch (erreur) {
    contexte.signaler(`What has expired could not be deleted: ${natureDe(erreur)}`);
  }
}
