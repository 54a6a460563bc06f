// Times what screens ask of a large library while they draw, beside the plain SQL for the same rows: npm run bench
import { DISQUE } from '../../src/phone/data/memory-disk';
import { MOMENT, poserLeMoment } from '../moment';

const AMPLEUR = {
  livres: 10_000,
  personnes: 4_000,
  editions: 2_000,
  traces: 20_000,
  seances: 9_000,
  lectures: 6_000,
  etageres: 60,
};

/** One frame of a display at 60 Hz. */
const UNE_IMAGE = 16;

/** What a screen looks at before the reader scrolls far. */
const EN_VUE = 50;

const dire = console.log;
console.log = () => {};
poserLeMoment(MOMENT);
await import('../../src/store/start');
const { base } = await import('../../src/store/database/base');
const debut = performance.now();
const ids = (await import('../libraries/many-books')).beaucoupDeLivres(AMPLEUR);
const remplissage = performance.now() - debut;
poserLeMoment(MOMENT);

const livres = await import('../../src/store/books/books');
const traces = await import('../../src/store/notebook/trace-reading');
const lectures = await import('../../src/store/reading/readings');
const seances = await import('../../src/store/reading/sessions');
const etageres = await import('../../src/store/shelves/shelves');
const accueil = await import('../../src/store/app/home');
const phrases = await import('../../src/store/app/day-sentences');
const { cartographieDeLaVue } = await import('../../src/store/app/statistics');

/** One run in milliseconds: what takes less than the clock can tell is done many times over. */
function duree(faire: () => unknown): number {
  const depart = performance.now();
  let fois = 0;
  do {
    faire();
    fois += 1;
  } while (performance.now() - depart < 5);
  return (performance.now() - depart) / fois;
}

const milieu = (temps: number[]) => temps.sort((a, b) => a - b)[temps.length >> 1]!;

/** The middle one of several runs of each, by turns: a machine that is busy with something else slows both down. */
function comparer(...deux: [() => unknown, () => unknown]): [number, number] {
  for (const faire of deux) duree(faire);
  const tours = Array.from({ length: 9 }, () => deux.map(duree));
  return [milieu(tours.map(([app]) => app!)), milieu(tours.map(([, sql]) => sql!))];
}

const toutes = (sql: string, ...valeurs: unknown[]) => base.toutes(sql, ...valeurs);

/** The order of the whole list, then the rows in view with the edition shown beside each. */
function listeSimple(ordre: string, ou = '', ...valeurs: unknown[]): void {
  const dans = base.toutes<{ id: string }>(
    `SELECT id FROM livres WHERE etatLecture IS NOT 'envie' AND plusChezMoi IS NULL ${ou} ORDER BY ${ordre}`,
    ...valeurs,
  );
  const vus = JSON.stringify(dans.slice(0, EN_VUE).map(({ id }) => id));
  toutes('SELECT * FROM livres WHERE id IN (SELECT value FROM json_each(?))', vus);
  toutes('SELECT * FROM editions WHERE livreId IN (SELECT value FROM json_each(?))', vus);
}

const livre = ids[4321]!;
const enVue = <T>(liste: readonly T[]) => liste.slice(0, EN_VUE);

const TRIS = {
  titre: 'triTitre',
  auteur: 'triAuteur, triTitre',
  ajout: 'dateAjout DESC, triTitre',
  annee: 'anneePublication, triTitre',
};

