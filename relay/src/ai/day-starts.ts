const LUS = ['lu', 'en-cours'];
const DEPARTS_AU_PLUS = 6;
const NOTE_AU_MOINS = 3;

interface Entree {
  n: number;
  etat?: string;
  note?: number;
}

/**
 * The numbers of the entries from which the discoveries of this day start. The same library would get the same answer
 * every day, so its books take turns. They aren't drawn at random: a request may be sent twice.
 */
export function departsDuJour(livres: readonly Entree[], jour: number): number[] {
  const aimes = livres.filter(({ etat = '', note = NOTE_AU_MOINS }) => LUS.includes(etat) && note >= NOTE_AU_MOINS);
  const combien = Math.min(Math.ceil(aimes.length / 2), DEPARTS_AU_PLUS);
  // Spread over the whole list, and one further each day.
  return Array.from(
    { length: combien },
    (_, rang) => aimes[(Math.floor((rang * aimes.length) / combien) + jour) % aimes.length]!.n,
  );
}
