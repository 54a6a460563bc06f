import { once } from 'node:events';
import { mkdirSync } from 'node:fs';
import { type Server, createServer as serveurHttp } from 'node:http';
import { createServer as serveurHttps } from 'node:https';
import { type AddressInfo, isIPv6 } from 'node:net';
import { join } from 'node:path';
import { getRequestListener } from '@hono/node-server';
import { leServiceDIA, souciDeLIA } from '../ai/service';
import type { Contexte } from '../context';
import { ouvrirLaBase } from '../database';
import { balayerLesObjets } from '../disk';
import { oublierCeQuiEstPerime, viderLeJournal } from '../expiry';
import { creerLeRelais } from '../handler';
import { MINUTE } from '../limits';
import { natureDe } from '../requests';
import { appelantDe } from './caller';
import { certificatMaison } from './certificate';
import { DONNEES_PAR_DEFAUT, verrouillerLesDonnees } from './data-folder';
import { courrierEnFichiers, courrierParSmtp, essayerLeCourrier } from './mail';
import { lireLesReglages, origineAdmise, type Reglages } from './settings';

/** A long voice on a slow network takes its time; a line that says nothing is closed. */
const DUREE_D_UNE_DEMANDE = 30 * MINUTE;
const SILENCE_AU_PLUS = 2 * MINUTE;
const ENTRE_DEUX_OUBLIS = 60 * MINUTE;
const DELAI_D_ARRET = 10_000;

const SURVEILLANCE_DU_PARENT = 1000;

const dire = (message: string) => console.log(message);
const signaler = (message: string) => console.error(`${new Date().toISOString()} ${message}`);

/** Nobody may read what is said any more: readers still need their relay. */
for (const flux of [process.stdout, process.stderr]) flux.on('error', () => {});

function leContexte({ donnees, smtp, invitees, origines, plafonds, ia }: Reglages): Contexte {
  return {
    base: ouvrirLaBase(join(donnees, 'relais.db')),
    dossierDesFichiers: join(donnees, 'fichiers'),
    invitees,
    origineAdmise: (origine) => origineAdmise(origines, origine),
    plafonds,
    maintenant: Date.now,
    envoyerLeCode: smtp ? courrierParSmtp(smtp) : courrierEnFichiers(join(donnees, 'courriers'), dire),
    interrogerLIA: leServiceDIA(ia),
    signaler,
  };
}

async function leServeur({ transport, donnees }: Reglages): Promise<Server> {
  const delais = { requestTimeout: DUREE_D_UNE_DEMANDE, keepAliveTimeout: SILENCE_AU_PLUS };
  if (transport === 'derriere-un-proxy') return serveurHttp(delais);
  return serveurHttps({
    ...delais,
    ...(transport === 'certificat-maison' ? await certificatMaison(donnees) : transport),
  });
}

function annoncer({ hote, transport, donnees, smtp, ia }: Reglages, port: number): void {
  const adresse = `${transport === 'derriere-un-proxy' ? 'http' : 'https'}://${isIPv6(hote) ? `[${hote}]` : hote}:${port}`;
  const lignes = [
    `The relay listens at ${adresse} and keeps its data in ${donnees}`,
    !smtp && 'No mail server is set: each code is written to a file, named here.',
    !ia && 'No AI key is set: photos are not read and nothing is proposed; the rest works.',
    transport === 'certificat-maison' &&
      `Its certificate is its own: open ${adresse} once in your browser and accept it. Then start the app with\n\n` +
        `  EXPO_PUBLIC_ADRESSE_DU_RELAIS=${adresse} npm start\n`,
  ];
  dire(lignes.filter(Boolean).join('\n'));
}

/** npm passes a signal on to its shell only, which ends without a word to the relay. */
function quandNpmSArrete(arreter: () => void): void {
  if (!process.env.npm_lifecycle_event) return;
  const parent = process.ppid;
  setInterval(() => process.ppid !== parent && arreter(), SURVEILLANCE_DU_PARENT).unref();
}

/** Otherwise a wrong password or key shows only when a reader needs it. The relay runs on in any case. */
async function prevenirPourLeCourrier({ smtp }: Reglages): Promise<void> {
  if (!smtp) return;
  await essayerLeCourrier(smtp).catch((erreur) =>
    signaler(`Warning: no code can leave, the mail server refuses or can't be reached: ${natureDe(erreur)}`),
  );
}

async function prevenirPourLIA({ ia }: Reglages): Promise<void> {
  const souci = ia && (await souciDeLIA(ia));
  if (souci) signaler(`Warning: requests to the AI will fail: ${souci}`);
}

async function demarrer(reglages: Reglages): Promise<void> {
  // The readers' libraries are nobody else's on this machine.
  process.umask(0o077);
  mkdirSync(reglages.donnees, { recursive: true });
  // Before anything else: a second relay would sweep away what the first is receiving.
  verrouillerLesDonnees(reglages.donnees);
  const serveur = (await leServeur(reglages)).setTimeout(SILENCE_AU_PLUS);
  await once(serveur.listen(reglages.port, reglages.hote), 'listening');

  const contexte = leContexte(reglages);
  oublierCeQuiEstPerime(contexte);
  setInterval(oublierCeQuiEstPerime, ENTRE_DEUX_OUBLIS, contexte).unref();
  balayerLesObjets(contexte);
  const relais = creerLeRelais(contexte);
  serveur.on(
    'request',
    getRequestListener((demande, { incoming }) => {
      const transmis = reglages.transport === 'derriere-un-proxy' ? demande.headers.get('x-forwarded-for') : null;
      return relais(demande, appelantDe(incoming.socket.remoteAddress ?? '', transmis));
    }),
  );

  function sortir(): void {
    viderLeJournal(contexte);
    process.exit(0);
  }
  function arreter(): void {
    serveur.close(sortir);
    setTimeout(sortir, DELAI_D_ARRET);
  }
  for (const signal of ['SIGINT', 'SIGTERM']) process.once(signal, arreter);
  quandNpmSArrete(arreter);
  annoncer(reglages, (serveur.address() as AddressInfo).port);
  await Promise.all([prevenirPourLeCourrier(reglages), prevenirPourLIA(reglages)]);
}

function renoncer(fautes: string[]): never {
  console.error(['The relay can’t start (see relay/README.md):', ...fautes].join('\n- '));
  process.exit(1);
}

const lecture = lireLesReglages(process.env, DONNEES_PAR_DEFAUT);
if (!lecture.ok) renoncer(lecture.fautes);
await demarrer(lecture.reglages).catch((erreur: Error) => renoncer([erreur.message]));
