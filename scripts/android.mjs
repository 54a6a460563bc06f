// Bundles the app for the journeys of tests/android. The bundle for development: only that one warns.
import { spawnSync } from 'node:child_process';
import { command, ENVIRONMENT, ROOT, TEST_SETTINGS } from './packages.mjs';

const what = ['--platform', 'android', '--dev', 'true', '--entry-file', 'index.ts'];
const { status } = spawnSync(
  command('expo'),
  ['export:embed', ...what, '--bundle-output', 'build/android/app.js', ...process.argv.slice(2)],
  { cwd: ROOT, env: { ...ENVIRONMENT, ...TEST_SETTINGS }, stdio: 'inherit', shell: process.platform === 'win32' },
);
process.exit(status ?? 1);
