import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { readFileSync } from 'node:fs';
import { Agent, request } from 'node:https';
import { join } from 'node:path';
import { Readable } from 'node:stream';

export type Processus = Awaited<ReturnType<typeof lancerLeRelais>>;

/** The relay as a process of its own, from a file for Node or a whole command, on a free port of loopback, and a client that trusts its certificate alone. */
export async function lancerLeRelais(
  commande: string | string[],
  donnees: string,
  reglages: Record<string, string> = {},
) {
  const ambiantes = Object.entries(process.env).filter(([nom]) => !nom.startsWith('RELAIS_'));
  const env = { ...Object.fromEntries(ambiantes), RELAIS_PORT: '0', RELAIS_DONNEES: donnees, ...reglages };
  const [programme = '', ...mots] = typeof commande === 'string' ? [process.execPath, commande] : commande;
  const enfant = spawn(programme, mots, { env: { ...env, NODE_ENV: 'production' } });
  const fin = once(enfant, 'close');
  let dit = '';
  const adresse = await new Promise<string>((pret, echouer) => {
    for (const flux of [enfant.stdout, enfant.stderr]) {
      flux.on('data', (texte) => {
        dit += texte;
        const [, annoncee] = /EXPO_PUBLIC_ADRESSE_DU_RELAIS=(\S+) npm start/.exec(dit) ?? [];
        if (annoncee) pret(annoncee);
      });
    }
    fin.then(() => echouer(new Error(dit)), echouer);
  });
  const agent = new Agent({ ca: readFileSync(join(donnees, 'certificat.pem')), keepAlive: true });

  function ouvrir(methode: string, chemin: string, jeton: string, corps?: string | Buffer | Readable) {
    return new Promise<Readable & { statusCode?: number }>((repondre, echouer) => {
      const options = { method: methode, agent, headers: { authorization: `Bearer ${jeton}` } };
      const demande = request(adresse + chemin, options, repondre).on('error', echouer);
      // The server hangs up soon after refusing a body that it hasn't read: the next request must not take that line.
      demande.on('response', (reponse) => {
        const { socket, statusCode } = reponse;
        if (statusCode === 413) reponse.on('end', () => socket.destroy());
      });
      if (corps instanceof Readable) corps.pipe(demande);
      else demande.end(corps);
    });
  }

  async function brut(...appel: Parameters<typeof ouvrir>) {
    const reponse = await ouvrir(...appel);
    return { statut: reponse.statusCode, octets: Buffer.concat(await reponse.toArray()) };
  }

  return {
    adresse,
    pid: enfant.pid!,
    dit: () => dit,
    ouvrir,
    brut,
    /** Closes the other end of what it writes to. */
    nePlusEcouter() {
      enfant.stdout.destroy();
      enfant.stderr.destroy();
    },
    async appeler(chemin: string, jeton: string, corps?: object) {
      const { statut, octets } = await brut(corps ? 'POST' : 'GET', chemin, jeton, corps && JSON.stringify(corps));
      return { statut, corps: JSON.parse(octets.toString()) };
    },
    /** Answers the exit code. */
    async arreter(signal: NodeJS.Signals = 'SIGKILL'): Promise<number | null> {
      enfant.kill(signal);
      const [code] = await fin;
      agent.destroy();
      return code;
    },
  };
}
