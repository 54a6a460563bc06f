import { nomDeFamilleAComparer } from '../../store/rules/names';
import { aPlat, titreAComparer } from '../../store/rules/search';
import { isbnTape, laBnfEnPremier } from './isbn';

// Catalogues file a translated book under names that its French reader has never seen.

interface Nomme {
  titre?: string | null;
  auteur?: string | null;
}

/** As French books print the author, and as the library knows them: a catalogue may file "Лев Толстой". */
export function auteurReconnu(
  { auteur: nomme }: Nomme,
  { auteur, autresNoms = [] }: { auteur: string; autresNoms?: readonly string[] },
): string {
  const famille = nomDeFamilleAComparer(nomme);
  if (auteur.split(',').some((nom) => nomDeFamilleAComparer(nom) === famille)) return auteur.trim();
  const semblables = autresNoms.filter((nom) => nomDeFamilleAComparer(nom) === famille);
  return semblables.find((nom) => aPlat(nom) === aPlat(nomme)) ?? semblables[0] ?? auteur.trim();
}

/** A work is often filed under its original title, which isn't the one on the French cover. */
export function titreReconnu(
  { titre: nomme }: Nomme,
  oeuvre: { titre: string },
  edition: { titre?: string } | null | undefined,
): string {
  const cherche = titreAComparer(nomme);
  const titres = [oeuvre.titre, edition?.titre ?? ''].filter((titre) => titreAComparer(titre) === cherche);
  return (titres.find(Boolean) ?? oeuvre.titre).trim();
}

/** Catalogues don't always tell the language, but French publishers have their own numbers. */
export function estEnFrancais({ isbn, langue }: { isbn?: string; langue?: string }): boolean {
  return !!isbn && (langue ? langue === 'fr' : laBnfEnPremier(isbnTape(isbn)));
}
