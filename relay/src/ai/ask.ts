import type { Contexte } from '../context';
import { JOUR } from '../limits';
import { lireLeCorps, natureDe, Refus } from '../requests';
import { sessionDe } from '../sessions';
import type { Porte } from './doors';

/** The AI service takes no heavier image, and 3,000 books weigh less. */
const OCTETS_PAR_DEMANDE = 5_000_000;

/** "Reviens demain" is said to readers in France. */
export const JOUR_DES_LECTEURS = new Intl.DateTimeFormat('fr-FR', { timeZone: 'Europe/Paris' });

/** One more each midnight of the readers. */
function numeroDuJour(instant: number): number {
  const [jour, mois, annee] = JOUR_DES_LECTEURS.format(instant).split('/').map(Number);
  return Date.UTC(annee!, mois! - 1, jour) / JOUR;
}

/** Counted before the AI is asked, so that requests side by side can't pass the allowance together. */
function compter(contexte: Contexte, compte: number, plafond: Porte['plafond']): void {
  const { base, plafonds } = contexte;
  const jour = JOUR_DES_LECTEURS.format(contexte.maintenant());
  const deja = base.premiere<{ nombre: number }>(
    'SELECT nombre FROM demandes_a_l_ia WHERE compte = ? AND plafond = ? AND jour = ?',
    compte,
    plafond,
    jour,
  );
  const nombre = (deja?.nombre ?? 0) + 1;
  if (nombre > plafonds[plafond]) throw new Refus(429, { erreur: 'plafond' });
  base.lancer('INSERT OR REPLACE INTO demandes_a_l_ia VALUES (?, ?, ?, ?)', compte, plafond, jour, nombre);
}

/** Nothing of the request or of the answer is kept: only that there was one. */
export async function frapperALaPorte(contexte: Contexte, demande: Request, nom: string, porte: Porte) {
  sessionDe(contexte, demande);
  const corps = await lireLeCorps(demande, porte.demande, OCTETS_PAR_DEMANDE);
  compter(contexte, sessionDe(contexte, demande).compte, porte.plafond);

  let resultat: { lue: unknown } | null;
  try {
    const { delai, reponse: schema } = porte;
    const question = porte.question(corps, numeroDuJour(contexte.maintenant()));
    const dit = await contexte.interrogerLIA({ porte: nom, schema, delai, ...question });
    resultat = 'refus' in dit ? null : { lue: schema.parse(dit.reponse) };
  } catch (erreur) {
    contexte.signaler(`The AI gave no answer for ${nom}: ${natureDe(erreur)}`);
    throw new Refus(502, { erreur: 'ia' });
  }
  const verifiee = resultat && porte.verifier(resultat.lue, corps);
  if (!verifiee) throw new Refus(422, { erreur: porte.sansReponse });
  return verifiee;
}
