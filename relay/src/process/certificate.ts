import { X509Certificate } from 'node:crypto';
import { readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { createSecureContext } from 'node:tls';
import { JOUR } from '../limits';
import type { Certificat } from './settings';

/** The one of an earlier run, which the browser has been told to accept, as long as it lasts. */
function certificatGarde(fichier: string, fichierDeLaCle: string): Certificat | null {
  try {
    const garde = { cert: readFileSync(fichier, 'utf8'), key: readFileSync(fichierDeLaCle, 'utf8') };
    createSecureContext(garde);
    return Date.parse(new X509Certificate(garde.cert).validTo) > Date.now() + 30 * JOUR ? garde : null;
  } catch {
    return null;
  }
}

/** For this machine only: the app speaks nothing but https, even to a relay beside it. */
export async function certificatMaison(dossier: string): Promise<Certificat> {
  const [fichier, fichierDeLaCle] = [join(dossier, 'certificat.pem'), join(dossier, 'cle.pem')];
  const garde = certificatGarde(fichier, fichierDeLaCle);
  if (garde) return garde;

  const { generate } = await import('selfsigned');
  const { cert, private: key } = await generate([{ name: 'commonName', value: 'localhost' }], {
    keyType: 'ec',
    algorithm: 'sha256',
    notBeforeDate: new Date(Date.now() - JOUR),
    notAfterDate: new Date(Date.now() + 365 * JOUR),
    extensions: [
      { name: 'basicConstraints', cA: false },
      { name: 'extKeyUsage', serverAuth: true },
      {
        name: 'subjectAltName',
        altNames: [
          { type: 2, value: 'localhost' },
          { type: 7, ip: '127.0.0.1' },
          { type: 7, ip: '::1' },
        ],
      },
    ],
  });
  writeFileSync(fichierDeLaCle, key);
  writeFileSync(fichier, cert);
  return { cert, key };
}
