import { resolve } from 'node:path';
import { runnerImport } from 'vite';
import { ROOT } from './packages.mjs';

/** Loads a TypeScript file in Node, with the halves of the phone layer written for it. Each call loads all modules anew. */
export async function load(file) {
  const { module } = await runnerImport(resolve(ROOT, file), {
    root: ROOT,
    configFile: false,
    logLevel: 'error',
    resolve: { extensions: ['.node.ts', '.node.tsx', '.ts', '.tsx', '.js', '.json'] },
  });
  return module;
}
