import { randomUUID } from 'node:crypto';
import { rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { BrowserContext, Page } from '@playwright/test';
import type { Question } from '../relay/src/ai/question';
import { type Contexte, PLAFONDS } from '../relay/src/context';
import { ouvrirLaBase } from '../relay/src/database';
import { creerLeRelais } from '../relay/src/handler';
import { ouvrirLaSession } from '../relay/src/sessions';
import reglages from './build-settings.json';

/** Where the app that tests build looks for its relay. Nothing answers there but this file. */
export const RELAIS = reglages.EXPO_PUBLIC_ADRESSE_DU_RELAIS;

type Objet = Record<string, unknown>;

/** Before the relay acts, or after it has. */
type Moment = 'avant' | 'apres';

interface Panne {
  chemin: string;
  moment: Moment;
  aLaisserPasser: number;
  arriver(demande: Request): Promise<void>;
}

/** What the AI answers until a test says otherwise. */
const REPONSES_DE_L_IA: Record<string, unknown> = {
  'lire-couverture': { titre: 'Les Fleurs du mal', auteur: 'Charles Baudelaire', editeur: 'Poulet-Malassis' },
  'lire-pile': {
    tranches: [
      { titre: 'Germinal', auteur: 'Émile Zola', complet: true },
      { titre: 'Bel-Ami', auteur: 'Guy de Maupassant', complet: true },
    ],
    sansTexte: 1,
  },
  'proposer-du-jour': {
    prochaines: [{ n: 1, pourquoi: 'Tu l’attends depuis longtemps.' }],
    decouvertes: [
      {
        titre: 'La Curée',
        auteur: 'Émile Zola',
        n: 1,
        lien: 'Le même monde, un étage plus haut.',
        court: 'Pour Paris.',
      },
    ],
    univers: [],
  },
  decouvrir: {
    decouvertes: [
      { titre: 'Une vie', auteur: 'Guy de Maupassant', n: 1, lien: 'La même mer.', court: 'Pour la Normandie.' },
      { titre: 'La Mare au diable', auteur: 'George Sand', n: 0, lien: '', court: 'Pour la campagne.' },
    ],
  },
  'auteur-du-jour': { n: 1, pourquoi: 'Ses romans ressemblent à ceux que tu gardes.', livres: ['Indiana'] },
};

/**
 * The real relay, over a database in memory, with what tests add to it: a mailbox, an AI whose answers are set,
 * a clock, and faults.
 */
export class RelaisDuBanc implements Contexte {
  /** The mail that left, oldest first. */
  readonly courriers: { adresse: string; code: string }[] = [];
  readonly recues: { methode: string; chemin: string; jeton: string; corps: Objet }[] = [];
  /** What the relay told its operator. */
  readonly signales: string[] = [];

  invitees: readonly string[] | null = null;
  leCourrierPart = true;
  readonly plafonds = { ...PLAFONDS };
  maintenant = () => Date.now();
  /** By the name of the door. The relay checks them like any answer of the AI; `impose` gets past that. */
  readonly ia = { ...REPONSES_DE_L_IA };
  /** By path: what comes back in place of the relay's answer, as long as it is there. A text leaves as it is. */
  readonly impose = new Map<string, { statut: number; corps: unknown }>();

  readonly base: Contexte['base'];
  readonly dossierDesFichiers = join(tmpdir(), `pagelin-relais-${randomUUID()}`);
  private readonly relais: ReturnType<typeof creerLeRelais>;
  private readonly pannes = new Set<Panne>();

  constructor(fichier = ':memory:') {
    this.base = ouvrirLaBase(fichier);
    this.relais = creerLeRelais(this);
  }

  origineAdmise = (_: string) => true;
  signaler = (message: string) => void this.signales.push(message);
  interrogerLIA: Contexte['interrogerLIA'] = async ({ porte }: Question) => ({ reponse: this.ia[porte] });

  async envoyerLeCode(adresse: string, code: string): Promise<void> {
    if (!this.leCourrierPart) throw new Error('No mail leaves.');
    this.courriers.push({ adresse, code });
  }

  /** The last code sent to this address. */
  codeDe(adresse: string): string {
    const courrier = this.courriers.findLast((envoye) => envoye.adresse === adresse);
    if (!courrier) throw new Error(`No code was sent to ${adresse}.`);
    return courrier.code;
  }

  /** As after a good code; answers the token. It writes nothing before it has begun or adopted a backup. */
  ouvrirUneSession(adresse: string, jeton: string = randomUUID()): string {
    ouvrirLaSession(this, adresse, jeton);
    return jeton;
  }

  /** Every session is refused from now on, as when an account is closed elsewhere. */
  fermerLesSessions(): void {
    this.base.lancer('DELETE FROM sessions');
  }

  /** The address of each open session. */
  connectees(): string[] {
    const sql = 'SELECT adresse FROM sessions JOIN comptes ON comptes.id = compte';
    return this.base.toutes<{ adresse: string }>(sql).map(({ adresse }) => adresse);
  }

  /** The finished copy by table, and the names of the files; null without an account. */
  sauvegardeDe(adresse: string): { tables: Record<string, Objet[]>; fichiers: string[] } | null {
    const compte = this.base.premiere<{ id: number }>('SELECT id FROM comptes WHERE adresse = ?', adresse);
    if (!compte) return null;
    const tables: Record<string, Objet[]> = {};
    const sql = 'SELECT t, contenu FROM lignes WHERE compte = ? ORDER BY t, cle';
    for (const { t, contenu } of this.base.toutes<{ t: string; contenu: string }>(sql, compte.id)) {
      tables[t] ??= [];
      tables[t].push(JSON.parse(contenu));
    }
    const fichiers = this.base.toutes<{ nom: string }>(
      'SELECT nom FROM fichiers WHERE compte = ? ORDER BY nom',
      compte.id,
    );
    return { tables, fichiers: fichiers.map(({ nom }) => nom) };
  }

  /** Cuts the line of one request to this path: the next one, or the one after `aLaisserPasser` others. */
  couper(chemin: string, moment: Moment, aLaisserPasser = 0): void {
    this.pannes.add({ chemin, moment, aLaisserPasser, arriver: () => Promise.reject(new TypeError('Line cut.')) });
  }

  /** Holds back the answer to one request until `lacher`. `arrivee` settles once the relay has acted on it. */
  retenir(chemin: string, aLaisserPasser = 0): { arrivee: Promise<void>; lacher(): void } {
    let lacher = () => {};
    const lachee = new Promise<void>((suite) => (lacher = suite));
    const arrivee = new Promise<void>((dire) => {
      const arriver = () => {
        dire();
        return lachee;
      };
      this.pannes.add({ chemin, moment: 'apres', aLaisserPasser, arriver });
    });
    return { arrivee, lacher };
  }

  /** The next request to this path fails for its caller, and reaches the relay all the same: whole, at `livrer`. */
  retarder(chemin: string): { livrer(): Promise<number> } {
    let enRoute: Request;
    const arriver = (demande: Request) => {
      enRoute = demande;
      return Promise.reject(new TypeError('Given up.'));
    };
    this.pannes.add({ chemin, moment: 'avant', aLaisserPasser: 0, arriver });
    return { livrer: async () => (await this.repondre(enRoute)).status };
  }

  /** Rejects, as `fetch` does, when the line is cut. */
  repondre = async (demande: Request, appelant = 'le banc'): Promise<Response> => {
    const { pathname: chemin } = new URL(demande.url);
    const jeton = /^Bearer (\S+)$/.exec(demande.headers.get('authorization') ?? '')?.[1] ?? '';
    const corps = demande.method === 'POST' ? enObjet(await demande.clone().text()) : {};
    this.recues.push({ methode: demande.method, chemin, jeton, corps });

    await this.tomberEnPanne(demande, chemin, 'avant');
    const reponse = this.reponseImposee(chemin) ?? (await this.relais(demande, appelant));
    await this.tomberEnPanne(demande, chemin, 'apres');
    return reponse;
  };

  /** Deletes the photos and voices that it was sent. */
  fermer(): void {
    rmSync(this.dossierDesFichiers, { recursive: true, force: true });
  }

  private reponseImposee(chemin: string): Response | undefined {
    const imposee = this.impose.get(chemin);
    if (!imposee) return undefined;
    const corps = typeof imposee.corps === 'string' ? imposee.corps : JSON.stringify(imposee.corps);
    return new Response(corps, { status: imposee.statut, headers: { 'access-control-allow-origin': '*' } });
  }

  private async tomberEnPanne(demande: Request, chemin: string, moment: Moment): Promise<void> {
    const panne = [...this.pannes].find((une) => une.chemin === chemin && une.moment === moment);
    if (!panne || panne.aLaisserPasser-- > 0) return;
    this.pannes.delete(panne);
    await panne.arriver(demande);
  }
}

function enObjet(texte: string): Objet {
  try {
    return JSON.parse(texte) ?? {};
  } catch {
    return {};
  }
}

/** Stands in for the internet of a unit test: `vi.stubGlobal('fetch', internetDe(relais))`. Nothing else answers. */
export function internetDe(relais: RelaisDuBanc): typeof fetch {
  return async (...appel) => {
    const demande = new Request(...appel);
    const { origin } = new URL(demande.url);
    if (origin !== RELAIS) throw new TypeError(`Nothing answers at ${origin}.`);
    const signal = appel[1]?.signal;
    const abandon = new Promise<never>((_, echouer) => signal?.addEventListener('abort', () => echouer(signal.reason)));
    return Promise.race([relais.repondre(demande), abandon]);
  };
}

/** For a journey on Android: `lancer({ serveur: serveurDe(relais) })`. */
export function serveurDe(relais: RelaisDuBanc) {
  return (demande: Request) => (new URL(demande.url).origin === RELAIS ? relais.repondre(demande) : undefined);
}

/** Answers the app's own requests in a browser, so that it meets the very addresses of a phone. */
export async function brancherLeRelais(page: Page | BrowserContext, relais: RelaisDuBanc): Promise<void> {
  await page.route(`${RELAIS}/**`, async (route) => {
    const demande = route.request();
    const corps = demande.postDataBuffer();
    const appel = new Request(demande.url(), {
      method: demande.method(),
      headers: await demande.allHeaders(),
      body: corps && new Uint8Array(corps),
    });
    const reponse = await relais.repondre(appel).catch(() => null);
    if (!reponse) return route.abort('connectionreset');
    await route.fulfill({
      status: reponse.status,
      headers: Object.fromEntries(reponse.headers),
      body: Buffer.from(await reponse.arrayBuffer()),
    });
  });
}
