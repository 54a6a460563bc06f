import type { BrowserContext, Page } from '@playwright/test';

/** Where the app looks for its relay unless its build says otherwise. Nothing answers there but this file. */
export const RELAIS = 'https://relais.pagelin.example';

export interface DemandeAuRelais {
  methode: string;
  /** With what follows it, without the host. */
  chemin: string;
  /** Their names in lower case. */
  entetes: Record<string, string | undefined>;
  corps: Uint8Array;
}

export interface ReponseDuFauxRelais {
  statut: number;
  /** Bytes leave as they are, a text too; anything else as JSON. */
  corps: unknown;
}

type Objet = Record<string, unknown>;

interface LigneEnLigne {
  t: string;
  cle: string;
  contenu: string;
}

interface Compte {
  /** The phone that writes this backup. */
  telephone: string;
  format: unknown;
  versionDesDonnees: unknown;
  lignes: Map<string, LigneEnLigne>;
  derniere: string;
  fichiers: Map<string, Uint8Array>;
}

interface Code {
  code: string;
  envoyeLe: number;
  essais: number;
}

const MINUTE = 60_000;
const VALIDITE_DU_CODE = 10 * MINUTE;
const ESSAIS_PAR_CODE = 5;
const LIGNES_PAR_PAGE = 500;
const LIGNES_PAR_ENVOI = 200;

const reponse = (statut: number, corps: unknown = {}): ReponseDuFauxRelais => ({ statut, corps });
const refus = (statut: number, code: string, plus: object = {}) => reponse(statut, { code, ...plus });
const ordre = (a: { t: string; cle: string }, b: { t: string; cle: string }) =>
  a.t === b.t ? Number(a.cle > b.cle) - Number(a.cle < b.cle) : a.t > b.t ? 1 : -1;

const estUnePhoto = ({ image }: Objet) => typeof image === 'string' && image.startsWith('/9j/');
const estUneListe = ({ livres }: Objet) => Array.isArray(livres);

/** What the AI doors must be given: photos come as the base 64 of a JPEG. */
const DEMANDES_A_L_IA: Record<string, (corps: Objet) => boolean> = {
  'lire-couverture': estUnePhoto,
  'lire-pile': estUnePhoto,
  'proposer-du-jour': estUneListe,
  decouvrir: estUneListe,
  'auteur-du-jour': ({ candidats }) => Array.isArray(candidats),
};

/** What the AI doors answer until a test says otherwise. */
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
 * The relay as the app knows it: it keeps accounts, codes, backups and files in memory, and refuses what a
 * real one would. A test reads the codes that it "sent", the requests that it received, and sets its answers.
 */
export class FauxRelais {
  /** The mail that left, oldest first. */
  readonly courriers: { adresse: string; code: string }[] = [];
  readonly recues: { methode: string; chemin: string; jeton: string; corps: Objet }[] = [];
  readonly comptes = new Map<string, Compte>();
  readonly sessions = new Map<string, { adresse: string; telephone: string }>();

  /** Null: anyone may open an account. */
  invitees: readonly string[] | null = null;
  leCourrierPart = true;
  octetsParFichier = 20_000_000;
  octetsParCompte = 1_000_000_000;
  /** By the name of the door. */
  readonly ia = { ...REPONSES_DE_L_IA };
  /** By path: what comes back in place of the usual answer, as long as it is there. */
  readonly impose = new Map<string, ReponseDuFauxRelais>();
  maintenant: () => number = Date.now;

  private readonly codes = new Map<string, Code>();
  private numero = 0;

  /** The last code sent to this address. */
  codeDe(adresse: string): string {
    const courrier = this.courriers.findLast((envoye) => envoye.adresse === adresse);
    if (!courrier) throw new Error(`No code was sent to ${adresse}.`);
    return courrier.code;
  }

  /** Every session is refused from now on, as when an account is closed elsewhere. */
  fermerLesSessions(): void {
    this.sessions.clear();
  }

