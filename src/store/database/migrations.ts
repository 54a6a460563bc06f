import { listeDepuisJson, objetDuJson } from '../rules/json';
import { cleDeMaison, clesDeRangement, couperTitreOriginal, decouperLangues } from '../rules/keys';
import { messageDe } from '../rules/texts';
import { base } from './connection';
import {
  convertirLesAAcquerir,
  ecrireTout,
  poserLesClesDesAuteurs,
  poserLesClesDesMaisons,
  poserLIndexDesAuteurs,
  poserLIndexDesIsbn,
  siUneLigne,
} from './repairs';
import { annuaireDesMaisons, combienDeLignes, ficheDuLivre, fichesDesLivres, lireLesAuteurs } from './rows';
import { ajouterLesColonnes, colonnesDe } from './schema';
import { ecrireReglage, lireReglage } from './setting-rows';
import { attacherMots, MOTS } from './words';

// Every step first looks at the file and acts only when it has to. All of them run at every launch, on a
// new file too; a launch that was cut short goes on where it stopped.

/**
 * One step that rewrites rows. A row that resists must not close the library for good: its step is undone
 * and told, the rows stay as they were, and the next launch tries again.
 */
export function convertir(quoi: string, faire: () => void): void {
  try {
    faire();
  } catch (erreur) {
    console.warn(`Migration remise au prochain démarrage (${quoi}) : ${messageDe(erreur)}`);
  }
}

/** Says what a repair did, when it did something. */
export function dire(combien: number, phrase: (n: number) => string): void {
  if (combien > 0) console.log(phrase(combien));
}

export const unTexte = (colonne: string) => `${colonne} TEXT`;

/** Search cards are made from editions and persons as well: they follow whatever moves between tables. */
function refaireToutesLesFiches(colonnes: readonly ('recherche' | 'triTitre' | 'triAuteur')[]): number {
  const livres = base.toutes<{ id: string }>('SELECT id FROM livres');
  const aEcrire = colonnes.map((colonne) => `${colonne} = ?`).join(', ');
  for (const [id, fiche] of fichesDesLivres(livres.map(({ id }) => id))) {
    base.lancer(`UPDATE livres SET ${aEcrire} WHERE id = ?`, [...colonnes.map((colonne) => fiche[colonne]), id]);
  }
  return livres.length;
}

function jeterLesColonnes(table: string, colonnes: readonly string[]): void {
  for (const colonne of colonnes) base.executer(`ALTER TABLE ${table} DROP COLUMN ${colonne}`);
}

/** Three books of the first libraries were born with a cut title. */
const TITRES_COUPES = [
  {
    id: 'B0014',
    coupe: 'Au nord par une montagne, au sud...',
    entier: "Au nord par une montagne, au sud par un lac, à l'ouest par des chemins, à l'est par une rivière",
  },
  {
    id: 'B0022',
    coupe: 'Parle-leur de batailles, de rois...',
    entier: "Parle-leur de batailles, de rois et d'éléphants",
  },
  {
    id: 'B0076',
    coupe: "Les hommes qui n'aimaient...",
    entier: "Les hommes qui n'aimaient pas les femmes",
  },
];

function completerLesTitres(): void {
  const coupes = TITRES_COUPES.filter(({ id, coupe }) =>
    base.premiere('SELECT 1 FROM livres WHERE id = ? AND titre = ?', id, coupe),
  );
  if (coupes.length === 0) return;
  base.transaction(() => {
    for (const { id, entier } of coupes) {
      base.lancer('UPDATE livres SET titre = ? WHERE id = ?', entier, id);
      const { recherche, triTitre } = ficheDuLivre(id)!;
      base.lancer('UPDATE livres SET triTitre = ?, recherche = ? WHERE id = ?', triTitre, recherche, id);
    }
  });
  console.log(`Migration : ${coupes.length} titres complétés.`);
}

