import type { Database } from 'sql.js';
import { expect, test } from 'vitest';
import { DISQUE } from './memory-disk';
import { depuisLesMorceaux, enMorceaux, fichierNeuf, MORCEAU, mettreAJour, octetsDe, ouvrirSur } from './pieced-file';

const moteur = DISQUE.moteur!;

const TABLE = 'CREATE TABLE notes (id INTEGER PRIMARY KEY, texte TEXT); CREATE INDEX par_texte ON notes (texte)';

const ajouter = (lignes: number, signes = 200) =>
  `WITH RECURSIVE n(i) AS (SELECT 1 UNION ALL SELECT i + 1 FROM n WHERE i < ${lignes})
   INSERT INTO notes (texte) SELECT i || printf('%.${signes}c', '-') FROM n`;

const empreinte = (db: Database) =>
  db.exec(
    'PRAGMA integrity_check; SELECT count(*), group_concat(id || substr(texte, 1, 9) || length(texte)) FROM notes',
  );

/** A database, and a storage that is only ever given the pieces said to have changed. */
function uneBaseGardee(fichier = fichierNeuf(moteur)) {
  const gardes: Uint8Array[] = [];
  let db = ouvrirSur(moteur, fichier);

  function garder(): number {
    fichier = mettreAJour(db, fichier);
    const rangs = [...fichier.changes];
    for (const rang of rangs) gardes[rang] = fichier.morceaux[rang]!.slice(0, fichier.taille - rang * MORCEAU);
    gardes.length = fichier.morceaux.length;
    fichier.changes.clear();
    return rangs.length;
  }

  return {
    faire: (sql: string) => db.run(sql),
    garder,
    morceauxGardes: () => gardes.length,
    /** As an engine that knows nothing of pieces reads it. */
    gardee(): unknown {
      const copie = new moteur.Database(octetsDe(depuisLesMorceaux(gardes)));
      const lue = empreinte(copie);
      copie.close();
      return lue;
    },
    relancer(): void {
      db.close();
      fichier = depuisLesMorceaux(gardes.map((morceau) => morceau.slice()));
      db = ouvrirSur(moteur, fichier);
    },
  };
}

test.each([1, 2, 3])('no page is lost through writes, rollbacks, shrinkings and launches (seed %i)', (graine) => {
  let etat = graine;
  const tirer = (parmi: number) => {
    etat = (etat * 48_271) % 2_147_483_647;
    return etat % parmi;
  };
  const gestes = [
    () => ajouter(1 + tirer(400)),
    () => ajouter(1 + tirer(3), 70_000),
    () => `UPDATE notes SET texte = '${tirer(1000)}' || texte WHERE id % 50 = ${tirer(50)}`,
    () => `DELETE FROM notes WHERE id % 3 = ${tirer(3)}`,
    () => `BEGIN; ${ajouter(500)}; DELETE FROM notes WHERE id % 2; ROLLBACK`,
    () => `BEGIN; ${ajouter(300)}; DELETE FROM notes WHERE id > (SELECT max(id) - 299 FROM notes); COMMIT`,
    () => (tirer(3) === 0 ? 'VACUUM' : 'PRAGMA wal_checkpoint'),
  ];
  const temoin = new moteur.Database().run(TABLE);
  const base = uneBaseGardee();
  // So small a memory that a transaction spills its pages before it ends.
  const aLEtroit = 'PRAGMA cache_size = 5; PRAGMA wal_autocheckpoint = 40';
  base.faire(`${TABLE}; ${aLEtroit}`);
  for (let tour = 0; tour < 40; tour += 1) {
    for (let reste = tirer(4); reste >= 0; reste -= 1) {
      const sql = gestes[tirer(gestes.length)]!();
      temoin.run(sql);
      base.faire(sql);
    }
    base.garder();
    expect(base.gardee(), `save ${tour}`).toEqual(empreinte(temoin));
    if (tirer(4) > 0) continue;
    base.relancer();
    base.faire(aLEtroit);
  }
});

test('a file that shrinks gives its room back', () => {
  const base = uneBaseGardee();
  base.faire(`${TABLE}; ${ajouter(2000)}`);
  base.garder();
  base.faire('DELETE FROM notes; VACUUM');
  base.garder();
  expect(base.morceauxGardes()).toBe(1);
});

test('a file that shrinks and comes back to its size between two saves is kept as it now is', () => {
  const base = uneBaseGardee();
  const remplir = `${TABLE}; ${ajouter(2000)}`;
  base.faire(remplir);
  base.garder();
  const corriger = "UPDATE notes SET texte = replace(texte, '7-', '7+') WHERE id = 7";
  base.faire(`DROP TABLE notes; VACUUM; PRAGMA wal_checkpoint; ${remplir}; ${corriger}`);
  base.garder();
  expect(base.gardee()).toEqual(empreinte(new moteur.Database().run(`${remplir}; ${corriger}`)));
});

test('one line changed in a large library asks for a few pieces, not for all', () => {
  const base = uneBaseGardee(enMorceaux(new moteur.Database().run(`${TABLE}; ${ajouter(10_000)}`).export()));
  expect(base.garder()).toBeGreaterThan(60);
  base.relancer();
  base.faire("UPDATE notes SET texte = 'Candide' WHERE id = 5000");
  expect(base.garder()).toBeLessThan(6);
});

test('nothing of a transaction under way is saved, however large', () => {
  const base = uneBaseGardee();
  base.faire(`${TABLE}; ${ajouter(10)}`);
  base.garder();
  const avant = base.gardee();
  base.faire(`BEGIN; ${ajouter(20_000)}`);
  expect(base.garder).toThrow();
  base.faire('ROLLBACK');
  base.garder();
  expect(base.gardee()).toEqual(avant);
});
