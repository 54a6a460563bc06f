import { expect, test } from 'vitest';
import { ouvrirLaBase } from '../../../phone/data/sqlite';
import {
  type AttenteDuJournal,
  declencheursDuJournal,
  type EtapeDeLaSauvegarde,
  etapeSelon,
  nomsDesDeclencheurs,
  rangDEnvoi,
  remplirLeJournalSql,
  SQL_DU_JOURNAL,
  sortDeLaLigne,
  TABLE_DU_JOURNAL,
  tableSuivieEnLigne,
  valeursDeLaCle,
} from './journal';

test('the database notes each change of a row under its key', () => {
  const base = ouvrirLaBase('journal-des-changements.db');
  const journal = () =>
    base
      .toutes<{ nom_de_table: string; cle: string; version: number }>(`SELECT * FROM ${TABLE_DU_JOURNAL} ORDER BY cle`)
      .map(({ nom_de_table, cle, version }) => [nom_de_table, cle, version]);
  base.executer('CREATE TABLE liens (livreId TEXT, rang INTEGER, mot TEXT, PRIMARY KEY (livreId, rang))');
  base.lancer("INSERT INTO liens VALUES ('B-1', 1, 'avant')");
  base.executer(SQL_DU_JOURNAL);
  for (const declencheur of declencheursDuJournal('liens', ['livreId', 'rang'])) base.executer(declencheur);

  base.lancer("INSERT INTO liens VALUES ('B-2', 1, '')");
  base.lancer("UPDATE liens SET mot = 'après' WHERE livreId = 'B-2'");
  expect(journal()).toEqual([['liens', '["B-2",1]', 2]]);

  base.lancer("UPDATE liens SET rang = 2 WHERE livreId = 'B-2'");
  base.lancer("DELETE FROM liens WHERE livreId = 'B-2'");
  expect(journal()).toEqual([
    ['liens', '["B-2",1]', 3],
    ['liens', '["B-2",2]', 2],
  ]);

  base.executer(remplirLeJournalSql('liens', ['livreId', 'rang']));
  expect(journal()[0]).toEqual(['liens', '["B-1",1]', 1]);
  const poses = base.toutes<{ name: string }>("SELECT name FROM sqlite_master WHERE type = 'trigger' ORDER BY rowid");
  expect(poses.map(({ name }) => name)).toEqual(nomsDesDeclencheurs('liens'));
  base.fermer();
});

test('no name can slip a statement into another', () => {
  expect(declencheursDuJournal('livres', ['id"); DROP TABLE livres; --'])).toEqual([]);
  expect(declencheursDuJournal('livres"', ['id'])).toEqual([]);
  expect(declencheursDuJournal('livres', [])).toEqual([]);
  expect(remplirLeJournalSql('sqlite_master', ['rowid'])).toBe('');
  const suivies = ['livres', 'themes_carnet', '_en_ligne_journal', 'Livres', 'livres2', 'sqlite_stat'];
  expect(suivies.filter(tableSuivieEnLigne)).toEqual(['livres', 'themes_carnet']);
});

test('books leave first, then traces', () => {
  const tables = ['seances', 'carnet', 'livres'];
  expect(tables.sort((a, b) => rangDEnvoi(a) - rangDEnvoi(b))).toEqual(['livres', 'carnet', 'seances']);
});

test('a key is read back when it fits its table', () => {
  expect(valeursDeLaCle('["B-1",1]', 2)).toEqual(['B-1', 1]);
  expect([valeursDeLaCle('["B-1",1]', 1), valeursDeLaCle('"B-1"', 1), valeursDeLaCle('[', 0)]).toEqual([
    null,
    null,
    null,
  ]);
});

test.each<[string, string, unknown, Record<string, unknown> | null, string]>([
  ['a book', 'livres', 'B-1', { id: 'B-1' }, 'envoyer'],
  ['a book that is gone', 'livres', 'B-1', null, 'effacer'],
  ['a session under way', 'seances', 'S-1', { fin: null }, 'attendre'],
  ['a finished session', 'seances', 'S-1', { fin: '2026-03-10' }, 'envoyer'],
  ['a setting of this phone', 'reglages', 'apparence', { valeur: 'sombre' }, 'oublier'],
  ['a setting of this phone that is gone', 'reglages', 'apparence', null, 'oublier'],
  ['the first name', 'reglages', 'prenom', { valeur: 'Ana' }, 'envoyer'],
])('%s', (_, table, cle, ligne, sort) => {
  const reglagesDuTelephone = ['apparence', 'prenom'];
  expect(sortDeLaLigne(table, ligne, { valeurs: [cle], reglagesDuTelephone })).toBe(sort);
});

test.each<[string, boolean, AttenteDuJournal[], EtapeDeLaSauvegarde | null]>([
  ['an emptied library, before its backup begins anew', false, ['vidage', 'fichiers'], 'eteinte'],
  ['a first backup', true, ['cloture', 'remplissage'], 'en-route'],
  ['the question, before the relay has answered', false, ['choix'], 'choix'],
  ['the question, once a backup has begun', true, ['choix', 'cloture'], 'choix'],
  ['a former phone', true, ['fichiers', 'releve'], 'releve'],
  ['one whose first backup was never heard of', false, ['releve'], null],
  ['one whose backup was cut', true, ['cloture', 'releve'], null],
  ['one that was to empty the account', true, ['vidage', 'releve'], null],
  ['a library that came back and isn’t followed', false, ['adoption'], null],
])('the stage of %s', (_, journal, attentes, etape) => {
  expect(etapeSelon(journal, attentes)).toBe(etape);
});