/** What belongs to an edition leaves the book. */
function viderLesLivresDeLeurEdition(): void {
  const presentes = colonnesDe('livres');
  const parties = ['isbn', 'editeur', 'collection', 'anneeEdition', 'langueEdition', 'support', 'couvertureUrl'].filter(
    (colonne) => presentes.has(colonne),
  );
  if (parties.length === 0) return;
  base.transaction(() => {
    jeterLesColonnes('livres', parties);
    refaireToutesLesFiches(['recherche']);
  });
  console.log(`Migration : ${parties.length} colonnes déménagées vers editions, fiches de recherche refaites.`);
}

function jeterLesAuteursDesLivres(): void {
  if (!colonnesDe('livres').has('auteurs')) return;
  base.transaction(() => {
    jeterLesColonnes('livres', ['auteurs']);
    refaireToutesLesFiches(['recherche', 'triAuteur']);
  });
  console.log('Migration : colonne auteurs jetée, fiches et clés de rangement refaites.');
}

/** The publisher, once a text of the edition, becomes a publisher of its own. */
function renvoyerAuxMaisons(): void {
  if (!colonnesDe('editions').has('editeur')) return;
  base.transaction(() => {
    const annuaire = annuaireDesMaisons();
    // The first publishers are numbered; those made since have identifiers that read as no number.
    let numero = Math.max(0, ...[...annuaire.values()].map((id) => Number(id.slice(1)) || 0));
    const textes = base.toutes<{ editeur: string }>("SELECT DISTINCT editeur FROM editions WHERE editeur <> ''");
    for (const { editeur } of textes) {
      const cle = cleDeMaison(editeur);
      let id = annuaire.get(cle);
      if (!id) {
        numero += 1;
        id = `M${String(numero).padStart(4, '0')}`;
        base.lancer('INSERT INTO editeurs (id, nom, nomNormalise) VALUES (?, ?, ?)', id, editeur, cle);
        annuaire.set(cle, id);
      }
      base.lancer('UPDATE editions SET editeurId = ? WHERE editeur = ?', id, editeur);
    }
    jeterLesColonnes('editions', ['editeur']);
    refaireToutesLesFiches(['recherche']);
  });
  console.log("Migration : l'éditeur est devenu un renvoi, colonne jetée, fiches refaites.");
}

function couperLesTitresOriginaux(): void {
  if (colonnesDe('livres').has('translitteration')) return;
  base.transaction(() => {
    base.executer('ALTER TABLE livres ADD COLUMN translitteration TEXT');
    const livres = base
      .toutes<{ id: string; titreOriginal: string }>("SELECT id, titreOriginal FROM livres WHERE titreOriginal <> ''")
      .map(({ id, titreOriginal }) => ({ id, ...couperTitreOriginal(titreOriginal) }))
      .filter(({ translitteration }) => translitteration !== '');
    const coupes = ecrireTout(livres, ({ id, titreOriginal, translitteration }) =>
      base.lancer('UPDATE livres SET titreOriginal = ?, translitteration = ? WHERE id = ?', [
        titreOriginal,
        translitteration,
        id,
      ]),
    );
    base.lancer("UPDATE livres SET translitteration = '' WHERE translitteration IS NULL");
    console.log(`Migration : colonne translitteration ajoutée, ${coupes} titres coupés.`);
  });
}

/** Whether a copy is owned, lent or borrowed is told of the edition, no more of the work. */
function donnerLaPossessionAuxEditions(): void {
  if (colonnesDe('editions').has('possession')) return;
  base.transaction(() => {
    ajouterLesColonnes('editions', [
      unTexte('traducteur'),
      "possession TEXT NOT NULL DEFAULT 'Possédé'",
      unTexte('emplacement'),
      unTexte('tiers'),
      unTexte('dateAjout'),
    ]);
    const anciennes = colonnesDe('livres');
    if (anciennes.has('statut')) {
      const duLivre = (colonne: string) =>
        anciennes.has(colonne) ? `(SELECT ${colonne} FROM livres WHERE livres.id = editions.livreId)` : 'NULL';
      base.lancer(`UPDATE editions SET possession = coalesce(nullif(${duLivre('statut')}, ''), 'Possédé'),
        emplacement = ${duLivre('emplacement')}, tiers = ${duLivre('preteA')}`);
      jeterLesColonnes(
        'livres',
        ['statut', 'emplacement', 'preteA'].filter((colonne) => anciennes.has(colonne)),
      );
    }
    base.lancer(`UPDATE editions SET traducteur = coalesce(traducteur, ''), emplacement = coalesce(emplacement, ''),
      tiers = coalesce(tiers, '')`);
    console.log('Migration : la possession a déménagé du livre vers ses éditions.');
  });
}

