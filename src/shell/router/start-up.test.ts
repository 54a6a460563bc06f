/*
 * Checks with fake timers that lancerLesPasses refreshes only for passes that report changes, and
 * no longer once stopped.
 */
import { expect, test, vi } from 'vitest';
import type { Routeur } from './router';
import { lancerLesPasses } from './start-up';

test('late work refreshes the screens only when it changed something, and only those that asked for it', async () => {
  vi.useFakeTimers();
  const changer = vi.fn();
  const routeur = { changer } as unknown as Routeur;
  const passes = [
    { attente: 3000, faire: async () => 2 },
    { attente: 4000, faire: async () => 0 },
    { attente: 5000, faire: () => new Promise<number>((repondre) => setTimeout(() => repondre(1), 1000)) },
  ];
  const arreter = lancerLesPasses(routeur, passes);
  await vi.advanceTimersByTimeAsync(2999);
  expect(changer).not.toHaveBeenCalled();
  // At 5499 ms the first pass has answered 2 and the second 0, so one refresh; the third has
  // started and answers at 6000.
  await vi.advanceTimersByTimeAsync(2500);
  expect(changer).toHaveBeenCalledTimes(1);
  // Stops while the third pass is running: its answer of 1 is ignored.
  arreter();
  await vi.advanceTimersByTimeAsync(5000);
  expect(changer).toHaveBeenCalledTimes(1);

  const jamais = vi.fn(async () => 1);
  lancerLesPasses(routeur, [{ attente: 3000, faire: jamais }])();
  await vi.advanceTimersByTimeAsync(5000);
  expect(jamais).not.toHaveBeenCalled();
  vi.useRealTimers();
});
