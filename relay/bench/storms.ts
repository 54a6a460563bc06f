import { spawnSync } from 'node:child_process';

const FAUTES = 500;

/** Each storm tells what it met, or the steps that led to a loss. The same seed brings the same steps. */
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
