import { Refus } from './requests';

export const MINUTE = 60_000;
export const JOUR = 24 * 60 * MINUTE;

interface Periode {
  debut: number;
  fois: number;
}

/** So many times in a period, which begins with the first of them. Kept in memory only. */
export function limite(fois: number, duree: number) {
  // In the order in which the periods began: those that are over stand first.
  const periodes = new Map<string, Periode>();

  /** A period that has yet to begin was noted while the clock was wrong: it is over. */
  const resteDe = (debut: number, maintenant: number) => (debut > maintenant ? 0 : debut + duree - maintenant);

  return {
    /** Answers 0, or how long the key has to wait when it has had its share. */
    prendre(cle: string, maintenant: number): number {
      const enCours = ({ debut }: Periode) => resteDe(debut, maintenant) > 0;
      for (const [ancienne, periode] of periodes) {
        if (enCours(periode)) break;
        periodes.delete(ancienne);
      }
      let periode = periodes.get(cle);
      if (!periode || !enCours(periode)) {
        periode = { debut: maintenant, fois: 0 };
        periodes.delete(cle);
        periodes.set(cle, periode);
      }
      if (periode.fois >= fois) return resteDe(periode.debut, maintenant);
      periode.fois += 1;
      return 0;
    },
    rendre(cle: string): void {
      const periode = periodes.get(cle);
      if (periode) periode.fois -= 1;
    },
  };
}

/** A phone sends or reads one thing at a time, or nearly: the others are requests whose line went dead. */
const EN_MEME_TEMPS = 8;

/** So many at the same time for each account, whose requests the memory has to hold. Answers what gives a place back. */
export function placesParCompte(combien = EN_MEME_TEMPS) {
  const prises = new Map<number, number>();
  return (compte: number): (() => void) => {
    const avant = prises.get(compte) ?? 0;
    if (avant >= combien) throw new Refus(429, { erreur: 'limite' });
    prises.set(compte, avant + 1);
    return () => void prises.set(compte, prises.get(compte)! - 1);
  };
}
