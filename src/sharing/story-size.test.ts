import { expect, test } from 'vitest';
import { laCarteDUnLivre, laCarteDUnLivreTermine } from './book-plans';
import { partDuCorps } from './story-size';

const COURT = { titre: 'La Mer', auteurs: ['Ana Sol'], note: null, impression: '', anneePublication: null };

test('a card with little to say keeps its full size, and a long one stays readable', () => {
  expect(partDuCorps(laCarteDUnLivre(COURT))).toBe(1);
  const long = { ...COURT, titre: 'La Mer au plus près '.repeat(5), note: 5, impression: 'Beau livre. '.repeat(20) };
  const part = partDuCorps(laCarteDUnLivreTermine(long, { secondes: 600, seances: 2 }));
  expect(part).toBeGreaterThan(0.6);
  expect(part).toBeLessThan(0.8);
});
