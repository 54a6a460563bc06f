import type { z } from 'zod';

/** Thrown wherever a request can go no further; the handler answers with it. */
export class Refus extends Error {
  readonly statut: number;
  readonly corps: object;

  constructor(statut: number, corps: object) {
    super(`Refused with ${statut}`);
    this.statut = statut;
    this.corps = corps;
  }
}

const demandeInvalide = () => new Refus(400, { erreur: 'demande' });

/** The caller's failure, not the relay's. */
function ligneCoupee(): never {
  throw demandeInvalide();
}

/** A body as it arrives. */
export async function* morceauxDe({ body }: Request): AsyncGenerator<Uint8Array> {
  const lecteur = body?.getReader();
  while (lecteur) {
    const { done, value } = await lecteur.read().catch(ligneCoupee);
    if (done) return;
    yield value;
  }
}

export const ENTETE_DU_RANG = 'pagelin-rang';

/** The place of a write among those that its session sent; null from a phone that doesn't count them. */
export function rangDe({ headers }: Request): number | null {
  const rang = headers.get(ENTETE_DU_RANG);
  if (rang === null) return null;
  if (!/^\d{1,15}$/.test(rang)) throw demandeInvalide();
  return Number(rang);
}

const PETIT_CORPS = 4096;

/** What phones send has five levels, and a row may hold some of its own. */
const NIVEAUX = 100;
const [GUILLEMET, CONTRE_OBLIQUE, CROCHET, FIN_DU_CROCHET, ACCOLADE, FIN_DE_L_ACCOLADE] = Buffer.from('"\\[]{}');

/** A few megabytes of "[" keep `JSON.parse` busy for seconds, and every other reader waits. */
function estTropProfond(octets: Buffer): boolean {
  let [niveau, dansUnTexte] = [0, false];
  for (let rang = 0; rang < octets.length; rang += 1) {
    const signe = octets[rang];
    if (signe === GUILLEMET) dansUnTexte = !dansUnTexte;
    else if (dansUnTexte) rang += signe === CONTRE_OBLIQUE ? 1 : 0;
    else if (signe === CROCHET || signe === ACCOLADE) niveau += 1;
    else if (signe === FIN_DU_CROCHET || signe === FIN_DE_L_ACCOLADE) niveau -= 1;
    if (niveau > NIVEAUX) return true;
  }
  return false;
}

async function octetsDe(demande: Request, auPlus: number): Promise<Buffer> {
  // HTTP holds a body to the length that it announces, and the server reads such a one faster than a stream.
  if (Number(demande.headers.get('content-length') ?? Number.NaN) <= auPlus) {
    const entier: ArrayBuffer = await demande.arrayBuffer().catch(ligneCoupee);
    return Buffer.from(entier);
  }
  const morceaux: Uint8Array[] = [];
  let octets = 0;
  for await (const morceau of morceauxDe(demande)) {
    octets += morceau.length;
    if (octets > auPlus) throw new Refus(413, { erreur: 'trop-grande' });
    morceaux.push(morceau);
  }
  return Buffer.concat(morceaux);
}

export async function lireLeCorps<T>(
  demande: Request,
  schema: z.ZodType<T>,
  octetsAuPlus = PETIT_CORPS,
  enJson = (octets: Buffer): unknown => JSON.parse(octets.toString()),
): Promise<T> {
  const octets = await octetsDe(demande, octetsAuPlus);
  if (estTropProfond(octets)) throw demandeInvalide();
  try {
    return schema.parse(enJson(octets));
  } catch {
    throw demandeInvalide();
  }
}

/** What the log may say of an error. Its message could quote an address, a password or a reader's words. */
export function natureDe(erreur: unknown): string {
  if (!(erreur instanceof Error)) return 'unknown error';
  const { code, originalCode, status, responseCode } = erreur as Record<string, unknown> & Error;
  return [erreur.constructor.name, code, originalCode, status, responseCode].filter(Boolean).join(' ');
}
