export const MINUTE = 60_000;
export const JOUR = 24 * 60 * MINUTE;

/** So many times in a period, which begins with the first of them. Kept in memory only. */
export function limite(fois: number, duree: number) {
  // In the order in which the periods began: those that are over stand first.
  const periodes = new Map<string, { debut: number; fois: number }>();

  return {
    /** False when the key has had its share. */
    prendre(cle: string, maintenant: number): boolean {
      for (const [ancienne, { debut }] of periodes) {
        if (maintenant - debut < duree) break;
        periodes.delete(ancienne);
      }
      const periode = periodes.get(cle) ?? { debut: maintenant, fois: 0 };
      periodes.set(cle, periode);
      if (periode.fois >= fois) return false;
      periode.fois += 1;
      return true;
    },
    rendre(cle: string): void {
      const periode = periodes.get(cle);
      if (periode) periode.fois -= 1;
    },
  };
}
