import { useLecture } from '../store/app/useLecture';
import { chargerAuteurs, chargerEditions, editionPrincipale } from '../store/books/books';
import { chargerLeCarnetDuLivre } from '../store/notebook/trace-reading';
import { lecturesDuLivre } from '../store/reading/readings';
import { seanceOuverte, seancesDuLivre } from '../store/reading/sessions';
import { STATUT_ENVIE } from '../store/rules/closed-lists';
import { listeDesPays } from '../store/rules/countries';
import { annee } from '../store/rules/dates';
import type { EditionEnBase, LivreEnBase, PersonneEnBase } from '../store/rules/records';
import { joindre, nomsDe } from '../store/rules/texts';
import { placesDuLivre } from '../store/shelves/shelves';
import { chargerEnvie } from '../store/wishes/wishes';

/** Everything the page shows of one book. */
export type FicheLue = ReturnType<typeof useFicheLue>;

export function useFicheLue(livre: LivreEnBase) {
  const estUneEnvie = livre.etatLecture === STATUT_ENVIE;
  const lue = useLecture(() => lireLaFiche(livre.id, estUneEnvie), [livre.id, estUneEnvie]);
  return { ...lue, livre, estUneEnvie };
}

export function lireLaFiche(id: string, estUneEnvie: boolean) {
  const editions = chargerEditions(id);
  const principale = editionPrincipale(id);
  const seance = seanceOuverte();
  return {
    editions,
    /** The reader's own; none for a book without any edition. */
    exemplaire: editions.find((edition) => edition.id === principale?.id) ?? null,
    personnes: chargerAuteurs(id),
    lectures: lecturesDuLivre(id),
    seances: seancesDuLivre(id),
    traces: chargerLeCarnetDuLivre(id),
    etageres: placesDuLivre(id),
    /** The open session, when it is this book's. */
    seance: seance?.livreId === id ? seance : null,
    /** What is told of a wish; null for a book of the library. */
    envie: estUneEnvie ? chargerEnvie(id) : null,
  };
}

/** The copy first, as the form shows them. */
export function editionsRangees({ editions, exemplaire }: Pick<FicheLue, 'editions' | 'exemplaire'>): EditionEnBase[] {
  return exemplaire ? [exemplaire, ...editions.filter((edition) => edition !== exemplaire)] : editions;
}

/** "1802 – 1885 · France · Français": tells two persons of one name apart. */
export function identiteDe({
  dateNaissance,
  dateDeces,
  pays,
  languesEcriture,
}: Pick<PersonneEnBase, 'dateNaissance' | 'dateDeces' | 'pays' | 'languesEcriture'>): string {
  const vie = nomsDe([annee(dateNaissance), annee(dateDeces)]).join(' – ');
  return joindre([vie, ...listeDesPays(pays), ...languesEcriture]);
}
