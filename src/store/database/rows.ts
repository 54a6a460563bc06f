import { listeDepuisJson } from '../rules/json';
import { clesDeRangement, type EditionAFicher, ficheDeRecherche, type LivreAFicher } from '../rules/keys';
import type { EditionBrute, EditionEnBase, LivreEnBase, PersonneEnBase, PersonneLiee } from '../rules/records';
import { base } from './connection';
import { type FamilleDeMots, MOTS } from './words';

/** A row as read, with what the query selected beside its own columns. */
export type Ligne = Record<string, unknown>;

/** The tables whose rows name a book and must lose them before the book itself can go, in this order. */
export const TABLES_FILLES = [
  'etagere_livre',
  'lectures',
  'seances',
  'carnet',
  'livre_etiquette',
  'livre_theme',
  'livre_auteur',
  'editions',
] as const;

// Conditions that queries share. The alias goes into the SQL unchanged: only ever one of the query's own names.

/** Not a wish. A book without a status is a book: hence IS NOT, where <> would lose it. */
export const horsEnvies = (alias = 'livres') => `${alias}.etatLecture IS NOT 'envie'`;

export const editionHorsEnvies = (alias = 'editions') => `${alias}.possession IS NOT 'envie'`;

export const chezMoi = (alias = 'livres') => `${alias}.plusChezMoi IS NULL`;

export const plusChezMoi = (alias = 'livres') => `${alias}.plusChezMoi IS NOT NULL`;

/** The key of a person as a search has it: beside a "Loeb", that of "Lœb" keeps its œ. */
export const CLE_EPELEE = "replace(replace(auteurs.nomNormalise, 'œ', 'oe'), 'æ', 'ae')";

/** Its lists come as JSON; the other JSON columns stay text, and their own readers read them. */
export function versLivre(ligne: Ligne): LivreEnBase {
  const { recherche, triTitre, triAuteur, tags, ...livre } = ligne;
  if ('auteurs' in livre) livre.auteurs = listeDepuisJson(livre.auteurs);
  livre.themes = listeDepuisJson(livre.themes);
  // Labels were called tags, in a column of the book.
  livre.etiquettes = listeDepuisJson('etiquettes' in livre ? livre.etiquettes : tags);
  return livre as unknown as LivreEnBase;
}

export function versAuteur<P extends PersonneEnBase = PersonneEnBase>(ligne: Ligne): P {
  return { ...ligne, languesEcriture: listeDepuisJson(ligne.languesEcriture) } as unknown as P;
}

/** `depuis` follows FROM: it goes into the SQL unchanged, as the conditions do. */
export function combienDeLignes(depuis: string, ...valeurs: unknown[]): number {
  return base.premiere<{ n: number }>(`SELECT count(*) AS n FROM ${depuis}`, ...valeurs)!.n;
}

export function leLivreExiste(livreId: string): boolean {
  return base.premiere('SELECT 1 FROM livres WHERE id = ?', livreId) !== null;
}

/** The persons of a work, in the order in which it names them. */
export function lireLesAuteurs(livreId: string): PersonneLiee[] {
  return base
    .toutes<Ligne>(
      `SELECT a.*, la.role, la.ordre FROM livre_auteur la JOIN auteurs a ON a.id = la.auteurId
       WHERE la.livreId = ? ORDER BY la.ordre`,
      livreId,
    )
    .map((ligne) => versAuteur<PersonneLiee>(ligne));
}

export function editionsDuLivre(livreId: string): EditionEnBase[] {
  const editions = base.toutes<EditionBrute & { editeur: string | null; traducteur?: string; narrateur?: string }>(
    `SELECT e.*, m.nom AS editeur FROM editions e LEFT JOIN editeurs m ON m.id = e.editeurId
     WHERE e.livreId = ? ORDER BY e.id`,
    livreId,
  );
  const liens = base.toutes<Ligne>(
    `SELECT a.*, ep.role, ep.ordre, ep.editionId FROM edition_personne ep
     JOIN editions e ON e.id = ep.editionId JOIN auteurs a ON a.id = ep.auteurId
     WHERE e.livreId = ? ORDER BY ep.ordre`,
    livreId,
  );
  return editions.map((edition) => {
    const personnes = liens
      .filter((lien) => lien.editionId === edition.id)
      .map(({ editionId, ...personne }) => versAuteur<PersonneLiee>(personne));
    const noms = (role: string) =>
      personnes
        .filter((personne) => personne.role === role)
        .map((personne) => personne.nomAffichage)
        .join(', ');
    return {
      ...edition,
      personnes,
      // Editions once named these persons in a text of their own.
      traducteur: noms('Traducteur') || (edition.traducteur ?? ''),
      narrateur: noms('Lecteur') || (edition.narrateur ?? ''),
    };
  });
}

