import { defineConfig } from 'vitest/config';
import reglages from '../../../tests/build-settings.json' with { type: 'json' };

/** The phones of a storm need what only the test runner gives: modules that load anew, and a clock that is set. */
export default defineConfig({
  resolve: { extensions: ['.node.ts', '.node.tsx', '.ts', '.tsx', '.js', '.json'] },
  test: {
    include: ['relay/bench/storm/storm.ts'],
    setupFiles: ['tests/prepare.ts'],
    environment: 'node',
    disableConsoleIntercept: true,
    // This only ends a storm that hangs.
    testTimeout: 1_800_000,
    env: { TZ: 'Europe/Paris', ...reglages },
  },
});
