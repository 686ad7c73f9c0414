import { availableParallelism } from 'node:os';
import { defineConfig } from '@playwright/test';
import { leanBrowser } from './tools/lean_browser';

const timezoneId = 'Africa/Kinshasa';
// Who fills in a form goes by the day on the phone, also for an hour around this machine's midnight.
process.env.TZ = timezoneId;

export default defineConfig({
  testDir: 'e2e',
  globalSetup: './tools/built.ts',
  testMatch: '*.journey.ts',
  fullyParallel: true,
  // Each fills a core, and waits for the clock now and then.
  workers: Math.min(availableParallelism(), 6),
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
    launchOptions: leanBrowser('--use-fake-device-for-media-stream'),
  },
});
