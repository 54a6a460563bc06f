import { defineConfig } from '@playwright/test';

// Several people may test at once, each with a build and ports of their own.
const port = Number(process.env.PAGELIN_PORT ?? 8090);
const app = process.env.PAGELIN_APP ?? 'build/app';
const gallery = process.env.PAGELIN_GALLERY_BUILD ?? 'build/gallery';

export default defineConfig({
  testDir: 'tests',
  testMatch: '**/*.spec.ts',
  outputDir: process.env.PAGELIN_RESULTS ?? 'test-results',
  fullyParallel: true,
  workers: process.env.PAGELIN_WORKERS ? Number(process.env.PAGELIN_WORKERS) : 4,
  timeout: 60_000,
  // What passes the second time is told as flaky, and doesn't keep anybody's work from landing.
  retries: process.env.CI ? 1 : 0,
  expect: { timeout: 10_000 },
  reporter: [['list']],
  use: {
    baseURL: `http://localhost:${port}`,
    viewport: { width: 390, height: 844 },
    locale: 'fr-FR',
    timezoneId: 'Europe/Paris',
    hasTouch: true,
    trace: 'retain-on-failure',
    launchOptions: {
      executablePath: process.env.CHROMIUM ?? '/usr/bin/chromium',
      args: ['--no-sandbox', '--use-fake-ui-for-media-stream', '--use-fake-device-for-media-stream'],
    },
  },
  webServer: [
    { command: `node scripts/serve.mjs ${app} ${port}`, port, reuseExistingServer: false },
    { command: `node scripts/serve.mjs ${gallery} ${port + 1}`, port: port + 1, reuseExistingServer: false },
  ],
});
