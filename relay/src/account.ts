import type { DemandesALIA } from './ai/allowance';
import type { Contexte } from './context';
import { effacerLObjet } from './disk';
import { sessionDe, sessionRefusee } from './sessions';
import { tenirSonRang } from './write-order';

/** Once a phone writes the backup, it alone deletes the account; before that there is only an address to forget. */
export async function supprimerLeCompte(contexte: Contexte, demandes: DemandesALIA, demande: Request) {
  const { base, dossierDesFichiers } = contexte;
  const session = sessionDe(contexte, demande);
  const { compte, adresse, telephone } = session;
  if (telephone === null && base.premiere('SELECT 1 FROM comptes WHERE id = ? AND telephone IS NOT NULL', compte)) {
    throw sessionRefusee();
  }
  // Whoever has gone on since may have let their phone go, and trust the account with its library.
  tenirSonRang(contexte, session, demande);
  demandes.retenir(session);
  const fichiers = base.toutes<{ objet: string }>('SELECT objet FROM fichiers WHERE compte = ?', compte);
  base.transaction(() => {
    base.lancer('DELETE FROM codes WHERE adresse = ?', adresse);
    base.lancer('DELETE FROM comptes WHERE id = ?', compte);
  });
  base.viderLeJournal();
  for (const { objet } of fichiers) await effacerLObjet(dossierDesFichiers, objet);
  return { supprime: true };
}
