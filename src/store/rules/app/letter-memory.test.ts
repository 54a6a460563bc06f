import { expect, test } from 'vitest';
import { memoireDeLaLettre } from './letter-memory';

test('the memory of the letter keeps what can be read', () => {
  expect(memoireDeLaLettre({ tirees: [3, '', '3', null, 'C-1'], passee: '2025-3-10' })).toEqual({
    tirees: ['3', 'C-1'],
    passee: null,
  });
  expect(memoireDeLaLettre({ tirees: 'C-1', passee: '2025-03-10' })).toEqual({ tirees: [], passee: '2025-03-10' });
  for (const valeur of [null, 3, []]) expect(memoireDeLaLettre(valeur)).toEqual({ tirees: [], passee: null });
});
