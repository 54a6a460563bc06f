import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { join } from 'node:path';
import type { BrowserContext } from '@playwright/test';

const WASM = 'sql.js/dist/sql-wasm-browser.wasm';

/** Bundles `page.ts` with the halves for browsers, in well under a second. */
async function bundle(): Promise<string> {
  const { build } = await import('vite');
  const result = await build({
    configFile: false,
    logLevel: 'error',
    resolve: { extensions: ['.web.ts', '.ts', '.js'] },
    build: {
      write: false,
      minify: false,
      target: 'es2022',
      lib: { entry: join(__dirname, 'page.ts'), formats: ['es'] },
      rolldownOptions: { output: { codeSplitting: false } },
    },
    plugins: [
      {
        name: 'assets',
        enforce: 'pre',
        resolveId: (id) => (id === WASM || id === 'expo-asset' ? `\0${id}` : null),
        load(id) {
          if (id === `\0${WASM}`) return "export default '/engine.wasm'";
          if (id === '\0expo-asset') return 'export const Asset = { fromModule: (uri) => ({ uri }) }';
          return null;
        },
      },
    ],
  });
  const [first] = [result].flat();
  if (!first || !('output' in first)) throw new Error('Nothing was built.');
  return first.output[0].code;
}

let code: Promise<string> | undefined;

/** Answers every request of the context to this address with the page, its script and the SQLite engine. */
export async function servePhonePage(context: BrowserContext, address: string): Promise<void> {
  code ??= bundle();
  const script = await code;
  const engine = readFileSync(createRequire(__filename).resolve(WASM));
  await context.route(`${address}**`, (route) => {
    const path = new URL(route.request().url()).pathname;
    if (path === '/engine.wasm') return route.fulfill({ body: engine, contentType: 'application/wasm' });
    if (path === '/page.js') return route.fulfill({ body: script, contentType: 'text/javascript' });
    return route.fulfill({
      body: '<!doctype html><link rel="icon" href="data:,"><script type="module" src="/page.js"></script>',
      contentType: 'text/html',
    });
  });
}
