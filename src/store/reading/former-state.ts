import { base } from '../database/base';
import { jourDuTelephone } from '../rules/dates';
import type { LectureBrute, LivreBrut } from '../rules/records';

/** What a change of status may take from a book. */
export interface EtatDuLivre
  extends Pick<LivreBrut, 'id' | 'etatLecture' | 'dateFin' | 'pageAtteinte' | 'derniereActivite'> {
  lectures: LectureBrute[];
}

export function etatDuLivre(livreId: string): EtatDuLivre | null {
  const livre = base.premiere<Omit<EtatDuLivre, 'lectures'>>(
    'SELECT id, etatLecture, dateFin, pageAtteinte, derniereActivite FROM livres WHERE id = ?',
    livreId,
  );
  return livre && { ...livre, lectures: base.toutes('SELECT * FROM lectures WHERE livreId = ? ORDER BY id', livreId) };
}

/**
 * The books that their reader took out of "Lu" since the app was launched: as they were, on which day, and as the
 * status chosen last has left them.
 */
const sortisDeLu = new Map<string, { avant: EtatDuLivre; jour: string; depuis: string }>();

/**
 * What a book was before it left "Lu" by mistake. On another day, or once anything else was done with the book, its
 * reader has read it again.
 */
export function avantLErreur(livreId: string, maintenant: string): EtatDuLivre | null {
  const sorti = sortisDeLu.get(livreId);
  const aussitot = sorti?.jour === jourDuTelephone(maintenant) && sorti.depuis === JSON.stringify(etatDuLivre(livreId));
  return aussitot ? sorti.avant : null;
}

/** Changes a status that the reader chose, and remembers the "Lu" that it takes from the book. */
export function enRetenantLeLu(livreId: string, maintenant: string, changer: () => void): void {
  const etat = etatDuLivre(livreId);
  const avant = etat?.etatLecture === 'Lu' ? etat : avantLErreur(livreId, maintenant);
  changer();
  if (!avant) return;
  const depuis = JSON.stringify(etatDuLivre(livreId));
  sortisDeLu.set(livreId, { avant, jour: jourDuTelephone(maintenant), depuis });
}
