import { demanderLOeuvre, estLeCheminDUneOeuvre } from '../../online/catalogues/open-library';
import { chargerLivre } from '../../store/books/books';
import { completerLeResume } from '../../store/books/late-editions';
import { ecrireUnObjet, lireUnObjet } from '../../store/database/setting-rows';
import { objetDuJson } from '../../store/rules/json';
import { nommentUnMemeLivre } from '../../store/rules/search';
import { REGLAGE } from '../../store/rules/settings-keys';
import { cleDeLaLigne, type Lignes } from '../rules/batch-line';
import { descriptionSansLiens } from '../rules/works';

/** After the opening of the app, in milliseconds. */
export const ATTENTE_AVANT_LES_RESUMES = 10_000;

/** Open Library doesn't answer today: the rest waits for the next opening. */
const SILENCES_AU_PLUS = 3;

/** The books that still wait, each with its work at Open Library and the title it had: they outlive the app. */
function lireLesAttendus(): [livreId: string, attendu: { oeuvre?: unknown; titre?: unknown }][] {
  return Object.entries(lireUnObjet(REGLAGE.resumesAttendus) ?? {}).map(([livreId, attendu]) => [
    livreId,
    // Before it kept the title, the app kept the work alone.
    objetDuJson(attendu) ?? { oeuvre: attendu },
  ]);
}

/** A summary takes a request for each book: those of a pile or a list come once the books are in the library. */
export function noterLesResumesAttendus(lignes: Lignes, ids: ReadonlyMap<string, string>): void {
  const nouveaux = lignes.flatMap((ligne) => {
    const livreId = ids.get(cleDeLaLigne(ligne));
    const { resume, resumeDe: oeuvre, titre } = { ...ligne.livre, ...ligne.saisi };
    return livreId && oeuvre && !resume && ligne.rangement !== 'envies' ? [[livreId, { oeuvre, titre }]] : [];
  });
  if (nouveaux.length === 0) return;
  ecrireUnObjet(REGLAGE.resumesAttendus, Object.fromEntries([...lireLesAttendus(), ...nouveaux]));
}

/** The reader may have corrected the book since: it was another one. */
function attendUnResume(livreId: string, titre: unknown): boolean {
  const livre = chargerLivre(livreId);
  return livre !== null && !livre.resume && (titre === undefined || nommentUnMemeLivre(livre.titre, titre));
}

let enCours = false;

/** Answers how many books got theirs. What the reader has written meanwhile stays. */
export async function chercherLesResumesAttendus(): Promise<number> {
  if (enCours) return 0;
  enCours = true;
  let completes = 0;
  /** The works that gave no answer, with how many others had given one by then. */
  const muets = new Map<string, number>();
  let reponses = 0;
  try {
    for (let silences = 0; silences < SILENCES_AU_PLUS; ) {
      const [suivant] = lireLesAttendus();
      if (!suivant) break;
      const [livreId, { oeuvre: cle, titre }] = suivant;
      const aDemander = estLeCheminDUneOeuvre(cle) && attendUnResume(livreId, titre);
      const oeuvre = aDemander ? await demanderLOeuvre(cle, null) : {};
      silences = oeuvre === null ? silences + 1 : 0;
      if (aDemander && oeuvre !== null) reponses += 1;
      const resume = descriptionSansLiens(oeuvre);
      if (resume !== '' && attendUnResume(livreId, titre)) {
        completerLeResume(livreId, resume);
        completes += 1;
      }
      // A work without an answer gets a second turn, after the others: it may have been taken off. Unless nobody else got
      // an answer since either: then it is the network that has gone.
      const retiree = oeuvre === null && reponses > (muets.get(livreId) ?? reponses);
      const encore = oeuvre === null && !retiree ? [suivant] : [];
      if (oeuvre === null && !muets.has(livreId)) muets.set(livreId, reponses);
      const autres = lireLesAttendus().filter(([id]) => id !== livreId);
      ecrireUnObjet(REGLAGE.resumesAttendus, Object.fromEntries([...autres, ...encore]));
    }
  } catch {
    // Nobody asked for this work: what is left waits for the next opening.
  } finally {
    enCours = false;
  }
  return completes;
}
