import { sansFiger } from '../import/without-freezing';
import { changerLesLignes, EN_ATTENTE, type LigneDeScan, type Lignes, SANS_REPONSE } from '../rules/batch-line';
import { sansReponse } from './lookup-queues';
import { fusionnerLesLignes } from './spine-lines';

/** True for a line that still waits, and of which the reader's file tells enough to file it. */
export function peutSePasserDeReponse({ etat, duFichier, ecartee }: LigneDeScan): boolean {
  return etat === EN_ATTENTE && !ecartee && !!duFichier?.titre && duFichier.auteur !== '';
}

/** As if the catalogues had stayed silent. */
function telleQuelle(ligne: LigneDeScan): LigneDeScan {
  const [seule] = sansReponse(ligne)([ligne]);
  return seule!.etat === SANS_REPONSE ? { ...seule!, sansAttendre: true } : seule!;
}

function* comparer(lignes: Lignes): Generator<number, Map<LigneDeScan, LigneDeScan>, void> {
  const rangees = new Map<LigneDeScan, LigneDeScan>();
  for (const [place, ligne] of lignes.entries()) {
    if (!peutSePasserDeReponse(ligne)) continue;
    rangees.set(ligne, telleQuelle(ligne));
    yield place / lignes.length;
  }
  return rangees;
}

/**
 * Files what still waits with the words of the reader's file. Each book is compared with the library, which takes a while
 * for a long list: answers the change to make to the lines as they are by then.
 */
export async function sansAttendre(lignes: Lignes): Promise<(actuelles: Lignes) => Lignes> {
  const rangees = await sansFiger(comparer(lignes), () => {});
  return (actuelles) => fusionnerLesLignes(changerLesLignes(actuelles, (ligne) => rangees.get(ligne) ?? ligne));
}
