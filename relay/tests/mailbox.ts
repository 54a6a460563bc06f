import type { AddressInfo } from 'node:net';
import { text } from 'node:stream/consumers';
import { SMTPServer, type SMTPServerOptions } from 'smtp-server';
import { onTestFinished } from 'vitest';
import { LEA } from './phone';

/** Takes mail for Léa alone, from who knows the password; that only over a line that STARTTLS has encrypted. */
export async function uneBoiteAuxLettres(options: SMTPServerOptions = {}) {
  const courriers: string[] = [];
  const serveur = new SMTPServer({
    disableReverseLookup: true,
    onAuth: ({ password }, _, dire) =>
      password === 'mot secret' ? dire(null, { user: 'moi' }) : dire(new Error('No.')),
    onRcptTo: ({ address }, _, dire) => dire(address === LEA ? null : new Error(`No mailbox for ${address}.`)),
    async onData(flux, _, dire) {
      courriers.push(await text(flux));
      dire();
    },
    ...options,
  });
  // A relay that is killed leaves its line cut.
  serveur.on('error', () => {});
  await new Promise<void>((pret) => serveur.listen(0, '127.0.0.1', pret));
  onTestFinished(() => serveur.close());
  return { courriers, adresse: `smtp://moi:mot%20secret@127.0.0.1:${(serveur.server.address() as AddressInfo).port}` };
}
