import { spawnSync } from 'node:child_process';

const FAUTES = 500;

/** Each storm tells what it met, or the steps that led to a loss. The same seed makes the same choices; the moment of a kill is never quite the same. */
export function essuyerDesTempetes(graines: readonly string[]): void {
  const { status } = spawnSync(
    process.execPath,
    ['node_modules/vitest/vitest.mjs', 'run', '--config', 'relay/bench/storm/vitest.config.mts'],
    {
      stdio: 'inherit',
      env: { ...process.env, PAGELIN_FAUTES: String(FAUTES), PAGELIN_GRAINES: graines.join(' ') },
    },
  );
  if (status !== 0) process.exitCode = 1;
}
