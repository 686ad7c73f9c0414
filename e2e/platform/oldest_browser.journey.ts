import { createReadStream, createWriteStream } from 'node:fs';
import { mkdtemp, rm } from 'node:fs/promises';
import { createRequire } from 'node:module';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { pipeline } from 'node:stream/promises';
import { createBrotliDecompress } from 'node:zlib';
import type { Browser, Locator } from '@playwright/test';
import type { Sandbox } from '../../sandbox/server';
import { newDevice } from '../../sandbox/test_client';
import { fill, press } from '../filling_in';
import { exampleOf } from '../pages/examples';
import { findAxeFaults, findLayoutFaults } from '../pages/faults';
import { Visit } from '../pages/visit';
import { test as base, expect, open } from '../tuvela';

/** The last Chromium for Android 6, which its package holds compressed. */
const test = base.extend<object, { browser: Browser }>({
  browser: [
    async ({ playwright }, use) => {
      const folder = await mkdtemp(join(tmpdir(), 'chromium-106-'));
      const executablePath = join(folder, 'chromium');
      const packed = createRequire(import.meta.url).resolve('@sparticuz/chromium/bin/chromium.br');
      await pipeline(
        createReadStream(packed),
        createBrotliDecompress(),
        createWriteStream(executablePath, { mode: 0o755 }),
      );
      const browser = await playwright.chromium.launch({ executablePath, args: ['--disable-gpu'] });
      // Without a window it tells nobody that notifications are allowed.
      browser.on('context', (context) =>
        context.addInitScript(() =>
          Object.defineProperty(Notification, 'permission', { value: 'granted', configurable: true }),
        ),
      );
      await use(browser);
      await browser.close();
      await rm(folder, { recursive: true });
    },
    { scope: 'worker' },
  ],
});

const mostUsed = {
  patient: [
    '/',
    '/records/timeline',
    '/appointments',
    '/choose-doctor',
    '/connect',
    '/connect/:id',
    '/photos/:id',
    '/prescriptions',
    '/medications',
    '/emergency',
    '/profile',
  ],
  doctor: ['/pro', '/pro/agenda', '/pro/patients/:id', '/pro/patients/:id/prescribe', '/pro/photos/:id'],
  nurse: ['/tasks', '/pro/department/:id'],
};

/** What is wrong with the pages that somebody uses most. */
async function findFaults(visit: Visit, paths: string[]): Promise<string[]> {
  const faults: string[] = [];
  for (const location of paths.map(exampleOf)) {
    const reached = await visit.goTo(location);
    if (reached !== location) faults.push(`${location} leads to ${reached}`);
    const unreadable = await findAxeFaults(visit.page, { runOnly: ['color-contrast'] });
    const found = [...(await findLayoutFaults(visit.page)), ...unreadable, ...visit.complaints];
    faults.push(...found.map((fault) => `${location} ${fault}`));
  }
  return faults;
}

/** More readings than a curve shows one by one, of which one is dangerous. */
async function recordManyPulses(sandbox: Sandbox): Promise<void> {
  const device = newDevice(sandbox);
  await device.signIn('patient@tuvela.test');
  const { patient_id } = (await device.call('my_onboarding_state')) ?? {};
  const p_items = Array.from({ length: 70 }, (_, hours) => ({
    client_id: crypto.randomUUID(),
    type: 'HEART_RATE',
    value: hours === 30 ? 170 : 72,
    unit: 'bpm',
    measured_at: new Date(Date.now() - hours * 3_600_000).toISOString(),
    quality: 'GOOD' as const,
  }));
  await device.call('record_measurements', { p_patient: patient_id ?? '', p_items });
}

/** The colours that a tint has where it is all that shows something. */
const tintOf = (place: Locator) =>
  place.first().evaluate((shape) => {
    const { fill, backgroundColor } = getComputedStyle(shape);
    return shape instanceof SVGElement ? fill : backgroundColor;
  });

test('the most used pages serve the oldest phones', async ({ browser, sandbox }) => {
  test.setTimeout(300_000);
  expect(browser.version()).toMatch(/^106\./);
  const look = async (account: keyof typeof mostUsed) => {
    const visit = await Visit.start(browser, sandbox, account, 'light');
    expect(await findFaults(visit, mostUsed[account])).toEqual([]);
    return visit.page;
  };
  const [page] = await Promise.all([look('patient'), look('doctor'), look('nurse')]);

  await recordManyPulses(sandbox);
  await open(page, '/measurements/history/HEART_RATE');
  expect(await tintOf(page.locator('path[class*=reach]'))).toMatch(/^rgb\(/);
  await open(page, '/cycle');
  expect(await tintOf(page.getByRole('button').locator('[data-fertile]'))).toMatch(/^rgb\(/);

  await open(page, '/records');
  await page.getByRole('radio', { name: 'Allergies' }).check();
  await press(page, 'Ajouter');
  await fill(page, { 'Substance ou médicament': 'Quinine' });
  await press(page, 'Enregistrer');
  // It can be pressed, so that nothing covers it.
  await page.getByText('Enregistré (déclaré par vous)').click({ trial: true });
  await expect(page.getByText('Quinine', { exact: true })).toBeVisible();
});
