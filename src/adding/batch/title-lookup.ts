import { chercherEditionsDeLOeuvre, chercherParTitre } from '../../online/catalogues/lookups';
import { rechercheDeLaLecture, rechercheDuTitreSeul, type TrancheLue } from '../../online/rules/relay-answers';
import type { EditionCandidate } from '../rules/catalogue-records';
import { oeuvresDuTitreSeul, oeuvresDuTome, type ReponseDUnTitre } from './spine-lines';

/** Whatever goes wrong counts as a silent catalogue: it may be asked again. */
export async function ouRien<T>(reponse: Promise<T>): Promise<T | null> {
  try {
    return await reponse;
  } catch {
    return null;
  }
}

export function estUnSilence(reponse: { etat: string } | null): boolean {
  return !reponse || reponse.etat === 'hors-reseau';
}

export interface TitreCherche {
  reponse: ReponseDUnTitre;
  /** Those of its first work, when Open Library has it. */
  editions: readonly EditionCandidate[] | null;
  /** To ask again may tell more: without its editions, a work has neither number nor publisher. */
  muette: boolean;
}

/** With the author first; then without, since a catalogue may write the name in another way. */
export async function chercherLeTitre(lu: TrancheLue, tome?: string): Promise<TitreCherche> {
  const reponse = oeuvresDuTome(await chercherParTitre(rechercheDeLaLecture(lu)), lu.titre, tome);
  const titreSeul = reponse.etat === 'trouve' ? '' : rechercheDuTitreSeul(lu);
  const seconde = titreSeul === '' ? null : await chercherParTitre(titreSeul);
  const muette: ReponseDUnTitre | null = seconde?.muets.length
    ? { ...seconde, etat: 'hors-reseau', oeuvres: [] }
    : null;
  const retenue = oeuvresDuTitreSeul(seconde, lu) ?? muette ?? reponse;
  const [oeuvre] = retenue.oeuvres;
  const trouvees = oeuvre?.cles.length ? await chercherEditionsDeLOeuvre(oeuvre.cles) : null;
  return {
    reponse: retenue,
    editions: trouvees?.editions ?? null,
    muette: estUnSilence(retenue) || trouvees?.etat === 'hors-reseau',
  };
}
