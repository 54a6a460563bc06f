import { JOUR_DES_LECTEURS } from './ai/allowance';
import type { Contexte } from './context';
import type { Base } from './database';
import { JOUR } from './limits';
import { natureDe } from './requests';

/** A reader who opens the app once a year stays signed in. */
const SESSION_SANS_USAGE = 400 * JOUR;

/** A clock that is years ahead for a moment signs nobody out: a session goes when two looks, a day apart, agree. */
function finirLesSessionsSansUsage(base: Base, maintenant: number): void {
  const parties = maintenant - SESSION_SANS_USAGE;
  base.lancer(
    'DELETE FROM sessions_sans_usage WHERE session IN (SELECT empreinte FROM sessions WHERE vueLe >= ?)',
    parties,
  );
  base.lancer(
    'DELETE FROM sessions WHERE empreinte IN (SELECT session FROM sessions_sans_usage WHERE le <= ?)',
    maintenant - JOUR,
  );
  base.lancer(
    'INSERT OR IGNORE INTO sessions_sans_usage SELECT empreinte, ? FROM sessions WHERE vueLe < ?',
    maintenant,
    parties,
  );
}

/** Until then, what readers erased can still be read there. A disk that refuses it is asked again at the next round. */
export function viderLeJournal({ base, signaler }: Contexte): void {
  try {
    base.viderLeJournal();
  } catch (erreur) {
    signaler(`The database's write-ahead log could not be emptied: ${natureDe(erreur)}`);
  }
}

/** What has served its time goes, whether or not its reader comes back. Nothing is thrown: the next round tries again. */
export function oublierCeQuiEstPerime(contexte: Contexte): void {
  const { base } = contexte;
  const maintenant = contexte.maintenant();
  try {
    base.transaction(() => {
      base.lancer('DELETE FROM codes WHERE envoyeLe < ?', maintenant - JOUR);
      finirLesSessionsSansUsage(base, maintenant);
      base.lancer('DELETE FROM sessions_relevees WHERE le < ?', maintenant - SESSION_SANS_USAGE);
      base.lancer('DELETE FROM demandes_a_l_ia WHERE jour <> ?', JOUR_DES_LECTEURS.format(maintenant));
    });
  } catch (erreur) {
    contexte.signaler(`What has expired could not be deleted: ${natureDe(erreur)}`);
  }
  viderLeJournal(contexte);
}
