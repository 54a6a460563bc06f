import { defineConfig } from 'vitest/config';

export default defineConfig({
  // The halves written for Node come before those for phones.
  resolve: { extensions: ['.node.ts', '.node.tsx', '.ts', '.tsx', '.js', '.json'] },
  test: {
    include: ['src/**/*.test.ts', 'src/**/*.test.tsx', 'tests/unit/**/*.test.ts'],
    setupFiles: ['tests/prepare.ts'],
    environment: 'node',
    env: { TZ: 'Europe/Paris' },
  },
});
