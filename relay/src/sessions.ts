import { createHash } from 'node:crypto';
import type { Contexte } from './context';
import { JOUR } from './limits';
import { Refus } from './requests';

export interface Session {
  empreinte: string;
  compte: number;
  adresse: string;
  vueLe: number;
  /** Null unless this session writes the backup. */
  telephone: string | null;
  revisionLue: number | null;
}

export const empreinteDe = (secret: string) => createHash('sha256').update(secret).digest('hex');

export const estInvitee = ({ invitees }: Contexte, adresse: string) => invitees?.includes(adresse) ?? true;

export const sessionRefusee = () => new Refus(401, { erreur: 'session' });

/** As any refused session, for a phone that reads no further. */
const sessionRelevee = () => new Refus(401, { erreur: 'session', raison: 'autre-telephone' });

/** The first session of an address opens its account. */
export function ouvrirLaSession(contexte: Contexte, adresse: string, jeton: string): void {
  const { base } = contexte;
  const maintenant = contexte.maintenant();
  base.transaction(() => {
    base.lancer('DELETE FROM codes WHERE adresse = ?', adresse);
    base.lancer('INSERT INTO comptes (adresse) VALUES (?) ON CONFLICT DO NOTHING', adresse);
    base.lancer(
      'INSERT INTO sessions (empreinte, compte, vueLe) SELECT ?, id, ? FROM comptes WHERE adresse = ?',
      empreinteDe(jeton),
      maintenant,
      adresse,
    );
  });
}

/** The account is still there, and open to its reader: only another phone stands between them. */
function aEteRelevee(contexte: Contexte, empreinte: string): boolean {
  const sql = 'SELECT adresse FROM sessions_relevees JOIN comptes ON comptes.id = compte WHERE empreinte = ?';
  const relevee = contexte.base.premiere<{ adresse: string }>(sql, empreinte);
  return relevee !== undefined && estInvitee(contexte, relevee.adresse);
}

/**
 * The session that a request names, or a refusal. It can end while a body arrives: whoever waits for one asks
 * before, so that no stranger is listened to, and again after.
 */
export function sessionDe(contexte: Contexte, demande: Request): Session {
  const jeton = /^Bearer (\S+)$/i.exec(demande.headers.get('authorization') ?? '')?.[1];
  if (!jeton) throw sessionRefusee();
  const empreinte = empreinteDe(jeton);
  const session = contexte.base.premiere<Session>(
    `SELECT empreinte, compte, adresse, vueLe, sessions.telephone, revisionLue
     FROM sessions JOIN comptes ON comptes.id = compte WHERE empreinte = ?`,
    empreinte,
  );
  if (!session) throw aEteRelevee(contexte, empreinte) ? sessionRelevee() : sessionRefusee();
  if (!estInvitee(contexte, session.adresse)) throw sessionRefusee();
  const maintenant = contexte.maintenant();
  if (Math.abs(maintenant - session.vueLe) > JOUR) {
    contexte.base.lancer('UPDATE sessions SET vueLe = ? WHERE empreinte = ?', maintenant, session.empreinte);
  }
  return session;
}

export function sessionQuiEcrit(contexte: Contexte, demande: Request): Session {
  const session = sessionDe(contexte, demande);
  if (session.telephone === null) throw sessionRefusee();
  return session;
}
