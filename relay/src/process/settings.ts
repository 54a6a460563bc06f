import { createPrivateKey, X509Certificate } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { isIPv4 } from 'node:net';
import { resolve } from 'node:path';
import { createSecureContext } from 'node:tls';
import type { ReglagesDeLIA } from '../ai/service';
import { PLAFONDS, type Plafonds } from '../context';
import { estUneAdresse } from '../sign-in';

export interface Certificat {
  cert: string;
  key: string;
}

export interface Smtp {
  hote: string;
  port: number;
  /** "si-offert" only on this machine: elsewhere the codes and the password could travel in the clear. */
  chiffrement: 'tls' | 'starttls' | 'si-offert';
  compte: { user: string; pass: string } | undefined;
  expediteur: string;
}

export interface Reglages {
  hote: string;
  port: number;
  transport: Certificat | 'certificat-maison' | 'derriere-un-proxy';
  donnees: string;
  /** Null: mails are written as files. */
  smtp: Smtp | null;
  invitees: string[] | null;
  origines: string[] | 'cette-machine';
  ia: ReglagesDeLIA | null;
  plafonds: Plafonds;
}

const MEGAOCTET = 1_000_000;

const estCetteMachine = (hote: string) =>
  ['localhost', '::1', '[::1]'].includes(hote) || (isIPv4(hote) && hote.startsWith('127.'));

const enUrl = (texte: string) => (URL.canParse(texte) ? new URL(texte) : null);

/** Reads variables and collects what is wrong with them. A fault never quotes a value, which may be a secret. */
class Lecture {
  readonly fautes: string[] = [];
  readonly connus = new Set<string>();
  private readonly variables: NodeJS.Dict<string>;

  constructor(variables: NodeJS.Dict<string>) {
    this.variables = variables;
  }

  texte(nom: string): string {
    this.connus.add(nom);
    return this.variables[nom]?.trim() ?? '';
  }

  liste(nom: string): string[] {
    return this.texte(nom)
      .toLowerCase()
      .split(/[\s,]+/)
      .filter(Boolean);
  }

  entier(nom: string, parDefaut: number, auPlus = 1_000_000): number {
    const texte = this.texte(nom);
    this.exiger(/^\d*$/.test(texte) && Number(texte) <= auPlus, `${nom} must be a whole number from 0 to ${auPlus}.`);
    return texte === '' ? parDefaut : Number(texte);
  }

  exiger(condition: unknown, faute: string): void {
    if (!condition) this.fautes.push(faute);
  }
}

function lireLeTransport(lecture: Lecture): Reglages['transport'] {
  const proxy = lecture.texte('RELAIS_DERRIERE_UN_PROXY');
  const [certificat, cle] = [lecture.texte('RELAIS_CERTIFICAT'), lecture.texte('RELAIS_CLE_DU_CERTIFICAT')];
  lecture.exiger(['', 'oui', 'non'].includes(proxy), 'RELAIS_DERRIERE_UN_PROXY must be "oui" or "non".');
  if (proxy === 'oui') {
    lecture.exiger(!certificat && !cle, 'Behind a proxy the certificate is the proxy’s: leave RELAIS_CERTIFICAT out.');
    return 'derriere-un-proxy';
  }
  if (!certificat && !cle) return 'certificat-maison';
  try {
    const lu = { cert: readFileSync(certificat, 'utf8'), key: readFileSync(cle, 'utf8') };
    createSecureContext(lu);
    // It lets through two keys of different kinds, which no browser could then speak to.
    if (!new X509Certificate(lu.cert).checkPrivateKey(createPrivateKey(lu.key))) throw new TypeError();
    return lu;
  } catch {
    lecture.fautes.push(
      'RELAIS_CERTIFICAT and RELAIS_CLE_DU_CERTIFICAT must name readable PEM files that go together.',
    );
    return { cert: '', key: '' };
  }
}

function lireLeSmtp(lecture: Lecture): Smtp | null {
  const [texte, expediteur] = [lecture.texte('RELAIS_SMTP'), lecture.texte('RELAIS_EXPEDITEUR')];
  if (texte === '') return null;
  lecture.exiger(estUneAdresse(expediteur), 'RELAIS_EXPEDITEUR must be the e-mail address that codes are sent from.');
  try {
    const { protocol, hostname, port, username, password } = new URL(texte);
    if (!['smtp:', 'smtps:'].includes(protocol) || hostname === '') throw new TypeError();
    const starttls = estCetteMachine(hostname) ? 'si-offert' : 'starttls';
    return {
      hote: hostname.replace(/^\[|\]$/g, ''),
      port: Number(port || (protocol === 'smtps:' ? 465 : 587)),
      chiffrement: protocol === 'smtps:' ? 'tls' : starttls,
      compte: username ? { user: decodeURIComponent(username), pass: decodeURIComponent(password) } : undefined,
      expediteur,
    };
  } catch {
    lecture.fautes.push('RELAIS_SMTP must look like smtps://user:password@host:465 or smtp://user:password@host:587.');
    return null;
  }
}

