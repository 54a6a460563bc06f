// Bundles the relay's own code into dist/relay.mjs; its packages stay in node_modules.
import { fileURLToPath } from 'node:url';
import { build, stop } from 'esbuild';

await build({
  absWorkingDir: fileURLToPath(new URL('.', import.meta.url)),
  entryPoints: ['src/process/main.ts'],
  outfile: 'dist/relay.mjs',
  bundle: true,
  packages: 'external',
  platform: 'node',
  format: 'esm',
  target: 'node20',
  charset: 'utf8',
});
// `npm run relay` goes on in this process, which would keep esbuild's own alive.
await stop();
