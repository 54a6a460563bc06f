import { z } from 'zod';
import { jsonDuLot } from './batch-json';
import { jsonParMorceaux } from './by-pieces';
import type { Contexte } from './context';
import { placesParCompte } from './limits';
import { lireLeCorps, Refus } from './requests';
import { type Session, sessionDe, sessionQuiEcrit } from './sessions';
import { demandeDepassee, tenirSonRang } from './write-order';

const LIGNES_PAR_ENVOI = 200;
/** The phone takes a shorter page for the last one. */
const LIGNES_PAR_PAGE = 500;
/** Each call to the driver has its price; each length of statement stays prepared. */
const LIGNES_PAR_REQUETE = 40;
const SIGNES_PAR_LECTURE = 1_000_000;
const OCTETS_PAR_ENVOI = 16_000_000;
const OCTETS_D_UN_REPERE = 32_000;

const TELEPHONE = z.string().regex(/^[A-Za-z0-9-]{8,64}$/);
const VERSION = z.int32().min(0);
const TABLE = z.string().regex(/^[a-z][a-z_]{0,63}$/);
/** A NUL or half a surrogate pair would not come back from SQLite as it went in. */
const CLE = z.string().regex(/^[^\0\p{Cs}]{1,4000}$/u);
const CONTENU = z
  .custom<object | null>((valeur) => typeof valeur === 'object' && !Array.isArray(valeur))
  .transform((valeur) => valeur && JSON.stringify(valeur));

const DEBUT = z.object({
  telephone: TELEPHONE,
  format: VERSION,
  versionDesDonnees: VERSION,
  /** The reader puts a library where the account has none: its settings alone don't stand in the way. */
  malgreLesReglages: z.boolean().optional(),
});
const ADOPTION = z.object({ telephone: TELEPHONE });
const LOT = z.object({ lignes: z.array(z.object({ t: TABLE, cle: CLE, contenu: CONTENU })).max(LIGNES_PAR_ENVOI) });
const FIN = z.object({});
const PAGE = z.object({ apres: z.object({ t: TABLE, cle: CLE }).nullish() });

interface Repere {
  t: string;
  cle: string;
}

interface Compte {
  telephone: string | null;
  format: number | null;
  versionDesDonnees: number | null;
  derniere: string;
  revision: number;
  octetsDesLignes: number;
  nouveauFormat: number | null;
  octetsEnAttente: number;
}

/** What a row counts for in the space of its account; `POIDS` says the same in SQL. */
const poidsDe = (ligne: { t: string; cle: string; contenu: string | null }) =>
  ligne.t.length + Buffer.byteLength(ligne.cle) + Buffer.byteLength(ligne.contenu ?? '');
const POIDS = 'total(length(CAST(t || cle || contenu AS BLOB)))';

const REMPLACEES = 'lignes WHERE (compte, t, cle) IN (SELECT compte, t, cle FROM lignes_en_attente WHERE compte = ?)';

/** The other phone finished a backup in the meantime: what was read is half of one copy, or a former one. */
const copieChangee = () => new Refus(409, { erreur: 'copie-changee' });