  repondre = (demande: DemandeAuRelais): ReponseDuFauxRelais => {
    const { methode, chemin } = demande;
    const jeton = /^Bearer (\S+)$/.exec(demande.entetes.authorization ?? '')?.[1] ?? '';
    const corps = chemin.startsWith('/fichiers/') ? {} : lireLeJson(demande.corps);
    this.recues.push({ methode, chemin, jeton, corps: corps ?? {} });

    const imposee = this.impose.get(chemin);
    if (imposee) return imposee;
    if (!corps) return reponse(400, { erreur: 'json' });
    if (chemin === '/connexion/email-otp/send-verification-otp') return this.envoyerUnCode(corps);
    if (chemin === '/connexion/sign-in/email-otp') return this.ouvrirUneSession(corps);

    const session = this.sessions.get(jeton);
    if (!session) return reponse(401, { erreur: 'session' });
    const porte = chemin.slice(1);
    const estComplete = DEMANDES_A_L_IA[porte];
    if (estComplete) return estComplete(corps) ? reponse(200, this.ia[porte]) : reponse(400, { erreur: 'demande' });
    if (chemin === '/connexion/sign-out') {
      this.sessions.delete(jeton);
      return reponse(200, { success: true });
    }
    if (chemin === '/compte/supprimer') return this.supprimerLeCompte(session.adresse);
    const compte = this.compteDe(session.adresse);
    if (chemin === '/fichiers' || chemin.startsWith('/fichiers/')) return this.ranger(compte, demande);
    return this.sauvegarder(compte, session, chemin, corps);
  };

  private envoyerUnCode({ email, type }: Objet): ReponseDuFauxRelais {
    if (typeof email !== 'string' || !/^[^\s@A-Z]+@[^\s@A-Z]+\.[a-z]{2,}$/.test(email) || type !== 'sign-in') {
      return refus(400, 'INVALID_EMAIL');
    }
    if (this.invitees && !this.invitees.includes(email)) return refus(403, 'NOT_INVITED');
    const reste = ((this.codes.get(email)?.envoyeLe ?? 0) + MINUTE - this.maintenant()) / 1000;
    if (reste > 0) return refus(429, 'RENVOI_TROP_TOT', { reste });
    if (!this.leCourrierPart) return refus(502, 'CODE_PAS_PARTI');
    this.numero += 1;
    const code = String(100_000 + ((this.numero * 271_829) % 900_000));
    this.codes.set(email, { code, envoyeLe: this.maintenant(), essais: 0 });
    this.courriers.push({ adresse: email, code });
    return reponse(200, { success: true });
  }

  private ouvrirUneSession({ email, otp }: Objet): ReponseDuFauxRelais {
    const attendu = this.codes.get(String(email));
    if (this.invitees && !this.invitees.includes(String(email))) return refus(403, 'NOT_INVITED');
    if (!attendu) return refus(400, 'INVALID_OTP');
    if (this.maintenant() - attendu.envoyeLe > VALIDITE_DU_CODE) return refus(400, 'OTP_EXPIRED');
    if (attendu.essais >= ESSAIS_PAR_CODE) return refus(403, 'TOO_MANY_ATTEMPTS');
    if (otp !== attendu.code) {
      attendu.essais += 1;
      return refus(400, 'INVALID_OTP');
    }
    this.codes.delete(String(email));
    this.numero += 1;
    const token = `jeton-${this.numero}`;
    this.sessions.set(token, { adresse: String(email), telephone: '' });
    return reponse(200, { token });
  }

  private compteDe(adresse: string): Compte {
    const connu = this.comptes.get(adresse);
    if (connu) return connu;
    const nouveau: Compte = {
      telephone: '',
      format: null,
      versionDesDonnees: null,
      lignes: new Map(),
      derniere: '',
      fichiers: new Map(),
    };
    this.comptes.set(adresse, nouveau);
    return nouveau;
  }

  private supprimerLeCompte(adresse: string): ReponseDuFauxRelais {
    this.comptes.delete(adresse);
    for (const [jeton, session] of this.sessions) if (session.adresse === adresse) this.sessions.delete(jeton);
    return reponse(200, { supprime: true });
  }

  private sauvegarder(
    compte: Compte,
    session: { adresse: string; telephone: string },
    chemin: string,
    corps: Objet,
  ): ReponseDuFauxRelais {
    switch (chemin) {
      case '/sauvegarde/commencer': {
        if (typeof corps.telephone !== 'string') return reponse(400);
        if (compte.derniere !== '' && compte.telephone !== corps.telephone) return reponse(200, { etat: 'connue' });
        this.confier(compte, session, corps.telephone);
        compte.lignes.clear();
        Object.assign(compte, { format: corps.format, versionDesDonnees: corps.versionDesDonnees, derniere: '' });
        return reponse(200, { etat: 'neuve' });
      }
      case '/sauvegarde/adopter':
        if (typeof corps.telephone !== 'string') return reponse(400);
        this.confier(compte, session, corps.telephone);
        return reponse(200);
      case '/sauvegarde/envoyer':
        return recevoirLesLignes(compte, corps.lignes);
      case '/sauvegarde/terminer':
        compte.derniere = new Date(this.maintenant()).toISOString();
        return reponse(200, { derniere: compte.derniere });
      case '/sauvegarde/etat': {
        const comptes: Record<string, number> = {};
        for (const { t } of compte.lignes.values()) comptes[t] = (comptes[t] ?? 0) + 1;
        const { format, versionDesDonnees, derniere } = compte;
        return reponse(200, { format, versionDesDonnees, comptes, derniere });
      }
      case '/sauvegarde/lire': {
        const apres = corps.apres as { t: string; cle: string } | null;
        const suite = [...compte.lignes.values()].sort(ordre).filter((ligne) => !apres || ordre(ligne, apres) > 0);
        return reponse(200, { lignes: suite.slice(0, LIGNES_PAR_PAGE) });
      }
      default:
        return reponse(404);
    }
  }

