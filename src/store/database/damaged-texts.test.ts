import { beforeEach, expect, test } from 'vitest';
import { type App, unTelephoneNeuf } from '../../../tests/phone-in-node';

const EN_JSON = 'SELECT json_group_array(nom ORDER BY id) AS noms FROM editeurs';

let app: App;
beforeEach(async () => {
  app = await unTelephoneNeuf();
});

const toutesLesMaisons = () =>
  app.base.toutes('SELECT id, nom, nomNormalise, typeof(nomNormalise) AS genre FROM editeurs');

test('a query that meets bytes in place of a text answers, and mends them wherever they are', () => {
  const livre = app.unLivre();
  app.uneTraceEnFichier(livre, 'carnet-1.jpg');
  app.base.executer(`
    UPDATE livres SET titre = x'00ff80', resume = CAST('L’Été' AS BLOB), anneePublication = CAST('1885' AS BLOB);
    UPDATE carnet SET texte = x'';
    INSERT INTO editeurs (id, nom, nomNormalise) VALUES ('M1', CAST('Un' AS BLOB), 'un')`);
  expect(app.base.premiere(EN_JSON)).toEqual({ noms: '["Un"]' });
  expect(app.base.premiere('SELECT titre, resume, anneePublication, texte FROM livres, carnet')).toEqual({
    titre: '\ufffd\ufffd\ufffd',
    resume: 'L’Été',
    anneePublication: 1885,
    texte: '',
  });
  for (const table of ['livres', 'carnet', 'editeurs']) {
    for (const { nom } of app.decrireColonnes(table)) {
      expect(app.base.toutes(`SELECT rowid FROM ${table} WHERE typeof("${nom}") = 'blob'`)).toEqual([]);
    }
  }
});

test('what a column refuses stays as it is, and the rest is mended', () => {
  app.base.executer(`INSERT INTO editeurs (id, nom, nomNormalise) VALUES
    ('M1', 'Un', 'un'), ('M2', x'ff', CAST('un' AS BLOB)), ('M3', x'fe', 'trois')`);
  expect(app.base.premiere(EN_JSON)).toEqual({ noms: '["Un","\ufffd","\ufffd"]' });
  expect(toutesLesMaisons()).toEqual([
    { id: 'M1', nom: 'Un', nomNormalise: 'un', genre: 'text' },
    { id: 'M2', nom: '\ufffd', nomNormalise: 'un', genre: 'blob' },
    { id: 'M3', nom: '\ufffd', nomNormalise: 'trois', genre: 'text' },
  ]);
  // Nothing is left to mend: the refusal is told, and not asked for again and again.
  expect(() => app.base.premiere('SELECT json_group_array(nomNormalise) FROM editeurs')).toThrow(/BLOB/);
});

test('a transaction in which this happens goes on, or is undone, as a whole', () => {
  app.base.executer("INSERT INTO editeurs (id, nom, nomNormalise) VALUES ('M1', x'ff', 'un')");
  const ecrire = (finir: () => void) =>
    app.base.transaction(() => {
      app.base.lancer("INSERT INTO editeurs (id, nom, nomNormalise) VALUES ('M2', 'Deux', 'deux')");
      expect(app.base.premiere(EN_JSON)).toEqual({ noms: '["\ufffd","Deux"]' });
      finir();
    });
  expect(() =>
    ecrire(() => {
      throw new Error('non');
    }),
  ).toThrow('non');
  expect(toutesLesMaisons()).toHaveLength(1);
  ecrire(() => {});
  expect(toutesLesMaisons()).toHaveLength(2);
});
