import { spawnSync } from 'node:child_process';

/** A walk is short, and has the relay in its own process: many of them begin in as many ways. */
const FAUTES = { storm: 500, walk: 50 };

/** Each tells what it met, or the steps that led to a loss. The same seed makes the same choices; the moment of a kill is never quite the same. */
export function essuyer(temps: keyof typeof FAUTES, graines: readonly string[]): void {
  const { status } = spawnSync(
    process.execPath,
    ['node_modules/vitest/vitest.mjs', 'run', '--config', 'relay/bench/storm/vitest.config.mts'],
    {
      stdio: 'inherit',
      env: {
        ...process.env,
        PAGELIN_TEMPS: temps,
        PAGELIN_FAUTES: String(FAUTES[temps]),
        PAGELIN_GRAINES: graines.join(' '),
      },
    },
  );
  if (status !== 0) process.exitCode = 1;
}
