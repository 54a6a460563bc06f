/*
 * Puts the browser's and the phone's halves of the database through the same tests, the phone's
 * over a native module simulated by `moteurSQLite`. Each test opens a file under a new number, so
 * that it finds no rows of an earlier one. The shared `base` is closed after each test, and errors
 * gathered in `plantages` on the way make that test fail.
 */
import { readFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import { afterEach, describe, expect, test, vi } from 'vitest';
import { Bases, moteurSQLite } from '../../../tests/android/phone/sqlite';
import type { Base } from './sqlite';

let base: Base;
let numero = 0;
const plantages: Error[] = [];
const natif = moteurSQLite(new Bases(), (erreur) => plantages.push(erreur));

// Vitest moves these calls above the declarations, so `natif` is named only inside functions that
// run later, once it has its value.
vi.mock('expo', () => ({ requireNativeModule: () => natif }));
vi.mock('expo-sqlite', () => ({
  openDatabaseSync(nom: string, options: object) {
    const nativeDatabase = new natif.NativeDatabase(nom, options);
    return {
      nativeDatabase,
      execSync: (script: string) => nativeDatabase.execSync(script),
      closeSync: () => nativeDatabase.closeSync(),
    };
  },
}));

const MOITIES = [
  ['a browser', 'sqlite.web.ts'],
  ['a phone', 'sqlite.ts'],
] as const;

/**
 * The path is worked out at run time and the type is that of `./sqlite`, so one body of tests
 * serves both halves. The browser's takes no `aPart` and ignores it.
 */
async function ouvrir(fichier: string, nom: string, aPart?: boolean): Promise<Base> {
  const moitie: typeof import('./sqlite') = await import(fileURLToPath(new URL(fichier, import.meta.url)));
  return moitie.ouvrirLaBase(nom, aPart);
}

async function ouvrirUneNeuve(fichier: string): Promise<void> {
  numero += 1;
  base = await ouvrir(fichier, `essai-${numero}.db`);
  base.executer('PRAGMA foreign_keys = ON; CREATE TABLE livres (id TEXT PRIMARY KEY, titre TEXT)');
}

const titres = () => base.toutes<{ titre: string }>('SELECT titre FROM livres ORDER BY id').map((l) => l.titre);

// Closing comes before the check, so that an error reported while closing counts too.
afterEach(() => {
  base?.fermer();
  expect(plantages).toEqual([]);
});

test('tests and browsers run on an SQLite no newer than the phone’s, which would refuse what a newer one can', async () => {
  await ouvrirUneNeuve('sqlite.web.ts');
  const duTelephone = readFileSync('node_modules/expo-sqlite/vendor/sqlite3/sqlite3.h', 'utf8');
  const [, auPlus] = /^#define SQLITE_VERSION_NUMBER (\d+)$/m.exec(duTelephone)!;
  const { version } = base.premiere<{ version: string }>('SELECT sqlite_version() AS version')!;
  const [majeure, mineure, correctif] = version.split('.').map(Number);
  // Same form as the number in the header: 3.45.1 would give 3045001.
  expect(majeure! * 1_000_000 + mineure! * 1000 + correctif!).toBeLessThanOrEqual(Number(auPlus));
});

describe.each(MOITIES)('on %s', (_, moitie) => {
  const baseNeuve = () => ouvrirUneNeuve(moitie);

  test('values go one by one or as one list, and come back by column', async () => {
    await baseNeuve();
    expect(base.lancer('INSERT INTO livres VALUES (?, ?)', 'a', 'Candide')).toBe(1);
    // One array alone is taken as the list of values, and its undefined is written as null.
    expect(base.lancer('INSERT INTO livres VALUES (?, ?)', ['b', undefined])).toBe(1);
    expect(base.premiere('SELECT * FROM livres WHERE id = ?', 'b')).toEqual({ id: 'b', titre: null });
    expect(base.premiere('SELECT * FROM livres WHERE id = ?', 'c')).toBeNull();
    expect(base.toutes('SELECT id, ? AS oui FROM livres ORDER BY id', true)).toEqual([
      { id: 'a', oui: 1 },
      { id: 'b', oui: 1 },
    ]);
  });

  test('bytes that stand where a text belongs are read as that text', async () => {
    await baseNeuve();
    base.lancer('INSERT INTO livres VALUES (?, ?)', 'a', new TextEncoder().encode('L’Été'));
    // SQLite leaves bytes as a blob even in a TEXT column; they become text only when the row is
    // read, hence the two answers.
    expect(base.premiere('SELECT titre, typeof(titre) AS genre FROM livres')).toEqual({
      titre: 'L’Été',
      genre: 'blob',
    });
    expect(titres()).toEqual(['L’Été']);
  });

  test('a text cut in the middle of an emoji is found again by what was read of it', async () => {
    await baseNeuve();
    // The lone half at the end is replaced before it is written, while the whole emoji at the
    // start stays.
    base.lancer('INSERT INTO livres VALUES (?, ?)', 'a', '🙂 Candide \ud83d');
    expect(titres()).toEqual(['🙂 Candide \ufffd']);
    // `titres()` gives a list of one, which serves as the list of values.
    expect(base.premiere('SELECT id FROM livres WHERE titre = ?', titres())).toEqual({ id: 'a' });
  });

  test('a text pasted with a null sign in it keeps what follows', async () => {
    await baseNeuve();
    base.lancer('INSERT INTO livres VALUES (?, ?)', 'a', 'Candide\0 ou l’Optimisme');
    expect(titres()).toEqual(['Candide\ufffd ou l’Optimisme']);
  });

  test('the count of changed rows is never that of an earlier statement', async () => {
    await baseNeuve();
    base.lancer("INSERT INTO livres VALUES ('a', 'x'), ('b', 'y')");
    // The engine still remembers the 2 rows just inserted; a statement that isn't a writing one
    // must answer 0.
    expect(base.lancer('CREATE TABLE autre (id TEXT)')).toBe(0);
    expect(base.lancer("UPDATE livres SET titre = 'z' WHERE id = 'absent'")).toBe(0);
    expect(base.lancer('DELETE FROM livres')).toBe(2);
  });

  test('an inner transaction that fails leaves the rest of the outer one standing', async () => {
    await baseNeuve();
    base.transaction(() => {
      base.lancer("INSERT INTO livres VALUES ('a', 'gardé')");
      expect(() =>
        base.transaction(() => {
          base.lancer("INSERT INTO livres VALUES ('b', 'perdu')");
          // This one succeeds, but is released into the savepoint around it, and so is lost when
          // that one is rolled back.
          base.transaction(() => base.lancer("INSERT INTO livres VALUES ('c', 'perdu aussi')"));
          throw new Error('non');
        }),
      ).toThrow('non');
      base.lancer("INSERT INTO livres VALUES ('d', 'gardé aussi')");
    });
    expect(titres()).toEqual(['gardé', 'gardé aussi']);
  });

  test('an outer transaction that fails takes the inner ones with it, and the next one works', async () => {
    await baseNeuve();
    expect(() =>
      base.transaction(() => {
        base.transaction(() => base.lancer("INSERT INTO livres VALUES ('a', 'perdu')"));
        base.lancer("INSERT INTO livres VALUES ('a', 'la même clé')");
      }),
    ).toThrow(/UNIQUE/);
    // It works only if the failure brought the depth back to 0: otherwise it would open a
    // savepoint instead of a transaction of its own.
    expect(base.transaction(() => base.lancer("INSERT INTO livres VALUES ('a', 'ensuite')"))).toBe(1);
    expect(titres()).toEqual(['ensuite']);
  });

  test('a refused statement can be run again, and its table be dropped', async () => {
    await baseNeuve();
    const poser = () => base.lancer('INSERT INTO livres VALUES (?, ?)', 'a', 'x');
    poser();
    // The second insert breaks the primary key. The same prepared statement serves again below, so
    // it must have been reset after failing.
    expect(poser).toThrow();
    base.lancer('DELETE FROM livres');
    expect(poser()).toBe(1);
    base.lancer('DROP TABLE livres');
  });

  test('the first row of several leaves its table free', async () => {
    await baseNeuve();
    base.lancer("INSERT INTO livres VALUES ('a', 'x'), ('b', 'y')");
    base.premiere('SELECT * FROM livres');
    // Both rows go in although one is read. The statement stops before its end, and unless it is
    // reset the table can't be dropped.
    base.premiere("INSERT INTO livres VALUES ('c', 'z'), ('d', 'z') RETURNING id");
    base.lancer('DROP TABLE livres');
  });

  test('a statement kept ready sees the columns added since', async () => {
    await baseNeuve();
    base.lancer("INSERT INTO livres VALUES ('a', 'x')");
    expect(base.premiere('SELECT * FROM livres')).toEqual({ id: 'a', titre: 'x' });
    base.executer('ALTER TABLE livres ADD COLUMN pages INTEGER');
    // The same text as before, so a kept statement could answer with the two old column names.
    expect(base.premiere('SELECT * FROM livres')).toEqual({ id: 'a', titre: 'x', pages: null });
  });

  test('a value left out is nothing, not that of the run before', async () => {
    await baseNeuve();
    const lire = 'SELECT ? AS un, ? AS deux';
    base.premiere(lire, 1, 2);
    // Both runs share one kept statement, whose second place last held 2.
    expect(base.premiere(lire, 3)).toEqual({ un: 3, deux: null });
  });

  test('more statements than are kept ready still answer', async () => {
    await baseNeuve();
    // 300 statements are kept, the least recently used leaving first. After the first round 100 to
    // 399 remain; asking for 0 again pushes out 100, and so on, so the second round prepares all
    // 400 anew.
    for (let tour = 0; tour < 2; tour += 1) {
      for (let i = 0; i < 400; i += 1) expect(base.premiere(`SELECT ${i} AS n`)).toEqual({ n: i });
    }
  });

  test('a connection apart sees the library, and closing it leaves the other one open', async () => {
    await baseNeuve();
    base.lancer("INSERT INTO livres VALUES ('a', 'Candide')");
    // A phone opens a second connection; a browser lends the same one again and counts two loans,
    // so the first closing must not end it.
    const aPart = await ouvrir(moitie, `essai-${numero}.db`, true);
    expect(aPart.premiere('SELECT titre FROM livres')).toEqual({ titre: 'Candide' });
    aPart.fermer();
    expect(titres()).toEqual(['Candide']);
  });
});

// Two instants, one on each side of zero, then the first whole numbers that no longer fit in 32
// signed bits.
test.each([1773136800000, -1773136800000, 2 ** 31, -(2 ** 31) - 1])(
  'a browser keeps the instant %i a whole number, also in a column of texts',
  async (instant) => {
    await ouvrirUneNeuve('sqlite.web.ts');
    base.executer('CREATE TABLE instants (nombre INTEGER, texte TEXT)');
    base.lancer('INSERT INTO instants VALUES (?, ?)', instant, instant);
    // The browser's half binds such numbers as digits: the INTEGER column turns them back into a
    // number, and the TEXT column keeps them without a trailing ".0".
    const lire = 'SELECT *, typeof(nombre) AS genre FROM instants WHERE nombre = ? AND nombre < ? AND texte = ?';
    expect(base.premiere(lire, instant, instant + 1, instant)).toEqual({
      nombre: instant,
      texte: `${instant}`,
      genre: 'integer',
    });
  },
);

test('a second launch finds what was committed, not what a killed one had begun, and sets its connection anew', async () => {
  await ouvrirUneNeuve('sqlite.web.ts');
  base.lancer("INSERT INTO livres VALUES ('a', 'Candide')");
  // The transaction stays open on purpose, as when an app is killed halfway.
  base.executer("BEGIN; INSERT INTO livres VALUES ('b', 'inachevé')");
  // The module loaded next has an empty `connexions`, so it connects anew instead of lending the
  // old connection.
  vi.resetModules();
  base = await ouvrir('sqlite.web.ts', `essai-${numero}.db`);
  expect(titres()).toEqual(['Candide']);
  // This setting belongs to a connection and isn't stored in the file: 0 shows that the one set to
  // ON is gone.
  expect(base.premiere('PRAGMA foreign_keys')).toEqual({ foreign_keys: 0 });
});
