import { readdirSync, readFileSync, renameSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { Agent, request } from 'node:https';
import { join } from 'node:path';
import { vi } from 'vitest';
import { quiAppelle } from '../../../tests/bad-network';
import { RELAIS, RelaisDuBanc } from '../../../tests/relay';
import { lancerLeRelais, type Processus } from '../../tests/process';
import { unDossier } from '../phones';

interface Demande {
  methode: string;
  chemin: string;
  entetes: Record<string, string>;
  corps: Buffer;
}

/** Of a hundred requests, how many meet each; the others pass. */
const SORTS = {
  'cut before the relay': 7,
  'cut after the relay': 7,
  late: 7,
  doubled: 7,
  'answer held back': 9,
  'relay killed': 3,
} as const;

type Sort = keyof typeof SORTS | 'upload cut';

/** One upload in so many is cut somewhere in its bytes: few requests are uploads. */
const UPLOADS_PAR_COUPURE = 3;

/** The real one: the clock that storms set is not the machine's. */
const minuterie = setTimeout;
const attendre = (ms: number) => new Promise((suite) => minuterie(suite, ms));
const unTour = () => new Promise((suite) => setImmediate(suite));

/** The relay reads the time where the phones' clock is written: a day has only so many codes, and a storm many days. */
const aLHeureDe = (horloge: string) =>
  `--import=data:text/javascript,${encodeURIComponent(
    `import { readFileSync } from 'node:fs'; Date.now = () => Number(readFileSync(${JSON.stringify(horloge)}, 'utf8'));`,
  )}`;

/** The relay's own process, and all that can happen between it and the phones. `noter` hears of each fault. */
export class Intemperies {
  readonly fautes = new Map<string, number>();
  calme = false;
  protected readonly sorts: Record<keyof typeof SORTS, number> = SORTS;
  private readonly donnees = unDossier();
  private readonly horloge = join(this.donnees, 'horloge');
  /** Looks into the data folder, beside the process. */
  readonly garde = new RelaisDuBanc(join(this.donnees, 'relais.db'));
  private processus: Processus | undefined;
  private agent: Agent | undefined;
  private auRelais: Promise<unknown> = Promise.resolve();
  private readonly retenues: (() => void)[] = [];
  private readonly enRetard: Demande[] = [];

  constructor(
    protected readonly tirer: (parmi: number) => number,
    private readonly noter: (pas: string) => void,
  ) {
    vi.stubGlobal('fetch', this.fetch);
    process.on('exit', this.arreterLeProcessus);
  }

  private arreterLeProcessus = () => void this.processus?.arreter();

  compter(faute: string): void {
    this.fautes.set(faute, (this.fautes.get(faute) ?? 0) + 1);
  }

  get total(): number {
    return [...this.fautes.values()].reduce((somme, nombre) => somme + nombre, 0);
  }

  async lancer(): Promise<void> {
    this.mettreALHeure();
    this.processus = await lancerLeRelais('relay/dist/relay.mjs', this.donnees, {
      NODE_OPTIONS: aLHeureDe(this.horloge),
    });
    this.agent = new Agent({ ca: readFileSync(join(this.donnees, 'certificat.pem')), keepAlive: true });
  }

  async tuer(): Promise<void> {
    await this.processus?.arreter();
    this.agent?.destroy();
  }

  async fermer(): Promise<void> {
    await this.auRelais;
    await this.tuer();
    process.off('exit', this.arreterLeProcessus);
    this.garde.fermer();
    rmSync(this.donnees, { recursive: true, force: true });
  }

  /** In the last mail that left; null when the relay was started anew since. */
  leCodeRecu = (): string | null => {
    const dossier = join(this.donnees, 'courriers');
    const courriers = readdirSync(dossier).map((nom) => join(dossier, nom));
    const dernier = courriers.sort((a, b) => statSync(b).mtimeMs - statSync(a).mtimeMs)[0];
    return (dernier && /\b\d{6}\b/.exec(readFileSync(dernier, 'utf8'))?.[0]) ?? null;
  };

  /** One of the answers that are held back, or of the requests that their phone gave up on, gets there. */
  avancer(): void {
    const rang = this.tirer(this.retenues.length + this.enRetard.length || 1);
    const retenue = this.retenues[rang];
    if (retenue) {
      this.retenues.splice(rang, 1);
      retenue();
      return;
    }
    const [demande] = this.enRetard.splice(rang - this.retenues.length, 1);
    if (!demande) return;
    this.noter(`late, ${demande.methode} ${demande.chemin} reaches the relay`);
    this.enFile(() => this.livrer(demande)).catch(() => {});
  }

  seCalmer(): void {
    this.calme = true;
    while (this.retenues.length + this.enRetard.length > 0) this.avancer();
  }

  /** Until the apps wait for nothing but answers that are held back. */
  async laisserFaire(): Promise<void> {
    for (let calmes = 0; calmes < 4; ) {
      const enCours = this.auRelais;
      await enCours;
      vi.advanceTimersByTime(1);
      await unTour();
      calmes = enCours === this.auRelais ? calmes + 1 : 0;
    }
  }

  private mettreALHeure(): void {
    writeFileSync(`${this.horloge}.new`, String(Date.now()));
    renameSync(`${this.horloge}.new`, this.horloge);
  }

  /** The requests reach the relay in the order they left. */
  private enFile<T>(faire: () => Promise<T>): Promise<T> {
    const fait = this.auRelais.then(faire);
    this.auRelais = fait.catch(() => {});
    return fait;
  }

  protected livrer({ methode, chemin, entetes, corps }: Demande): Promise<Response> {
    this.mettreALHeure();
    return new Promise((repondre, echouer) => {
      const options = { method: methode, agent: this.agent, headers: entetes };
      request(this.processus!.adresse + chemin, options, (reponse) => {
        reponse.toArray().then((morceaux) => {
          repondre(new Response(Buffer.concat(morceaux), { status: reponse.statusCode }));
        }, echouer);
      })
        .on('error', echouer)
        .end(corps);
    });
  }

  private tirerUnSort(methode: string): Sort | null {
    let rang = this.tirer(100);
    if (this.calme) return null;
    if (methode === 'PUT' && this.tirer(UPLOADS_PAR_COUPURE) === 0) return 'upload cut';
    for (const [sort, part] of Object.entries(this.sorts)) {
      if (rang < part) return sort as Sort;
      rang -= part;
    }
    return null;
  }

  private fetch: typeof fetch = async (...appel) => {
    const lancement = quiAppelle.getStore();
    if (lancement?.fini) return new Promise(() => {});
    const { signal } = appel[1] ?? {};
    const abandon = new Promise<never>((_, echouer) => signal?.addEventListener('abort', () => echouer(signal.reason)));
    try {
      return await Promise.race([this.subir(new Request(...appel)), abandon]);
    } finally {
      // An app that was killed hears nothing more.
      if (lancement?.fini) await new Promise(() => {});
    }
  };

  private async subir(envoyee: Request): Promise<Response> {
    const sort = this.tirerUnSort(envoyee.method);
    const chemin = new URL(envoyee.url).pathname;
    this.noter(`${envoyee.method} ${chemin}${sort ? `: ${sort}` : ''}`);
    if (sort) this.compter(sort);
    const reponse = await this.enFile(async () => {
      const corps = Buffer.from(await envoyee.arrayBuffer());
      const demande = { methode: envoyee.method, chemin, entetes: Object.fromEntries(envoyee.headers), corps };
      if (sort === 'cut before the relay') throw new TypeError('Cut before the relay.');
      if (sort === 'late') {
        this.enRetard.push(demande);
        throw new TypeError('Given up.');
      }
      if (sort === 'upload cut') await this.couperEnChemin(demande);
      if (sort === 'relay killed') return this.tuerPendant(demande);
      const premiere = await this.livrer(demande);
      if (sort !== 'doubled') return premiere;
      const seconde = await this.livrer(demande);
      return this.tirer(2) ? premiere : seconde;
    });
    if (sort === 'answer held back') await new Promise<void>((lacher) => this.retenues.push(lacher));
    if (sort === 'cut after the relay') throw new TypeError('Cut after the relay.');
    return reponse;
  }

  /** Announces the whole length to the relay, and breaks off before the end. */
  private async couperEnChemin(demande: Demande): Promise<never> {
    const { length } = demande.corps;
    const partis = this.tirer(length);
    const entetes = { ...demande.entetes, 'content-length': String(length) };
    await this.livrerLeDebut({ ...demande, entetes, corps: demande.corps.subarray(0, partis) });
    throw new TypeError(`Cut after ${partis} of ${length} bytes.`);
  }

  protected async livrerLeDebut({ methode, chemin, entetes, corps }: Demande): Promise<void> {
    const options = { method: methode, agent: this.agent, headers: entetes };
    const envoi = request(this.processus!.adresse + chemin, options);
    envoi.on('error', () => {});
    envoi.flushHeaders();
    if (corps.length > 0) envoi.write(corps);
    await attendre(5);
    envoi.destroy();
    // The relay may take what it has for the whole file: it gets the time to keep it.
    await attendre(20);
  }

  private async tuerPendant(demande: Demande): Promise<Response> {
    const reponse = this.livrer(demande);
    reponse.catch(() => {});
    await attendre(this.tirer(12));
    await this.tuer();
    await this.lancer();
    return reponse;
  }
}

/** The same, with the relay in this process: it is never killed, and a walk through it takes seconds. */
export class Averses extends Intemperies {
  protected override readonly sorts = { ...SORTS, 'relay killed': 0 };

  override async lancer(): Promise<void> {}
  override async tuer(): Promise<void> {}
  override leCodeRecu = () => this.garde.courriers.at(-1)?.code ?? null;

  protected override livrer({ methode, chemin, entetes, corps }: Demande): Promise<Response> {
    const body = corps.length > 0 ? new Uint8Array(corps) : undefined;
    return this.garde.repondre(new Request(RELAIS + chemin, { method: methode, headers: entetes, body }));
  }

  /** The announced length tells the relay that the end is missing. */
  protected override async livrerLeDebut(demande: Demande): Promise<void> {
    await this.livrer(demande);
  }
}
