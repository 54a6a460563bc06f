import { unRelais } from '../../relay/tests/phone';
import { type RelaisDuBanc, serveurDe } from '../relay';
import { type Depart, lancer } from './launch';
import type { Telephone } from './reader';

export const LEA = 'lea@exemple.fr';

/** Before the app starts: the phone holds a session of this relay. */
export function dejaConnectee({ secrets }: Telephone, relais: RelaisDuBanc, adresse = LEA): void {
  const session = { jeton: relais.ouvrirUneSession(adresse), adresse, depuis: '2026-01-05T08:00:00.000Z' };
  secrets.set('pagelin.session', JSON.stringify(session));
}

/** From the page that asks for an address. */
export async function seConnecter(tel: Telephone, relais: RelaisDuBanc): Promise<void> {
  await tel.taper('Adresse e-mail', LEA);
  await tel.toucher('Recevoir le code');
  await tel.voit('Regarde tes e-mails');
  await tel.taper('Code reçu', relais.codeDe(LEA));
}

/** Starts the app of a reader who has some books, and an account at this relay. */
export function lancerAvecUnCompte(depart: Partial<Depart> = {}, relais = unRelais()): Promise<Telephone> {
  return lancer({
    bibliotheque: 'quelques-livres',
    serveur: serveurDe(relais),
    preparer: (telephone) => dejaConnectee(telephone, relais),
    ...depart,
  });
}