const MESURES: [nom: string, dansLApp: () => unknown, enSql: () => unknown, auPlus?: number][] = [
  ...(['titre', 'auteur', 'ajout', 'annee'] as const).map((tri): (typeof MESURES)[number] => [
    `Mes livres, par ${tri}`,
    () => enVue(livres.chargerLivres(tri)),
    () => listeSimple(TRIS[tri]),
  ]),
  ...['l', 'la', 'la n', 'la neige', 'la neige mar'].map((texte): (typeof MESURES)[number] => [
    `Chercher « ${texte} »`,
    () => enVue(livres.chercherLivres(texte, 'titre')),
    () => {
      const mots = texte.split(' ');
      listeSimple('triTitre', mots.map(() => 'AND recherche LIKE ?').join(' '), ...mots.map((mot) => `%${mot}%`));
    },
    UNE_IMAGE,
  ]),
  [
    'Un livre et tout ce que sa page montre',
    () => [
      livres.chargerLivre(livre),
      livres.chargerEditions(livre),
      livres.chargerAuteurs(livre),
      lectures.lecturesDuLivre(livre),
      seances.seancesDuLivre(livre),
      traces.chargerCarnet(livre),
      etageres.etageresDuLivre(livre),
    ],
    () => {
      toutes('SELECT * FROM livres WHERE id = ?', livre);
      toutes('SELECT * FROM editions LEFT JOIN editeurs ON editeurs.id = editeurId WHERE livreId = ?', livre);
      toutes('SELECT * FROM livre_auteur JOIN auteurs ON auteurs.id = auteurId WHERE livreId = ?', livre);
      toutes('SELECT * FROM livre_theme JOIN themes ON themes.id = themeId WHERE livreId = ?', livre);
      toutes('SELECT * FROM livre_etiquette JOIN etiquettes ON etiquettes.id = etiquetteId WHERE livreId = ?', livre);
      toutes('SELECT * FROM edition_personne WHERE editionId IN (SELECT id FROM editions WHERE livreId = ?)', livre);
      for (const table of ['lectures', 'seances', 'carnet']) toutes(`SELECT * FROM ${table} WHERE livreId = ?`, livre);
      toutes('SELECT * FROM etagere_livre JOIN etageres ON etageres.id = etagereId WHERE livreId = ?', livre);
    },
  ],
  [
    'Accueil',
    () => [
      accueil.chiffresDuHaut(),
      enVue(lectures.lecturesEnCours()),
      enVue(lectures.livresSurLaPile()),
      accueil.derniersLivresAjoutes(6),
      seances.seanceOuverte(),
      accueil.lireLOrdreDeLAccueil(),
    ],
    () => {
      toutes('SELECT COUNT(*) FROM livres UNION ALL SELECT COUNT(*) FROM carnet');
      listeSimple('dateAjout DESC, triTitre', "AND etatLecture = 'En cours'");
      listeSimple('dateAjout DESC, triTitre', "AND etatLecture IN ('À lire', 'À reprendre')");
      toutes('SELECT * FROM livres ORDER BY dateAjout DESC LIMIT 6');
      toutes('SELECT * FROM seances WHERE fin IS NULL');
    },
  ],
  [
    'Phrase du jour',
    () => phrases.matiereDesPhrases(),
    () => {
      toutes("SELECT genre, COUNT(*) FROM livres WHERE etatLecture = 'Lu' GROUP BY genre");
      toutes('SELECT MIN(anneePublication), MAX(anneePublication) FROM livres');
      toutes('SELECT DISTINCT pays FROM auteurs JOIN livre_auteur ON auteurId = auteurs.id');
      toutes("SELECT COUNT(*), MIN(dateCreation) FROM carnet WHERE texte <> ''");
      toutes("SELECT debut, livreId FROM seances WHERE debut > '2026-03'");
    },
  ],
  [
    'Carnet, à son ouverture',
    () => enVue(traces.chargerToutLeCarnet()).map((trace) => JSON.stringify(trace)),
    () => toutes('SELECT id, type, texte, dateCreation FROM carnet ORDER BY dateCreation DESC, id DESC'),
  ],
  [
    'Carnet, lu jusqu’au bout',
    () => traces.chargerToutLeCarnet().map(({ livre, themes }) => [livre, themes]),
    () => {
      toutes('SELECT * FROM carnet ORDER BY dateCreation DESC, id DESC');
      toutes('SELECT * FROM carnet_theme JOIN themes_carnet ON themes_carnet.id = themeId');
      toutes('SELECT * FROM livres WHERE id IN (SELECT livreId FROM carnet)');
      toutes('SELECT * FROM editions WHERE id IN (SELECT editionId FROM carnet)');
    },
  ],
  [
    'Statistiques, toute la bibliothèque',
    () => cartographieDeLaVue({ vue: 'tout', periode: null }),
    () => {
      toutes("SELECT * FROM livres WHERE etatLecture IS NOT 'envie'");
      toutes('SELECT * FROM editions');
      toutes('SELECT * FROM livre_auteur JOIN auteurs ON auteurs.id = auteurId');
      toutes('SELECT * FROM lectures');
      toutes('SELECT * FROM seances');
    },
  ],
];

dire(`${AMPLEUR.livres} livres, ${AMPLEUR.traces} traces (${(remplissage / 1000).toFixed(0)} s pour les écrire)\n`);
dire(`${''.padEnd(42)}${'app'.padStart(9)}${'SQL'.padStart(9)}   rapport`);
for (const [nom, dansLApp, enSql, auPlus] of MESURES) {
  const [app, sql] = comparer(dansLApp, enSql);
  const trop = app / sql > 2 || (auPlus !== undefined && app > auPlus);
  const ligne = `${nom.padEnd(42)}${app.toFixed(1).padStart(9)}${sql.toFixed(1).padStart(9)}${(app / sql).toFixed(1).padStart(8)}`;
  dire(trop ? `${ligne}  ← trop` : ligne);
}

// What a reader waits for once: in seconds, with the most that it may take.
const { lireUnTableauImporte, apportsDeLImport } = await import('../../src/adding/rules/import-table');
const { ecrireLesLignes } = await import('../../src/adding/batch/batch-write');
const { lignesTrouvees, unLongTableau } = await import('../long-list');

function attendre<T>(quoi: string, auPlus: number, faire: () => T): T {
  const depart = performance.now();
  const fait = faire();
  const secondes = (performance.now() - depart) / 1000;
  dire(`${quoi.padEnd(42)}${secondes.toFixed(1).padStart(9)} s${secondes > auPlus ? '  ← trop' : ''}`);
  return fait;
}

dire('');
const tableau = unLongTableau(5000);
const { lignes } = attendre('Une liste de 5 000 lignes, lue', 2, () => lireUnTableauImporte(tableau));
const trouvees = lignesTrouvees(lignes);
attendre('Une liste de 5 000 lignes, écrite', 5, () =>
  ecrireLesLignes(trouvees, { apports: apportsDeLImport(lignes) }),
);

// The same disk, with all modules loaded anew: a launch with nothing to do only reads.
const { load } = await import('../../scripts/load.mjs');
await load('src/store/start.ts');
const [ecritures] = DISQUE.ouvertes.get('lectaro.db')!.exec('SELECT total_changes()');
dire(`\nDeuxième lancement : ${ecritures!.values[0]![0]} lignes écrites`);
