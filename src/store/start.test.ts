import { expect, test, vi } from 'vitest';
import { base } from './database/base';

test('wishes of the former table are in the list before anyone reads it', async () => {
  const dit = vi.spyOn(console, 'log').mockImplementation(() => {});
  base.executer("INSERT INTO envies (id, rang, titre, dateReperage) VALUES ('W1', 1, 'Un', '2024-05-01')");
  await import('./start');
  expect(dit).toHaveBeenCalledWith('Migration : 1 envie(s) devenues des livres ; 0 gardée(s) de côté.');
  expect(base.toutes("SELECT titre, rangEnvie FROM livres WHERE etatLecture = 'envie'")).toEqual([
    { titre: 'Un', rangEnvie: 1 },
  ]);
  dit.mockRestore();
});
