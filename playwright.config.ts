import { defineConfig } from '@playwright/test';

// Several people may test at once, each with a build and ports of their own.
const port = Number(process.env.PAGELIN_PORT ?? 8090);
const app = process.env.PAGELIN_APP ?? 'build/app';
const gallery = process.env.PAGELIN_GALLERY_BUILD ?? 'build/gallery';

// Every new window would load two pages for an address bar that nobody sees, which costs more than the app's own
// launch. The list takes the place of Playwright's, so it repeats those that matter here.
const UNWANTED = [
  'WebUIOmniboxPopup',
  'WebUIOmniboxAimPopup',
  'AimEnabled',
  'AvoidCorsURLLoaderRestartOnRedirect',
  'AvoidUnnecessaryBeforeUnloadCheckSync',
  'DestroyProfileOnBrowserClose',
  'HttpsFirstBalancedModeAutoEnable',
  'HttpsUpgrades',
  'LensOverlay',
  'MediaRouter',
  'NetworkTimeServiceQuerying',
  'OptimizationHints',
  'PaintHolding',
  'PreconnectToSearch',
];

export default defineConfig({
  testDir: 'tests',
  testMatch: '**/*.spec.ts',
  outputDir: process.env.PAGELIN_RESULTS ?? 'test-results',
  fullyParallel: true,
  workers: process.env.PAGELIN_WORKERS ? Number(process.env.PAGELIN_WORKERS) : 4,
  // A busy machine is slow, not wrong: these only end a test that hangs.
  timeout: 180_000,
  expect: { timeout: 20_000 },
  reporter: [['list']],
  use: {
    baseURL: `http://localhost:${port}`,
    viewport: { width: 390, height: 844 },
    locale: 'fr-FR',
    timezoneId: 'Europe/Paris',
    hasTouch: true,
    // `--trace on` records one; recording every test would double the time of them all.
    screenshot: 'only-on-failure',
    actionTimeout: 45_000,
    launchOptions: {
      executablePath: process.env.CHROMIUM ?? '/usr/bin/chromium',
      args: [
        '--no-sandbox',
        '--no-proxy-server',
        `--disable-features=${UNWANTED.join()}`,
        '--host-resolver-rules=MAP * ~NOTFOUND, EXCLUDE localhost',
        '--use-fake-ui-for-media-stream',
        '--use-fake-device-for-media-stream',
      ],
    },
  },
  webServer: [
    { command: `node scripts/serve.mjs ${app} ${port}`, port, reuseExistingServer: false },
    { command: `node scripts/serve.mjs ${gallery} ${port + 1}`, port: port + 1, reuseExistingServer: false },
  ],
});