  /** One phone at a time writes a backup: the account's other phones are signed out. */
  private confier(compte: Compte, session: { adresse: string; telephone: string }, telephone: string): void {
    compte.telephone = telephone;
    session.telephone = telephone;
    for (const [jeton, autre] of this.sessions) {
      if (autre.adresse === session.adresse && autre.telephone !== '' && autre.telephone !== telephone) {
        this.sessions.delete(jeton);
      }
    }
  }

  private ranger({ fichiers }: Compte, { methode, chemin, corps }: DemandeAuRelais): ReponseDuFauxRelais {
    const nom = decodeURIComponent(chemin.slice('/fichiers/'.length));
    const garde = fichiers.get(nom);
    switch (`${methode} ${nom === '' ? 'tous' : 'un'}`) {
      case 'GET tous':
        return reponse(200, { fichiers: [...fichiers].map(([nom, { length }]) => ({ nom, octets: length })) });
      case 'GET un':
        return garde ? reponse(200, garde) : reponse(404);
      case 'DELETE un':
        return reponse(fichiers.delete(nom) ? 200 : 404);
      case 'PUT un': {
        if (corps.length > this.octetsParFichier) return reponse(413, { erreur: 'trop-lourd' });
        const pris = [...fichiers.values()].reduce((somme, { length }) => somme + length, 0);
        if (pris - (garde?.length ?? 0) + corps.length > this.octetsParCompte) return reponse(413);
        fichiers.set(nom, corps);
        return reponse(200, { octets: corps.length });
      }
      default:
        return reponse(405);
    }
  }
}

function recevoirLesLignes(compte: Compte, lignes: unknown): ReponseDuFauxRelais {
  if (!Array.isArray(lignes) || lignes.length > LIGNES_PAR_ENVOI) return reponse(400);
  for (const { t, cle, contenu } of lignes as { t: string; cle: string; contenu: object | null }[]) {
    if (contenu === null) compte.lignes.delete(`${t} ${cle}`);
    else compte.lignes.set(`${t} ${cle}`, { t, cle, contenu: JSON.stringify(contenu) });
  }
  return reponse(200);
}

function lireLeJson(octets: Uint8Array): Objet | null {
  if (octets.length === 0) return {};
  try {
    return JSON.parse(new TextDecoder().decode(octets)) as Objet;
  } catch {
    return null;
  }
}

function enOctets({ corps }: ReponseDuFauxRelais): Uint8Array<ArrayBuffer> {
  if (corps instanceof Uint8Array) return new Uint8Array(corps);
  return new TextEncoder().encode(typeof corps === 'string' ? corps : JSON.stringify(corps));
}

/** Stands in for the internet of a unit test: `vi.stubGlobal('fetch', internetDe(relais))`. Nothing else answers. */
export function internetDe(relais: FauxRelais): typeof fetch {
  return async (...appel) => {
    const demande = new Request(...appel);
    const { origin, pathname, search } = new URL(demande.url);
    if (origin !== RELAIS) throw new TypeError(`Nothing answers at ${origin}.`);
    const reponse = relais.repondre({
      methode: demande.method,
      chemin: pathname + search,
      entetes: Object.fromEntries(demande.headers),
      corps: new Uint8Array(await demande.arrayBuffer()),
    });
    return new Response(enOctets(reponse), { status: reponse.statut });
  };
}

/** Answers the app's own requests in a browser, so that it meets the very addresses of a phone. */
export async function brancherLeRelais(page: Page | BrowserContext, relais: FauxRelais): Promise<void> {
  await page.route(`${RELAIS}/**`, async (route) => {
    const demande = route.request();
    const { pathname, search } = new URL(demande.url());
    const reponse = relais.repondre({
      methode: demande.method(),
      chemin: pathname + search,
      entetes: await demande.allHeaders(),
      corps: new Uint8Array(demande.postDataBuffer() ?? []),
    });
    await route.fulfill({
      status: reponse.statut,
      headers: { 'access-control-allow-origin': '*' },
      body: Buffer.from(enOctets(reponse)),
    });
  });
}