function donnerPlusieursLanguesAuxAuteurs(): void {
  if (!colonnesDe('auteurs').has('langueEcriture')) return;
  base.transaction(() => {
    const auteurs = base.toutes<{ id: string; langueEcriture: string | null }>(
      'SELECT id, langueEcriture FROM auteurs',
    );
    for (const { id, langueEcriture } of auteurs) {
      const langues = JSON.stringify(decouperLangues(langueEcriture));
      base.lancer('UPDATE auteurs SET languesEcriture = ? WHERE id = ?', langues, id);
    }
    jeterLesColonnes('auteurs', ['langueEcriture']);
    console.log('Migration : langueEcriture → languesEcriture (une liste), colonne jetée.');
  });
}

/** Themes and labels, once lists inside the books, become words that books share. */
function partagerLesMots(colonne: 'themes' | 'tags', famille: typeof MOTS.themes | typeof MOTS.etiquettes): void {
  if (!colonnesDe('livres').has(colonne)) return;
  base.transaction(() => {
    for (const livre of base.toutes<{ id: string; mots: unknown }>(`SELECT id, ${colonne} AS mots FROM livres`)) {
      // The column goes: a text that isn't a list is kept as one word.
      attacherMots(famille, livre.id, objetDuJson(livre.mots) ? listeDepuisJson(livre.mots) : [livre.mots]);
    }
    jeterLesColonnes('livres', [colonne]);
    const { table, pont } = famille;
    console.log(
      `Migration : ${colonne} → table ${table} : ${combienDeLignes(table)} mots, ${combienDeLignes(pont)} liens, colonne jetée.`,
    );
  });
}

const MARQUE_DE_LA_RECHERCHE = 'normalisationRecherche';

function retirerLaPonctuationDesFiches(): void {
  if (lireReglage(MARQUE_DE_LA_RECHERCHE, null) !== null) return;
  const combien = base.transaction(() => {
    const livres = refaireToutesLesFiches(['recherche']);
    ecrireReglage(MARQUE_DE_LA_RECHERCHE, 'T6');
    return livres;
  });
  console.log(`Migration : ${combien} fiches de recherche refaites (ponctuation retirée).`);
}

