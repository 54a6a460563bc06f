import type { EtatDuReseau } from '../../../online/rules/relay-answers';
import { ilYAMoinsDe } from '../../../store/rules/dates';

/** Time between two looks at what waits, in milliseconds. */
export const REGARD_DE_LA_SAUVEGARDE = 15_000;

export const ATTENTE_APRES_UN_ECHEC = 60_000;

/** Whether a look sends what waits. After a failure it waits a while, unless the network has just come back. */
export function fautIlEnvoyer({
  actif,
  automatique = true,
  enAttente,
  enCours,
  reseau,
  reseauAvant,
  echecLe,
  maintenant,
}: {
  /** The online backup is on. */
  actif: boolean;
  automatique?: boolean;
  enAttente: number;
  enCours: boolean;
  reseau: EtatDuReseau;
  reseauAvant: EtatDuReseau;
  /** Milliseconds; 0 when the last sending went well. */
  echecLe: number;
  maintenant: number;
}): boolean {
  if (!actif || !automatique || enCours || enAttente <= 0 || reseau === 'sans-reseau') return false;
  const echecRecent = echecLe > 0 && ilYAMoinsDe(ATTENTE_APRES_UN_ECHEC, echecLe, maintenant);
  return !echecRecent || reseauAvant === 'sans-reseau';
}
