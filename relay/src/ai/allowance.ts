import type { Contexte } from '../context';
import { Refus } from '../requests';
import { empreinteDe, type Session } from '../sessions';
import type { Porte } from './doors';

/** "Reviens demain" is said to readers in France. */
export const JOUR_DES_LECTEURS = new Intl.DateTimeFormat('fr-FR', { timeZone: 'Europe/Paris' });

interface Nombre {
  plafond: Porte['plafond'];
  nombre: number;
}

/** How often each account asks the AI in one day. */
export function lesDemandesALIA(contexte: Contexte) {
  const { base, plafonds } = contexte;
  let retenues = { jour: '', nombres: new Map<string, number>() };

  const ceJour = () => JOUR_DES_LECTEURS.format(contexte.maintenant());
  const cleDe = ({ adresse }: Session, plafond: Porte['plafond']) => empreinteDe(`${plafond} ${adresse}`);

  /** Of the accounts that were deleted today, by a hash of their address: it must be gone from the disk. */
  function nombresRetenus(jour: string): Map<string, number> {
    if (retenues.jour !== jour) retenues = { jour, nombres: new Map() };
    return retenues.nombres;
  }

  return {
    /** Before the AI is asked, so that requests side by side can't pass the allowance together. */
    compter(session: Session, plafond: Porte['plafond']): void {
      const jour = ceJour();
      const deja = base.premiere<Nombre>(
        'SELECT nombre FROM demandes_a_l_ia WHERE compte = ? AND plafond = ? AND jour = ?',
        session.compte,
        plafond,
        jour,
      );
      const nombre = (deja?.nombre ?? nombresRetenus(jour).get(cleDe(session, plafond)) ?? 0) + 1;
      if (nombre > plafonds[plafond]) throw new Refus(429, { erreur: 'plafond' });
      base.lancer('INSERT OR REPLACE INTO demandes_a_l_ia VALUES (?, ?, ?, ?)', session.compte, plafond, jour, nombre);
    },

    /** As an account goes: whoever signs in again has no new allowance. */
    retenir(session: Session): void {
      const jour = ceJour();
      const sql = 'SELECT plafond, nombre FROM demandes_a_l_ia WHERE compte = ? AND jour = ?';
      for (const { plafond, nombre } of base.toutes<Nombre>(sql, session.compte, jour)) {
        nombresRetenus(jour).set(cleDe(session, plafond), nombre);
      }
    },
  };
}

export type DemandesALIA = ReturnType<typeof lesDemandesALIA>;
