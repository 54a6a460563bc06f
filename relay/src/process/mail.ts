import { randomUUID } from 'node:crypto';
import { mkdirSync, rmSync } from 'node:fs';
import { writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { createTransport } from 'nodemailer';
import type { Contexte } from '../context';
import { VALIDITE_DU_CODE } from '../sign-in';
import type { Smtp } from './settings';

/** The phone waits twenty seconds for an answer. */
const DELAI_DU_COURRIER = 15_000;

const OBJET = 'Ton code pour Pagelin';

const texteDe = (code: string) => `Voici ton code : ${code}

Il reste valable dix minutes, et ne sert qu’une fois.
Si tu n’as rien demandé, ignore ce message : sans ce code, personne n’entre.

Pagelin
Ce que les livres nous laissent
`;

function leTransport({ hote, port, chiffrement, compte }: Smtp) {
  return createTransport({
    host: hote,
    port,
    auth: compte,
    secure: chiffrement === 'tls',
    requireTLS: chiffrement === 'starttls',
    // Mail servers name themselves for the world, not for this machine.
    tls: { rejectUnauthorized: chiffrement !== 'si-offert' },
    connectionTimeout: DELAI_DU_COURRIER,
    socketTimeout: DELAI_DU_COURRIER,
  });
}

/** Rejects when no mail could leave: the server can't be reached, or doesn't take the password. */
export async function essayerLeCourrier(smtp: Smtp): Promise<void> {
  const transport = leTransport(smtp);
  await transport.verify().finally(() => transport.close());
}

export function courrierParSmtp(smtp: Smtp): Contexte['envoyerLeCode'] {
  const transport = leTransport(smtp);
  return (adresse, code) =>
    new Promise((parti, echouer) => {
      const tropTard = Object.assign(new Error('The mail server is too slow.'), { code: 'ETIMEDOUT' });
      setTimeout(echouer, DELAI_DU_COURRIER, tropTard).unref();
      const de = { name: 'Pagelin', address: smtp.expediteur };
      const courrier = { from: de, to: { name: '', address: adresse }, subject: OBJET, text: texteDe(code) };
      transport.sendMail(courrier).then(() => parti(), echouer);
    });
}

/** Without a mail server. A file lasts as long as its code, and no longer than this run. */
export function courrierEnFichiers(dossier: string, dire: (message: string) => void): Contexte['envoyerLeCode'] {
  rmSync(dossier, { recursive: true, force: true });
  mkdirSync(dossier);
  return async (adresse, code) => {
    const fichier = join(dossier, `${randomUUID()}.txt`);
    await writeFile(fichier, `À : ${adresse}\nObjet : ${OBJET}\n\n${texteDe(code)}`);
    setTimeout(() => rmSync(fichier, { force: true }), VALIDITE_DU_CODE).unref();
    dire(`A mail was written to ${fichier}`);
  };
}
