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

export function courrierParSmtp({ hote, port, chiffrement, compte, expediteur }: Smtp): Contexte['envoyerLeCode'] {
  const transport = createTransport({
    host: hote,
    port,
    auth: compte,
    secure: chiffrement === 'tls',
    requireTLS: chiffrement === 'starttls',
    ignoreTLS: chiffrement === 'aucun',
    connectionTimeout: DELAI_DU_COURRIER,
    socketTimeout: DELAI_DU_COURRIER,
  });
  return (adresse, code) =>
    new Promise((parti, echouer) => {
      const tropTard = Object.assign(new Error('The mail server is too slow.'), { code: 'ETIMEDOUT' });
      setTimeout(echouer, DELAI_DU_COURRIER, tropTard).unref();
      const de = { name: 'Pagelin', address: expediteur };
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
