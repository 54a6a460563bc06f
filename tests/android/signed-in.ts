import type { RelaisDuBanc } from '../relay';
import type { Telephone } from './reader';

/** Before the app starts: the phone holds a session of this relay. */
export function dejaConnectee({ secrets }: Telephone, relais: RelaisDuBanc, adresse = 'lea@exemple.fr'): void {
  const session = { jeton: relais.ouvrirUneSession(adresse), adresse, depuis: '2026-01-05T08:00:00.000Z' };
  secrets.set('pagelin.session', JSON.stringify(session));
}
