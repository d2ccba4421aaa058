import { defineConfig } from '@playwright/test';
import { chromium, firefox, oldestChromium } from './scripts/setup.mjs';

const port = Number(process.env.E2E_PORT ?? 4310);

// The address bar has pages of its own, which Chromium loads with each new window: half a second that nobody
// sees. The other names are Playwright's, whose list gives way to this one.
const switchedOff = [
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
  'SuppressFullscreenFromUnfocusedView',
  'TcpPortRandomizationWin',
];

// Every organisation is a host of its own on this machine, by https as in life.
const args = [
  '--host-resolver-rules=MAP * 127.0.0.1',
  '--ignore-certificate-errors',
  '--disable-background-networking',
  '--disable-component-update',
  '--disable-sync',
  '--no-first-run',
  `--disable-features=${switchedOff.join()}`,
];
const oldest = oldestChromium();
const otherBrowser = firefox();

export default defineConfig({
  testDir: 'e2e',
  testMatch: '**/*.e2e.ts',
  fullyParallel: true,
  forbidOnly: !!process.env.CI,
  timeout: 60_000,
  expect: { timeout: 10_000 },
  // A machine that stalls for a moment must not hold back a change. The report names such journeys.
  retries: process.env.CI ? 2 : 0,
  workers: Number(process.env.E2E_WORKERS) || '100%',
  reporter: [['list'], ['json', { outputFile: '.build/reports/e2e.json' }]],
  use: {
    // Recording costs a third of the processor's time; `--trace on` records a journey that fails.
    trace: 'on-first-retry',
    launchOptions: { executablePath: chromium(), args },
  },
  projects: [
    { name: 'chromium' },
    // What `npm test` has installed. Journeys with this tag run there, too.
    ...(oldest
      ? [
          {
            name: 'oldest chromium',
            grep: /@browsers/,
            use: { launchOptions: { executablePath: oldest, args } },
          },
        ]
      : []),
    ...(otherBrowser
      ? [
          {
            name: 'firefox',
            grep: /@browsers/,
            use: {
              browserName: 'firefox' as const,
              // As Mozilla makes it. Without a channel Playwright wants a build of its own.
              channel: 'moz-firefox',
              ignoreHTTPSErrors: true,
              launchOptions: {
                executablePath: otherBrowser,
                firefoxUserPrefs: { 'network.dns.forceResolve': '127.0.0.1' },
              },
            },
          },
        ]
      : []),
  ],
  webServer: {
    command: 'node test-lms/server.ts',
    env: { PORT: String(port) },
    url: `http://127.0.0.1:${port}/`,
    reuseExistingServer: false,
  },
});
