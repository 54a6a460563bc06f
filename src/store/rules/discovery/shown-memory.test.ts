import { expect, test } from 'vitest';
import { memoireDesDecouvertesApres, memoireDesDecouvertesRelue } from './shown-memory';

const MAINTENANT = new Date('2026-03-31T10:00:00.000Z');

const montree = (titre: string, le: string) => ({ titre, auteur: 'Ana', le });

test('only what was shown in the last 30 days is remembered', () => {
  const memoire = [
    montree('Vieux', '2026-02-28T09:00:00.000Z'),
    montree('La Mer', '2026-03-02T10:00:00.000Z'),
    montree('Demain', '2026-04-01T09:00:00.000Z'),
    montree('Après-demain', '2026-04-02T10:00:00.000Z'),
    montree('Un jour', '?'),
    montree(' ', '2026-03-30T10:00:00.000Z'),
    null,
  ];
  expect(memoireDesDecouvertesRelue(JSON.stringify(memoire), MAINTENANT).map(({ titre }) => titre)).toEqual([
    'Demain',
    'La Mer',
  ]);
  expect(memoireDesDecouvertesRelue('[{', MAINTENANT)).toEqual([]);
});

test('a book shown again comes first, once, under its new date', () => {
  const avant = [montree('L’Été rouge', '2026-03-20T10:00:00.000Z'), montree('Nuit', '2026-03-21T10:00:00.000Z')];
  expect(memoireDesDecouvertesApres(avant, [{ titre: 'ete   ROUGE', auteur: 'Luc' }], MAINTENANT)).toEqual([
    { titre: 'ete ROUGE', auteur: 'Luc', le: MAINTENANT.toISOString() },
    avant[1],
  ]);
});

test('two hundred books at most, the latest', () => {
  const decouvertes = Array.from({ length: 250 }, (_, rang) => ({ titre: `Tome ${rang}`, auteur: 'Ana' }));
  const memoire = memoireDesDecouvertesApres([montree('Avant', '2026-03-30T10:00:00.000Z')], decouvertes, MAINTENANT);
  expect(memoire).toHaveLength(200);
  expect(memoire.at(-1)?.titre).toBe('Tome 199');
});
