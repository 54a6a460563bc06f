import type { Horloge } from './clock';
import type { Disque } from './files';
import type { FilDesModules } from './module-thread';
import { Emetteur } from './modules';

/**
 * "muette": nothing ever comes. With `debut`, the body begins, then breaks or stalls. With `duree`, it needs so many
 * milliseconds to come.
 */
type Issue = Response | 'muette' | { debut: string; puis: 'coupee' | 'muette' } | { reponse: Response; duree: number };

/** A server. Nothing: the request isn't for it. */
export type Serveur = (demande: Request) => Issue | undefined | Promise<Issue | undefined>;

interface Recue {
  /** Where the redirects led. */
  adresse: string;
  statut: number;
  entetes: [string, string][];
  corps: Buffer<ArrayBuffer>;
  fin: 'coupee' | 'muette' | null;
  /** Milliseconds until all of the body has come. */
  duree: number;
}

const ALLER_ET_RETOUR = 50;
/** What a request calls itself that isn't given a name: all of Android's go through this library. */
const SANS_NOM = 'okhttp/4.12.0';
/** A download is given up when nothing more has come for so long. */
const SILENCE_AU_PLUS = 10_000;

/** What lies beyond the phone. No request leaves this process. */
export class Reseau {
  enLigne = true;
  /** "GET https://…", in their order. */
  readonly demandes: string[] = [];
  /** The addresses of the pictures that views asked for. */
  readonly images: string[] = [];
  /** The sites that know this phone again: each leaves a cookie wherever the phone takes one. */
  readonly cookies = new Set<string>();

  /** The first of the `serveurs` that answers is heard; they may change while a journey runs. */
  constructor(
    readonly serveurs: Serveur[],
    readonly horloge: Horloge,
  ) {}

  /** Fails like a phone without network when nobody answers. `fin` never comes when the body stalls. */
  async envoyer(adresse: string, { credentials = 'omit', ...options }: RequestInit) {
    const demande = new Request(adresse, options);
    this.demandes.push(`${demande.method} ${adresse}`);
    const avecCookies = credentials === 'include';
    if (avecCookies && this.cookies.has(new URL(adresse).host)) demande.headers.set('Cookie', 'deja-venu=oui');
    const recue = await this.transmettre(demande);
    if (avecCookies) this.cookies.add(new URL(recue.adresse).host);
    return recue;
  }

  /** Whether a view gets its picture. Only the view's own `headers` go with the request, not those of its source. */
  async imageArrive(adresse: string, headers: Record<string, string> = {}): Promise<boolean> {
    this.images.push(adresse);
    const recue = await this.transmettre(new Request(adresse, { headers })).catch(() => null);
    if (recue) this.cookies.add(new URL(recue.adresse).host);
    return recue !== null && recue.statut >= 200 && recue.statut <= 299 && recue.corps.length > 0;
  }

  private async transmettre(demande: Request) {
    if (!demande.headers.has('User-Agent')) demande.headers.set('User-Agent', SANS_NOM);
    await this.horloge.laisserPasser(ALLER_ET_RETOUR);
    const reponse = await this.horloge.pendant(this.demander(demande));
    return reponse === 'muette' ? new Promise<never>(() => {}) : reponse;
  }

  private async demander(demande: Request): Promise<Recue | 'muette'> {
    for (const serveur of this.enLigne ? this.serveurs : []) {
      const issue = await serveur(demande.clone());
      if (issue === undefined) continue;
      if (issue === 'muette') return issue;
      const { reponse, duree } =
        'debut' in issue
          ? { reponse: new Response(issue.debut), duree: issue.puis === 'muette' ? Infinity : 0 }
          : 'duree' in issue
            ? issue
            : { reponse: issue, duree: 0 };
      const ailleurs = reponse.headers.get('location');
      if (ailleurs) return this.demander(new Request(ailleurs, { method: demande.method, headers: demande.headers }));
      const corps = Buffer.from(await reponse.arrayBuffer());
      return {
        adresse: demande.url,
        statut: reponse.status,
        entetes: [...reponse.headers],
        corps,
        fin: 'debut' in issue ? issue.puis : null,
        duree,
      };
    }
    throw new Error(`Unable to resolve host "${new URL(demande.url).host}"`);
  }
}

/** The native half of Expo's `fetch`. */
export function moduleFetch(reseau: Reseau) {
  class NativeResponse extends Emetteur {
    recue?: Awaited<ReturnType<Reseau['envoyer']>>;
    abandon?: Promise<void>;
    get status() {
      return this.recue?.statut;
    }
    get url() {
      return this.recue?.adresse ?? '';
    }
    get _rawHeaders() {
      return this.recue?.entetes;
    }
    /** As on Android, a body that broke or was given up is handed over as far as it came, without an error. */
    async text() {
      await Promise.race([this.abandon, reseau.horloge.laisserPasser(this.recue?.duree ?? 0)]);
      return this.recue?.corps.toString();
    }
  }

  class NativeRequest extends Emetteur {
    cancel = () => {};
    constructor(private readonly reponse: NativeResponse) {
      super();
    }
    start(adresse: string, { method, headers, credentials }: RequestInit, body: Uint8Array<ArrayBuffer> | null) {
      return new Promise((repondre, echouer) => {
        this.reponse.abandon = new Promise((abandonner) => {
          this.cancel = () => {
            abandonner();
            echouer(new Error('Fetch request has been canceled'));
          };
        });
        reseau
          .envoyer(adresse, { method, headers, credentials, body })
          .then((recue) => repondre(Object.assign(this.reponse, { recue })), echouer);
      });
    }
  }

  return { NativeRequest, NativeResponse };
}

/** The part of expo-file-system that sends and fetches files. */
export function transferts(reseau: Reseau, disque: Disque, fil: FilDesModules) {
  type Options = { httpMethod?: string; headers?: Record<string, string> };

  class FileSystemUploadTask extends Emetteur {
    async start(adresse: string, fichier: { uri: string }, { httpMethod, headers }: Options) {
      const body = disque.octets(fichier.uri);
      const { statut, corps, entetes } = await reseau.envoyer(adresse, { method: httpMethod, headers, body });
      return { status: statut, body: corps.toString(), headers: Object.fromEntries(entetes) };
    }
  }

  return {
    FileSystemUploadTask,
    FileSystemDownloadTask: class extends Emetteur {},
    /** One that can be given up has a number, and a thread of its own. */
    async downloadFileAsync(adresse: string, vers: { uri: string }, options?: Options, numero?: string) {
      const { statut, corps, fin, duree } = await reseau.envoyer(adresse, { headers: options?.headers });
      if (statut < 200 || statut > 299) throw new Error(`Unable to download a file: response has status: ${statut}`);
      const recevoir = async () => {
        await reseau.horloge.laisserPasser(fin === 'muette' ? SILENCE_AU_PLUS : duree);
        disque.ecrire(vers.uri, corps);
        if (fin) throw new Error('unexpected end of stream');
        return vers.uri;
      };
      return numero ? recevoir() : fil.occuper(recevoir);
    },
  };
}
