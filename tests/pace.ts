/** A name that says where to write to its owner: an address or a page. */
export function ditOuEcrire(nom: string | null | undefined): boolean {
  return /[^\s@()]+@[^\s@()]+\.\w|https?:\/\/[^\s)]+/.test(nom ?? '');
}

/** What a library calls itself when the program gives no name. */
export function nomDeBibliotheque(nom: string | null | undefined): boolean {
  return !nom || /^(?:okhttp|Java|Dalvik|CFNetwork|python|curl|node|axios|undici)\b/i.test(nom);
}

export interface Cadence {
  parMinute: number;
  /** How many may come at once, after a rest. */
  enReserve: number;
}

/** Counts requests as a public service does: answers 0 for one that it takes, or the seconds to wait. */
export function compteur({ parMinute, enReserve }: Cadence, maintenant = () => Date.now()): () => number {
  const parSeconde = parMinute / 60;
  let reserve = enReserve;
  let compteA = maintenant();
  return () => {
    const instant = maintenant();
    reserve = Math.min(enReserve, reserve + ((instant - compteA) / 1000) * parSeconde);
    compteA = instant;
    if (reserve < 1) return Math.ceil((1 - reserve) / parSeconde);
    reserve -= 1;
    return 0;
  };
}
