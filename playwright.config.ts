import { availableParallelism } from 'node:os';
import { defineConfig } from '@playwright/test';
import { findBrowser } from './tools/installed.mjs';

/**
 * For each page the browser prepares the suggestions below its address bar, which nobody here sees and which cost as
 * much as the application's first page. A list replaces the test runner's own, so that what matters of that one
 * stands here too.
 */
const unusedFeatures = [
  'WebUIOmniboxPopup',
  'WebUIOmniboxAimPopup',
  'WebUIOmniboxFullPopup',
  'WebUIOmniboxSimplification',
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
  'ThirdPartyStoragePartitioning',
];

const timezoneId = 'Africa/Kinshasa';
// Who fills in a form goes by the day on the phone, also for an hour around this machine's midnight.
process.env.TZ = timezoneId;

export default defineConfig({
  testDir: 'e2e',
  globalSetup: './tools/built.ts',
  testMatch: '*.journey.ts',
  fullyParallel: true,
  // Each fills a core.
  workers: Math.min(availableParallelism(), 4),
  // What a busy machine has kept from ending in time is tried once more, and recorded.
  retries: process.env.CI ? 1 : 0,
  timeout: 90_000,
  expect: { timeout: 15_000 },
  reporter: [['list']],
  use: {
    browserName: 'chromium',
    viewport: { width: 360, height: 740 },
    hasTouch: true,
    isMobile: true,
    locale: 'fr-CD',
    timezoneId,
    trace: 'on-first-retry',
    launchOptions: {
      executablePath: findBrowser() ?? undefined,
      args: ['--use-fake-device-for-media-stream', `--disable-features=${unusedFeatures}`],
    },
  },
});
