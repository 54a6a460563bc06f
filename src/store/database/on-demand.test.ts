import { expect, test, vi } from 'vitest';
import { completerALaDemande } from './on-demand';

const livres = Array.from({ length: 1000 }, (_, i) => ({ id: i, titre: `Livre ${i}` }));

function aCompleter() {
  const lire = vi.fn((debuts: readonly { id: number }[]) => debuts.map(({ id }) => livres[id]!));
  return {
    lire,
    liste: completerALaDemande<(typeof livres)[0], { id: number }>(
      livres.map(({ id }) => ({ id })),
      lire,
    ),
  };
}

test('what is known already reads nothing, and a look reads a screenful', () => {
  const { lire, liste } = aCompleter();
  expect(liste.filter(({ id }) => id % 2 === 0)).toHaveLength(500);
  expect(lire).not.toHaveBeenCalled();
  expect(liste[999]!.titre).toBe('Livre 999');
  expect(liste[998]!.titre).toBe('Livre 998');
  expect(lire).toHaveBeenCalledTimes(1);
  expect(lire.mock.calls[0]![0].length).toBeLessThan(100);
});

test('a search through the list reads each record once, in a few goes', () => {
  const { lire, liste } = aCompleter();
  expect(liste.map(({ titre }) => titre)).toEqual(livres.map(({ titre }) => titre));
  expect(lire.mock.calls.flatMap(([debuts]) => debuts)).toHaveLength(1000);
  expect(lire.mock.calls.length).toBeLessThan(12);
});

test('a few hundred looked at in a row are read in few goes, and no others', () => {
  const { lire, liste } = aCompleter();
  for (const livre of liste.slice(256, 512)) expect(livre.titre).toBe(`Livre ${livre.id}`);
  expect(lire.mock.calls.flatMap(([debuts]) => debuts)).toHaveLength(256);
  expect(lire.mock.calls.length).toBeLessThan(4);
});

test('a long scroll never has the whole list read at once', async () => {
  const { lire, liste } = aCompleter();
  for (const livre of liste) await Promise.resolve(livre.titre);
  expect(Math.max(...lire.mock.calls.map(([debuts]) => debuts.length))).toBeLessThan(100);
});

test.each<[string, (livre: object) => unknown]>([
  ['copied', (livre) => ({ ...livre })],
  ['written as JSON', (livre) => JSON.parse(JSON.stringify(livre))],
  ['taken apart', (livre) => Object.fromEntries(Object.entries(livre))],
])('a record that nobody has looked at is whole when it is %s', (_, copier) => {
  expect(copier(aCompleter().liste[500]!)).toEqual(livres[500]);
});
