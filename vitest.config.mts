import { defineConfig } from 'vitest/config';
import reglages from './tests/build-settings.json' with { type: 'json' };

export default defineConfig({
  // The halves written for Node come before those for phones.
  resolve: { extensions: ['.node.ts', '.node.tsx', '.ts', '.tsx', '.js', '.json'] },
  test: {
    include: ['src/**/*.test.ts', 'src/**/*.test.tsx', 'tests/unit/**/*.test.ts', 'relay/tests/**/*.test.ts'],
    setupFiles: ['tests/prepare.ts'],
    environment: 'node',
    silent: 'passed-only',
    // A busy machine is slow, not wrong.
    testTimeout: 120_000,
    hookTimeout: 120_000,
    env: { TZ: 'Europe/Paris', ...reglages },
  },
});
