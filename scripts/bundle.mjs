// Bundles the app for the journeys of a made-up phone. The bundle for development: only that one warns.
import { spawnSync } from 'node:child_process';
import { command, ENVIRONMENT, ROOT, TEST_SETTINGS } from './packages.mjs';

/** Into `build/` of the project, in a folder that bears the phone's name. Ends the process. */
export function bundleFor(phone, platform) {
  const what = ['--platform', platform, '--dev', 'true', '--entry-file', 'index.ts'];
  const { status } = spawnSync(
    command('expo'),
    ['export:embed', ...what, '--bundle-output', `build/${phone}/app.js`, ...process.argv.slice(2)],
    { cwd: ROOT, env: { ...ENVIRONMENT, ...TEST_SETTINGS }, stdio: 'inherit', shell: process.platform === 'win32' },
  );
  process.exit(status ?? 1);
}
