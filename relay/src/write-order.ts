import type { Contexte } from './context';
import { Refus, rangDe } from './requests';
import type { Session } from './sessions';

/** The phone gave up on this request, and has sent newer things since. One that lost its count goes on from `rang`. */
export const demandeDepassee = (rang?: number) => new Refus(409, { erreur: 'depassee', rang });

/** A whole request may come late too, and only its number tells. Noted in the transaction of the write itself. */
export function tenirSonRang({ base }: Contexte, { empreinte }: Session, demande: Request): void {
  const rang = rangDe(demande);
  if (rang === null) return;
  const dernier = base.premiere<{ rang: number }>('SELECT rang FROM rangs WHERE session = ?', empreinte)?.rang ?? 0;
  // The same number is the same request, which a network may repeat by itself: nothing was written in between.
  if (rang < dernier) throw demandeDepassee(dernier);
  base.lancer('INSERT OR REPLACE INTO rangs VALUES (?, ?)', empreinte, rang);
}