/** The publisher of each key. */
export function annuaireDesMaisons(): Map<string, string> {
  return new Map(
    base
      .toutes<{ id: string; nomNormalise: string }>('SELECT id, nomNormalise FROM editeurs')
      .map((maison) => [maison.nomNormalise, maison.id]),
  );
}

/** What is stored with a book so that lists find and sort it without folding a word. */
export interface FicheDuLivre {
  recherche: string;
  triTitre: string;
  triAuteur: string;
}

const DE_LA_LISTE = 'IN (SELECT value FROM json_each(?))';

function motsEnJson({ table, pont, colonne }: FamilleDeMots): string {
  return `(SELECT json_group_array(m.nom ORDER BY p.ordre) FROM ${pont} p JOIN ${table} m ON m.id = p.${colonne}
    WHERE p.livreId = l.id)`;
}

type EditionLue = EditionAFicher & { livreId: string; lecteurs: string | null };

const livresAFicher = (
  colonnes: string,
) => `SELECT ${colonnes}, ${motsEnJson(MOTS.themes)} AS sesThemes, ${motsEnJson(MOTS.etiquettes)} AS sesEtiquettes,
    (SELECT json_group_array(json_object('nomAffichage', a.nomAffichage, 'nom', a.nom, 'prenom', a.prenom) ORDER BY la.ordre)
     FROM livre_auteur la JOIN auteurs a ON a.id = la.auteurId WHERE la.livreId = l.id) AS personnes
  FROM livres l WHERE l.id ${DE_LA_LISTE}`;

const editionsAFicher = (colonnes: string) => `SELECT ${colonnes}, m.nom AS editeur,
    (SELECT group_concat(a.nomAffichage, ', ' ORDER BY ep.ordre) FROM edition_personne ep
     JOIN auteurs a ON a.id = ep.auteurId WHERE ep.editionId = e.id AND ep.role = 'Lecteur') AS lecteurs
  FROM editions e LEFT JOIN editeurs m ON m.id = e.editeurId WHERE e.livreId ${DE_LA_LISTE} ORDER BY e.id`;

/**
 * What a card is made of, but for the names that stand in other tables. Books of an old file still hold their words
 * themselves, and its editions the name of their narrator.
 */
const COLONNES_A_FICHER = {
  livres: {
    id: true,
    titre: true,
    titreOriginal: true,
    genre: true,
    sousGenre: true,
    familleGenre: true,
    themes: true,
    tags: true,
  },
  editions: { livreId: true, collection: true, support: true, narrateur: true },
} satisfies {
  livres: Record<'id' | Exclude<keyof LivreAFicher, 'etiquettes'>, true>;
  editions: Record<'livreId' | Exclude<keyof EditionAFicher, 'editeur'>, true>;
};

/** Those that the table has, after the letter that stands for it. */
function colonnesAFicher(table: keyof typeof COLONNES_A_FICHER): string {
  return base.premiere<{ noms: string }>(
    `SELECT group_concat(? || '.' || name, ', ') AS noms FROM pragma_table_info(?)
     WHERE name IN (SELECT value FROM json_each(?))`,
    table[0],
    table,
    JSON.stringify(Object.keys(COLONNES_A_FICHER[table])),
  )!.noms;
}

const LIVRES_D_UNE_LECTURE = 100;

/** Made anew from the rows as they stand, many at once: an imported list or a restored file has thousands of books. */
export function fichesDesLivres(livreIds: readonly string[]): Map<string, FicheDuLivre> {
  const fiches = new Map<string, FicheDuLivre>();
  const lireLesLivres = livresAFicher(colonnesAFicher('livres'));
  const lireLesEditions = editionsAFicher(colonnesAFicher('editions'));
  for (let place = 0; place < livreIds.length; place += LIVRES_D_UNE_LECTURE) {
    const ids = JSON.stringify(livreIds.slice(place, place + LIVRES_D_UNE_LECTURE));
    const editions = new Map<string, EditionAFicher[]>();
    for (const { livreId, lecteurs, ...edition } of base.toutes<EditionLue>(lireLesEditions, ids)) {
      const siennes = editions.get(livreId) ?? [];
      siennes.push({ ...edition, narrateur: lecteurs || edition.narrateur });
      editions.set(livreId, siennes);
    }
    for (const livre of base.toutes<Ligne & { id: string; titre: string }>(lireLesLivres, ids)) {
      const personnes = listeDepuisJson<PersonneLiee>(livre.personnes);
      const mots = { themes: livre.themes ?? livre.sesThemes, etiquettes: livre.tags ?? livre.sesEtiquettes };
      fiches.set(livre.id, {
        recherche: ficheDeRecherche({ ...livre, ...mots }, editions.get(livre.id), personnes),
        ...clesDeRangement(livre, personnes),
      });
    }
  }
  return fiches;
}

/** Null when there is no such book. */
export function ficheDuLivre(livreId: string): FicheDuLivre | null {
  return fichesDesLivres([livreId]).get(livreId) ?? null;
}
