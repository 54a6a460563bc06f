// Fills the libraries that the browser tests start from: node scripts/libraries.mjs [folder]
import { spawn } from 'node:child_process';
import { join } from 'node:path';
import { ROOT } from './packages.mjs';

const NAMES = [
  'sans-livre',
  'quelques-livres',
  'un-carnet',
  'des-etageres',
  'soixante-etageres',
  'cinq-cents-livres',
  'dix-mille-livres',
];
const folder = process.argv[2] ?? 'build/libraries';

const codes = await Promise.all(
  NAMES.map(
    (name) =>
      new Promise((answer) => {
        const args = [join(ROOT, 'scripts/run.mjs'), 'tests/libraries/make.ts', name, folder];
        spawn(process.execPath, args, { cwd: ROOT, stdio: 'inherit' }).on('exit', answer);
      }),
  ),
);
process.exit(codes.every((code) => code === 0) ? 0 : 1);