/** The steps that brought the first libraries to the time of wishes and sessions, in the order they were written. */
export function migrerLesPremieresFormes(): void {
  const maintenant = new Date().toISOString();

  // Search cards are made as early as the fourth step, and they read this one.
  ajouterLesColonnes('editions', ['editeurId TEXT REFERENCES editeurs(id)']);

  ajouterLesColonnes('livres', ['triTitre', 'triAuteur', 'dateAjout'].map(unTexte));
  convertir('clés de rangement', () => {
    const livres = base.toutes<{ id: string; titre: string }>(
      'SELECT id, titre FROM livres WHERE triTitre IS NULL OR triAuteur IS NULL',
    );
    const combien = ecrireTout(livres, (livre) => {
      const { triTitre, triAuteur } = clesDeRangement(livre, lireLesAuteurs(livre.id));
      base.lancer('UPDATE livres SET triTitre = ?, triAuteur = ? WHERE id = ?', triTitre, triAuteur, livre.id);
    });
    dire(combien, (n) => `Migration : ${n} clés de rangement calculées.`);
  });
  dire(
    siUneLigne('livres WHERE dateAjout IS NULL', 'UPDATE livres SET dateAjout = ? WHERE dateAjout IS NULL', maintenant),
    (n) => `Migration : ${n} dates d'ajout posées à aujourd'hui.`,
  );
  convertir('titres coupés', completerLesTitres);
  convertir('éditions', viderLesLivresDeLeurEdition);
  convertir('auteurs des livres', jeterLesAuteursDesLivres);
  convertir('éditeurs', renvoyerAuxMaisons);
  ajouterLesColonnes('livres', ['provenance', 'derniereActivite'].map(unTexte));

  ajouterLesColonnes('editions', ['pages INTEGER', unTexte('couverturePhoto')]);
  ajouterLesColonnes('auteurs', [unTexte('nomNormalise')]);
  convertir("clés d'auteur", () => {
    dire(poserLesClesDesAuteurs(), (n) => `Migration : ${n} clés d'auteur calculées.`);
  });
  poserLIndexDesAuteurs();
  convertir('clés des maisons', poserLesClesDesMaisons);
  dire(
    siUneLigne('livres WHERE provenance IS NULL', "UPDATE livres SET provenance = 'graine' WHERE provenance IS NULL"),
    (n) => `Migration : ${n} livres tamponnés « graine ».`,
  );

  const genres = colonnesDe('livres');
  if (genres.has('familleGenre') && !genres.has('sousGenre')) {
    base.executer('ALTER TABLE livres RENAME COLUMN genre TO sousGenre');
    console.log('Migration : genre → sousGenre.');
  }
  if (genres.has('familleGenre') && !colonnesDe('livres').has('genre')) {
    base.executer('ALTER TABLE livres RENAME COLUMN familleGenre TO genre');
    console.log('Migration : familleGenre → genre.');
  }
  couperLesTitresOriginaux();
  dire(
    siUneLigne(
      "livres WHERE etatLecture = 'En pause'",
      "UPDATE livres SET etatLecture = 'À reprendre' WHERE etatLecture = 'En pause'",
    ),
    (n) => `Migration : ${n} « En pause » devenus « À reprendre ».`,
  );

  ajouterLesColonnes('livres', ['note INTEGER CHECK (note BETWEEN 1 AND 5)', unTexte('impression')]);
  siUneLigne('livres WHERE impression IS NULL', "UPDATE livres SET impression = '' WHERE impression IS NULL");
  donnerLaPossessionAuxEditions();
  dire(
    siUneLigne(
      'editions WHERE dateAjout IS NULL',
      `UPDATE editions SET dateAjout = coalesce((SELECT dateAjout FROM livres WHERE livres.id = editions.livreId), ?)
       WHERE dateAjout IS NULL`,
      maintenant,
    ),
    (n) => `Migration : ${n} dates d'ajout posées sur les éditions.`,
  );
  const doubles = poserLIndexDesIsbn();
  dire(doubles.length, (n) => `Migration : index ISBN NON posé, ${n} ISBN en double : ${doubles.join(', ')}`);
  ajouterLesColonnes(
    'auteurs',
    [
      'nomOrigine',
      'translitteration',
      'lieuNaissance',
      'lieuDeces',
      'metiers',
      'biographie',
      'photo',
      'languesEcriture',
    ].map(unTexte),
  );
  convertir("langues d'écriture", donnerPlusieursLanguesAuxAuteurs);
  siUneLigne(
    'auteurs WHERE languesEcriture IS NULL',
    "UPDATE auteurs SET languesEcriture = '[]' WHERE languesEcriture IS NULL",
  );
  ajouterLesColonnes('editeurs', [
    'presentation TEXT',
    'anneeFondation INTEGER',
    'pays TEXT',
    'ville TEXT',
    'siteWeb TEXT',
    'logo TEXT',
  ]);
  convertir('thèmes', () => partagerLesMots('themes', MOTS.themes));
  convertir('étiquettes', () => partagerLesMots('tags', MOTS.etiquettes));
  ajouterLesColonnes('auteurs', ['isni', 'numeroBnf', 'wikidata'].map(unTexte));
  convertir('fiches de recherche', retirerLaPonctuationDesFiches);

  ajouterLesColonnes('editions', ["repereOu TEXT NOT NULL DEFAULT ''", "repereLe TEXT NOT NULL DEFAULT ''"]);
  ajouterLesColonnes('auteurs', [unTexte('genrePersonne')]);
  ajouterLesColonnes('editeurs', ['wikidata', 'wikidataDemandeLe'].map(unTexte));
  convertir('« À acquérir »', () => {
    dire(convertirLesAAcquerir(), (n) => `Migration : ${n} édition(s) « À acquérir » converties en envies.`);
  });
  ajouterLesColonnes('livres', [unTexte('exemplaireId')]);
}
