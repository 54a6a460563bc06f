import { spawn } from 'node:child_process';
import { createServer } from 'node:net';
import { command, ENVIRONMENT, installPackages, ROOT } from './packages.mjs';

/** The first free port from here on: a port in use would make Expo ask a question. */
async function freePort(from) {
  const free = await new Promise((answer) => {
    const probe = createServer();
    probe.once('error', () => answer(false));
    probe.listen(from, () => probe.close(() => answer(true)));
  });
  return free ? from : freePort(from + 1);
}

installPackages();
const port = await freePort(8081);
console.log(`Pagelin opens in your browser at http://localhost:${port}`);
console.log('On a phone, scan the code below with Expo Go. Ctrl+C stops it.');
const expo = spawn(command('expo'), ['start', '--web', '--port', String(port), ...process.argv.slice(2)], {
  cwd: ROOT,
  env: ENVIRONMENT,
  stdio: 'inherit',
  shell: process.platform === 'win32',
});
expo.on('exit', (code) => process.exit(code ?? 0));
