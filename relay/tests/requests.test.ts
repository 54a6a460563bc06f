import { expect, test, vi } from 'vitest';
import { z } from 'zod';
import { lireLeCorps } from '../src/requests';

const crochets = '['.repeat(3_000_000);

test.each<[string, string, boolean]>([
  ['nothing but "["', crochets, false],
  ['lists in records in lists', `{"lignes":[{"t":"a\\\\","contenu":${'[{"a":'.repeat(1000)}`, false],
  ['a text full of "["', JSON.stringify({ note: `"\\"${crochets}\\` }), true],
  ['many small lists', `[${Array(1000).fill('[[]]')}]`, true],
])('a body of %s is taken apart only if it has a bottom: the other readers would wait', async (_, body, lu) => {
  const enJson = vi.fn(() => 'lu');
  const demande = new Request('https://relais.example', { method: 'POST', body });
  const lecture = lireLeCorps(demande, z.string(), 16_000_000, enJson).catch(({ statut }) => statut);
  expect([await lecture, enJson.mock.calls.length]).toEqual(lu ? ['lu', 1] : [400, 0]);
});
