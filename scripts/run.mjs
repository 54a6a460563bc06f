// Runs a TypeScript file of the project in Node: node scripts/run.mjs tests/bench/store.ts
import { load } from './load.mjs';
import { installPackages, RELAY, TEST_SETTINGS } from './packages.mjs';

const [file, ...rest] = process.argv.slice(2);
if (!file) {
  console.error('Usage: node scripts/run.mjs <file.ts> [arguments]');
  process.exit(2);
}
// Benchmarks and the picture build the app as tests do, and talk to the same relay.
Object.assign(process.env, TEST_SETTINGS);
if (/bench|picture/.test(file)) installPackages(RELAY);
process.argv = [process.argv[0], file, ...rest];
await load('tests/prepare.ts');
await load(file);
