// Bundles the relay's own code into dist/relay.mjs and dist/restore.mjs; its packages stay in node_modules.
import { fileURLToPath } from 'node:url';
import { build, stop } from 'esbuild';

await build({
  absWorkingDir: fileURLToPath(new URL('.', import.meta.url)),
  entryPoints: { relay: 'src/process/main.ts', restore: 'src/process/restore.ts' },
  outdir: 'dist',
  outExtension: { '.js': '.mjs' },
  bundle: true,
  packages: 'external',
  platform: 'node',
  format: 'esm',
  target: 'node20',
  charset: 'utf8',
});
// `npm run relay` goes on in this process, which would keep esbuild's own alive.
await stop();