export function laSauvegarde(contexte: Contexte) {
  const { base } = contexte;
  const compteDe = ({ compte }: Session) => base.premiere<Compte>('SELECT * FROM comptes WHERE id = ?', compte)!;

  const prendreUnEnvoi = placesParCompte();
  const prendreUneLecture = placesParCompte();

  let arrivees = 0;
  /** For each account, the place in the order of arrival of the last request that wrote. */
  const dernieresEcritures = new Map<number, number>();

  async function recevoir<T>(
    demande: Request,
    qui: typeof sessionDe,
    schema: z.ZodType<T>,
    octetsAuPlus?: number,
    enJson?: typeof jsonDuLot,
  ) {
    qui(contexte, demande);
    arrivees += 1;
    const arrivee = arrivees;
    const corps = await lireLeCorps(demande, schema, octetsAuPlus, enJson);
    return { corps, arrivee, session: qui(contexte, demande) };
  }

  /** On a bad network the end of a body may come after the next request: it would put former rows over newer ones. */
  function prendreSonTour({ compte }: Session, arrivee: number): void {
    if (arrivee < (dernieresEcritures.get(compte) ?? 0)) throw demandeDepassee();
    dernieresEcritures.set(compte, arrivee);
  }

  function viderLAttente(compte: number): void {
    base.lancer('DELETE FROM lignes_en_attente WHERE compte = ?', compte);
    base.lancer(
      'UPDATE comptes SET octetsEnAttente = 0, nouveauFormat = NULL, nouvelleVersionDesDonnees = NULL WHERE id = ?',
      compte,
    );
  }

  /** One session at a time writes. The former one ends, and what it left unfinished is no part of the next copy. */
  function confier({ compte, empreinte }: Session, telephone: string): void {
    const celleDAvant = 'sessions WHERE compte = ? AND telephone IS NOT NULL AND empreinte <> ?';
    base.lancer(
      // A phone that signed in again has only taken over from itself.
      `INSERT OR IGNORE INTO sessions_relevees SELECT empreinte, compte, ? FROM ${celleDAvant} AND telephone <> ?`,
      contexte.maintenant(),
      compte,
      empreinte,
      telephone,
    );
    base.lancer(`DELETE FROM ${celleDAvant}`, compte, empreinte);
    base.lancer('UPDATE sessions SET telephone = ?, revisionLue = NULL WHERE empreinte = ?', telephone, empreinte);
    base.lancer('UPDATE comptes SET telephone = ? WHERE id = ?', telephone, compte);
    viderLAttente(compte);
  }

  async function commencer(demande: Request) {
    const { session, corps, arrivee } = await recevoir(demande, sessionDe, DEBUT);
    return base.transaction(() => {
      tenirSonRang(contexte, session, demande);
      const quiComptent = corps.malgreLesReglages ? "t <> 'reglages'" : 'true';
      const aDesLignes = base.premiere(
        `SELECT 1 FROM lignes WHERE compte = ? AND ${quiComptent} LIMIT 1`,
        session.compte,
      );
      if (aDesLignes && compteDe(session).telephone !== corps.telephone) {
        base.lancer('UPDATE sessions SET telephone = NULL WHERE empreinte = ?', session.empreinte);
        return { etat: 'connue' };
      }
      prendreSonTour(session, arrivee);
      confier(session, corps.telephone);
      base.lancer(
        'UPDATE comptes SET nouveauFormat = ?, nouvelleVersionDesDonnees = ? WHERE id = ?',
        corps.format,
        corps.versionDesDonnees,
        session.compte,
      );
      return { etat: 'neuve' };
    });
  }

  async function adopter(demande: Request) {
    const { session, corps } = await recevoir(demande, sessionDe, ADOPTION);
    // From now on the phone sends changes only: they make sense on the very copy that it restored.
    if (session.revisionLue !== null && session.revisionLue !== compteDe(session).revision) throw copieChangee();
    base.transaction(() => {
      tenirSonRang(contexte, session, demande);
      confier(session, corps.telephone);
    });
    return {};
  }

  async function envoyer(demande: Request) {
    const liberer = prendreUnEnvoi(sessionQuiEcrit(contexte, demande).compte);
    const { session, corps, arrivee } = await recevoir(
      demande,
      sessionQuiEcrit,
      LOT,
      OCTETS_PAR_ENVOI,
      jsonDuLot,
    ).finally(liberer);
    prendreSonTour(session, arrivee);
    const { nouveauFormat, octetsDesLignes, octetsEnAttente } = compteDe(session);
    const enAttente = corps.lignes.reduce((somme, ligne) => somme + poidsDe(ligne), octetsEnAttente);
    // A full account can still delete, and still replace its copy.
    const sAjoute = nouveauFormat === null && corps.lignes.some(({ contenu }) => contenu !== null);
    if (enAttente + (sAjoute ? octetsDesLignes : 0) > contexte.plafonds.octetsParCompte) {
      throw new Refus(413, { erreur: 'plafond' });
    }
    base.transaction(() => {
      tenirSonRang(contexte, session, demande);
      for (let rang = 0; rang < corps.lignes.length; rang += LIGNES_PAR_REQUETE) {
        const lignes = corps.lignes.slice(rang, rang + LIGNES_PAR_REQUETE);
        base.lancer(
          `INSERT OR REPLACE INTO lignes_en_attente VALUES ${lignes.map(() => '(?, ?, ?, ?)').join()}`,
          ...lignes.flatMap(({ t, cle, contenu }) => [session.compte, t, cle, contenu]),
        );
      }
      base.lancer('UPDATE comptes SET octetsEnAttente = ? WHERE id = ?', enAttente, session.compte);
    });
    return {};
  }

  function appliquerLAttente(compte: number, copieEntiere: boolean): void {
    const quiPartent = copieEntiere ? 'lignes WHERE compte = ?' : REMPLACEES;
    base.lancer(
      `UPDATE comptes SET
         revision = revision + 1,
         format = coalesce(nouveauFormat, format),
         versionDesDonnees = coalesce(nouvelleVersionDesDonnees, versionDesDonnees),
         octetsDesLignes = octetsDesLignes - (SELECT ${POIDS} FROM ${quiPartent})
           + (SELECT ${POIDS} FROM lignes_en_attente WHERE compte = ?)
       WHERE id = ?`,
      compte,
      compte,
      compte,
    );
    base.lancer(`DELETE FROM ${quiPartent}`, compte);
    base.lancer('INSERT INTO lignes SELECT * FROM lignes_en_attente WHERE compte = ? AND contenu IS NOT NULL', compte);
    viderLAttente(compte);
  }

  async function terminer(demande: Request) {
    const { session, arrivee } = await recevoir(demande, sessionQuiEcrit, FIN);
    prendreSonTour(session, arrivee);
    const derniere = new Date(contexte.maintenant()).toISOString();
    base.transaction(() => {
      tenirSonRang(contexte, session, demande);
      const { nouveauFormat, octetsEnAttente } = compteDe(session);
      if (nouveauFormat !== null || octetsEnAttente > 0) appliquerLAttente(session.compte, nouveauFormat !== null);
      base.lancer('UPDATE comptes SET derniere = ? WHERE id = ?', derniere, session.compte);
    });
    return { derniere };
  }

  function etat(demande: Request) {
    const session = sessionDe(contexte, demande);
    const { format, versionDesDonnees, derniere } = compteDe(session);
    const tables = base.toutes<{ t: string; nombre: number }>(
      'SELECT t, count(*) AS nombre FROM lignes WHERE compte = ? GROUP BY t',
      session.compte,
    );
    const comptes = Object.fromEntries(tables.map(({ t, nombre }) => [t, nombre]));
    return { format, versionDesDonnees, comptes, derniere };
  }

  /**
   * A piece of a row at a time: the longest have no room in memory while a phone takes its time. When the copy changes
   * meanwhile the text stops there, and no phone takes it for a page.
   */
  function* texteDeLaPage(compte: number, revision: number, reperes: readonly Repere[]): Generator<string, void> {
    const liberer = prendreUneLecture(compte);
    try {
      yield '{"lignes":[';
      for (const [rang, { t, cle }] of reperes.entries()) {
        yield `${rang > 0 ? ',' : ''}{"t":"${t}","cle":${JSON.stringify(cle)},"contenu":"`;
        let lus = SIGNES_PAR_LECTURE;
        for (let debut = 1; lus >= SIGNES_PAR_LECTURE; debut += SIGNES_PAR_LECTURE) {
          const morceau = base.premiere<{ texte: string }>(
            `SELECT substr(contenu, ?, ${SIGNES_PAR_LECTURE}) AS texte FROM lignes JOIN comptes ON comptes.id = compte
             WHERE compte = ? AND t = ? AND cle = ? AND revision = ?`,
            debut,
            compte,
            t,
            cle,
            revision,
          );
          if (!morceau) return;
          lus = morceau.texte.length;
          yield JSON.stringify(morceau.texte).slice(1, -1);
        }
        yield '"}';
      }
      yield ']}';
    } finally {
      liberer();
    }
  }

  async function lire(demande: Request) {
    const { session, corps } = await recevoir(demande, sessionDe, PAGE, OCTETS_D_UN_REPERE);
    const { revision } = compteDe(session);
    if (!corps.apres) {
      base.lancer('UPDATE sessions SET revisionLue = ? WHERE empreinte = ?', revision, session.empreinte);
    } else if (session.revisionLue !== null && session.revisionLue !== revision) {
      throw copieChangee();
    }
    const reperes = base.toutes<Repere>(
      `SELECT t, cle FROM lignes WHERE compte = ? AND (t, cle) > (?, ?)
       ORDER BY t, cle LIMIT ${LIGNES_PAR_PAGE}`,
      session.compte,
      corps.apres?.t ?? '',
      corps.apres?.cle ?? '',
    );
    return jsonParMorceaux(texteDeLaPage(session.compte, revision, reperes));
  }

  return { commencer, adopter, envoyer, terminer, etat, lire };
}
