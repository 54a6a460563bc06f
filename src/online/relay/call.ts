import { type Demande, demander, type Reponse } from '../../phone/online/http';
import { envoyerLeFichier, telecharger } from '../../phone/online/transfers';
import { objetDuJson } from '../../store/rules/json';
import type { SansReponse } from '../rules/relay-answers';
import { lireLEtatDuReseau } from './network';

export const DELAI_EN_LIGNE = 20_000;

/** `corps` is null when the body can't be read as JSON. */
export type ReponseALAppel = { statut: number; corps: unknown } | { raison: SansReponse };

type SansReseau = { raison: 'reseau'; message: string };

function porteur(jeton: string | undefined): Record<string, string> {
  return jeton ? { authorization: `Bearer ${jeton}` } : {};
}

/**
 * The network is looked at before: afterwards it may be gone because the line broke. It is asked all the same, since
 * some phones see none where there is one. An error that isn't the relay's own comes from a proxy that lost it.
 */
export async function demanderAuRelais(
  adresse: string,
  demande: Demande,
): Promise<Exclude<Reponse, { raison: string }> | { raison: SansReponse }> {
  const reseau = await lireLEtatDuReseau();
  const reponse = await demander(adresse, demande);
  const perdue =
    'raison' in reponse
      ? reponse.raison === 'reseau' && reseau !== 'sans-reseau'
      : reponse.statut >= 500 && objetDuJson(reponse.texte) === null;
  return perdue ? { raison: 'sans-reponse' } : reponse;
}

/** One exchange in JSON. Whatever comes back is an answer: nothing is thrown. `rang`: the number of a write. */
export async function appelerLeRelais(
  adresse: string,
  {
    corps,
    jeton,
    rang,
    delai = DELAI_EN_LIGNE,
    methode = corps === undefined ? 'GET' : 'POST',
  }: { corps?: unknown; jeton?: string; rang?: number; delai?: number; methode?: Demande['methode'] } = {},
): Promise<ReponseALAppel> {
  const reponse = await demanderAuRelais(adresse, {
    methode,
    entetes: {
      'content-type': 'application/json',
      ...porteur(jeton),
      ...(rang ? { 'pagelin-rang': String(rang) } : {}),
    },
    corps: corps === undefined ? undefined : JSON.stringify(corps),
    delai,
  });
  return 'raison' in reponse ? reponse : { statut: reponse.statut, corps: objetDuJson(reponse.texte) };
}

/** Sends a file as it is. A large one on a slow network takes its time: nothing cuts it off. */
export async function envoyerUnFichierAuRelais(
  adresse: string,
  fichier: string,
  { jeton, type }: { jeton?: string; type: string },
): Promise<{ statut: number; corps: unknown } | SansReseau> {
  const envoi = await envoyerLeFichier(fichier, adresse, { 'content-type': type, ...porteur(jeton) });
  if ('message' in envoi) return { raison: 'reseau', message: envoi.message };
  return { statut: envoi.statut, corps: objetDuJson(envoi.texte) };
}

/** Brings a file back in the place of the one that may be there. `octets`: the size that the relay lists. */
export async function relireUnFichierDuRelais(
  adresse: string,
  fichier: string,
  { jeton, octets }: { jeton?: string; octets?: number | null } = {},
): Promise<{ fichier: string } | SansReseau> {
  const reception = await telecharger(adresse, fichier, porteur(jeton), octets);
  return 'message' in reception ? { raison: 'reseau', message: reception.message } : reception;
}
