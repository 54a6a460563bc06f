// Runs a TypeScript file of the project in Node, with the halves of the phone layer that are written for Node:
// node scripts/run.mjs tests/bench/store.ts
import { resolve } from 'node:path';
import { runnerImport } from 'vite';
import { ROOT } from './packages.mjs';

const [file, ...rest] = process.argv.slice(2);
if (!file) {
  console.error('Usage: node scripts/run.mjs <file.ts> [arguments]');
  process.exit(2);
}
process.argv = [process.argv[0], file, ...rest];
const configuration = {
  root: ROOT,
  configFile: false,
  logLevel: 'error',
  resolve: { extensions: ['.node.ts', '.node.tsx', '.ts', '.tsx', '.js', '.json'] },
};
await runnerImport(resolve(ROOT, 'tests/prepare.ts'), configuration);
await runnerImport(resolve(ROOT, file), configuration);
