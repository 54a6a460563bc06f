import { onTestFinished } from 'vitest';
import { RelaisDuBanc, serveurDe } from '../relay';
import { lancer } from './launch';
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

/** Starts the app of a reader who has an account, on a phone that reads these lines on any photo. */
export async function lancerAvecUnCompte(lignes: string[] = []): Promise<Telephone> {
  const relais = new RelaisDuBanc();
  onTestFinished(() => relais.fermer());
  return lancer({
    bibliotheque: 'quelques-livres',
    serveur: serveurDe(relais),
    texteDesPhotos: lignes,
    preparer: (telephone) => dejaConnectee(telephone, relais),
  });
}