function lireLIA(lecture: Lecture): ReglagesDeLIA | null {
  const cle = lecture.texte('RELAIS_IA_CLE');
  const modele = lecture.texte('RELAIS_IA_MODELE') || 'claude-sonnet-5-6';
  const adresse = lecture.texte('RELAIS_IA_ADRESSE') || 'https://api.anthropic.com';
  const url = enUrl(adresse);
  lecture.exiger(
    url?.protocol === 'https:' || (url?.protocol === 'http:' && estCetteMachine(url.hostname)),
    'RELAIS_IA_ADRESSE must be an https address.',
  );
  return cle === '' ? null : { cle, modele, adresse };
}

function lireLesPlafonds(lecture: Lecture): Plafonds {
  const octets = (nom: string, parDefaut: number) => lecture.entier(nom, parDefaut / MEGAOCTET) * MEGAOCTET;
  return {
    octetsParFichier: octets('RELAIS_MO_PAR_FICHIER', PLAFONDS.octetsParFichier),
    octetsParCompte: octets('RELAIS_MO_PAR_COMPTE', PLAFONDS.octetsParCompte),
    photosParJour: lecture.entier('RELAIS_PHOTOS_PAR_JOUR', PLAFONDS.photosParJour),
    propositionsParJour: lecture.entier('RELAIS_PROPOSITIONS_PAR_JOUR', PLAFONDS.propositionsParJour),
  };
}

/** The settings, or all that is wrong with them. */
export function lireLesReglages(
  variables: NodeJS.Dict<string>,
  donneesParDefaut: string,
): { ok: true; reglages: Reglages } | { ok: false; fautes: string[] } {
  const lecture = new Lecture(variables);
  const hote = lecture.texte('RELAIS_HOTE') || '127.0.0.1';
  const transport = lireLeTransport(lecture);
  const invitees = lecture.liste('RELAIS_INVITEES');
  const origines = lecture.liste('RELAIS_ORIGINES');
  lecture.exiger(invitees.every(estUneAdresse), 'RELAIS_INVITEES must be e-mail addresses, separated by commas.');
  lecture.exiger(
    origines.every((origine) => enUrl(origine)?.origin === origine),
    'RELAIS_ORIGINES must be origins such as https://app.example, without a path, separated by commas.',
  );

  // A proxy opens it to the world even where it listens on loopback.
  const ouvert = !estCetteMachine(hote) || transport === 'derriere-un-proxy';
  if (ouvert) {
    const raison = 'A relay that others can reach needs';
    lecture.exiger(lecture.texte('RELAIS_SMTP'), `${raison} RELAIS_SMTP.`);
    lecture.exiger(invitees.length > 0, `${raison} RELAIS_INVITEES.`);
    lecture.exiger(transport !== 'certificat-maison', `${raison} RELAIS_CERTIFICAT, or RELAIS_DERRIERE_UN_PROXY=oui.`);
  }

  const reglages: Reglages = {
    hote,
    port: lecture.entier('RELAIS_PORT', 8443, 65_535),
    transport,
    donnees: resolve(lecture.texte('RELAIS_DONNEES') || donneesParDefaut),
    smtp: lireLeSmtp(lecture),
    invitees: invitees.length > 0 ? invitees : null,
    origines: origines.length > 0 || ouvert ? origines : 'cette-machine',
    ia: lireLIA(lecture),
    plafonds: lireLesPlafonds(lecture),
  };
  for (const nom of Object.keys(variables)) {
    lecture.exiger(!nom.startsWith('RELAIS_') || lecture.connus.has(nom), `${nom} is no setting of the relay.`);
  }
  return lecture.fautes.length > 0 ? { ok: false, fautes: lecture.fautes } : { ok: true, reglages };
}

export function origineAdmise(origines: Reglages['origines'], origine: string): boolean {
  return origines === 'cette-machine' ? estCetteMachine(enUrl(origine)?.hostname ?? '') : origines.includes(origine);
}
