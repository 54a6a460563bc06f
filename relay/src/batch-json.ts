/** As phones write a batch. No JSON string can hold it: quotes are escaped there. */
const ENTRE_DEUX_LIGNES = '},{"t":"';
const OCTETS_PAR_TRANCHE = 16_000;

function lignesParTranches(octets: Buffer): unknown[] {
  const lignes: unknown[][] = [];
  let debut = 0;
  do {
    const virgule = octets.indexOf(ENTRE_DEUX_LIGNES, debut + OCTETS_PAR_TRANCHE) + 1;
    const texte = octets.toString('utf8', debut, virgule || octets.length);
    const tranche = JSON.parse(`${debut ? '{"lignes":[' : ''}${texte}${virgule ? ']}' : ''}`);
    if (Object.keys(tranche).length > 1 || !Array.isArray(tranche.lignes)) throw new SyntaxError('Not a list of rows.');
    lignes.push(tranche.lignes);
    debut = virgule && virgule + 1;
  } while (debut);
  return lignes.flat();
}

/**
 * `JSON.parse`, a few rows at a time. As one text a batch is so large that V8 asks the system for fresh memory
 * each time, which on a virtual machine costs more than storing the rows. A batch of another form is read whole.
 */
export function jsonDuLot(octets: Buffer): unknown {
  if (octets.indexOf(ENTRE_DEUX_LIGNES, OCTETS_PAR_TRANCHE) < 0) return JSON.parse(octets.toString());
  try {
    return { lignes: lignesParTranches(octets) };
  } catch {
    return JSON.parse(octets.toString());
  }
}
