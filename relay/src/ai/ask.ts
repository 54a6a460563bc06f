import type { Contexte } from '../context';
import { JOUR, placesParCompte } from '../limits';
import { lireLeCorps, natureDe, Refus } from '../requests';
import { sessionDe } from '../sessions';
import { type DemandesALIA, JOUR_DES_LECTEURS } from './allowance';
import type { Porte } from './doors';

/** The AI service takes no heavier image, and 3,000 books weigh less. */
const OCTETS_PAR_DEMANDE = 5_000_000;

/** One more each midnight of the readers. */
function numeroDuJour(instant: number): number {
  const [jour, mois, annee] = JOUR_DES_LECTEURS.format(instant).split('/').map(Number);
  return Date.UTC(annee!, mois! - 1, jour) / JOUR;
}

export function lesPortesDeLIA(contexte: Contexte, demandes: DemandesALIA) {
  const prendreUnePlace = placesParCompte();

  /** Nothing of the request or of the answer is kept: only that there was one. */
  async function repondre(demande: Request, nom: string, porte: Porte) {
    const corps = await lireLeCorps(demande, porte.demande, OCTETS_PAR_DEMANDE);
    demandes.compter(sessionDe(contexte, demande), porte.plafond);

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

  return async function frapper(demande: Request, nom: string, porte: Porte) {
    // Until the AI has answered: the memory holds its photo as long.
    const liberer = prendreUnePlace(sessionDe(contexte, demande).compte);
    return repondre(demande, nom, porte).finally(liberer);
  };
}
