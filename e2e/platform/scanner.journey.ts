import { writeFile } from 'node:fs/promises';
import type { Page } from '@playwright/test';
import encodeQR from 'qr';
import { startSandbox } from '../../sandbox/server';
import { trialPage } from '../trial_page';
import { test as base, expect, watchPolicy } from '../tuvela';

const width = 640;
const height = 480;

/** A film of one picture in which somebody holds the code a little askew; without a code it shows a wall. */
function filmOf(text: string | null): Buffer {
  const code = text === null ? [] : encodeQR(text, 'raw', { border: 4 });
  const square = 300 / code.length;
  const light = Buffer.alloc(width * height, 120);
  for (let place = 0; place < light.length; place += 1) {
    const right = (place % width) - width / 2;
    const down = Math.floor(place / width) - height / 2;
    const row = code[Math.floor((down * 0.96 - right * 0.28 + 150) / square)];
    const isDark = row?.[Math.floor((right * 0.96 + down * 0.28 + 150) / square)];
    if (isDark !== undefined) light[place] = isDark ? 40 : 220;
  }
  const colour = Buffer.alloc((width * height) / 2, 128);
  const header = `YUV4MPEG2 W${width} H${height} F10:1 Ip A1:1 C420jpeg\nFRAME\n`;
  return Buffer.concat([Buffer.from(header), light, colour]);
}

/** Opens a page that asks for codes, in a browser whose camera plays the film. */
const test = base.extend<{ openDesk: (seen: string | null) => Promise<Page> }, { desk: string }>({
  desk: trialPage('e2e/platform/scanner_trial'),
  openDesk: async ({ desk, playwright, launchOptions }, use, testInfo) => {
    const { url, close } = await startSandbox({ appFolder: desk });
    const film = testInfo.outputPath('film.y4m');
    const args = ['--use-fake-device-for-media-stream', `--use-file-for-fake-video-capture=${film}`];
    const browser = await playwright.chromium.launch({ ...launchOptions, args });
    const refusals = watchPolicy(browser);
    await use(async (seen) => {
      await writeFile(film, filmOf(seen));
      const page = await browser.newPage({ permissions: ['camera'] });
      await page.addInitScript(watchCamera);
      await page.goto(url);
      return page;
    });
    await browser.close();
    await close();
    expect(refusals).toEqual([]);
  },
});

test.describe.configure({ mode: 'default' });

/** Lets the camera take its time, and notes each time that it was turned on. */
function watchCamera(): void {
  const tracks: MediaStreamTrack[] = [];
  Object.assign(window, { cameraStates: () => tracks.map((track) => track.readyState) });
  const devices = navigator.mediaDevices;
  const start = devices.getUserMedia.bind(devices);
  devices.getUserMedia = async (asked) => {
    const stream = await start(asked);
    tracks.push(...stream.getTracks());
    await new Promise((resolve) => setTimeout(resolve, 200));
    return stream;
  };
}

const cameraStates = (page: Page) => page.evaluate<string[]>('cameraStates()');

test('a scanned code comes back once', async ({ openDesk }) => {
  const page = await openDesk('TUVELA-CARD-7F3K-22QX');
  await page.getByRole('button', { name: 'Scanner' }).click();
  await expect(page.getByRole('listitem')).toHaveText(['TUVELA-CARD-7F3K-22QX']);
  expect(await cameraStates(page)).toEqual(['ended']);
});

test("the phone's own reader comes first, and is done without when it fails", async ({ openDesk }) => {
  const page = await openDesk('TUVELA-CARD-7F3K-22QX');
  const scan = page.getByRole('button', { name: 'Scanner' });
  await page.evaluate(() => {
    const seen = [{ rawValue: 'x'.repeat(600) }, { rawValue: ' RX-2071 ' }];
    let pictures = 0;
    class BarcodeDetector {
      static getSupportedFormats = async () => ['ean_13', 'qr_code'];
      async detect() {
        pictures += 1;
        if (pictures > 1) throw new DOMException('Service unavailable', 'NotSupportedError');
        return seen;
      }
    }
    Object.assign(window, { BarcodeDetector });
  });
  await scan.click();
  await expect(page.getByRole('listitem')).toHaveText(['RX-2071']);
  await scan.click();
  await expect(page.getByRole('listitem')).toHaveText(['RX-2071', 'TUVELA-CARD-7F3K-22QX']);
});

test('the camera is on only while its page shows', async ({ openDesk }) => {
  const page = await openDesk(null);
  const scan = page.getByRole('button', { name: 'Scanner' });
  const close = page.getByRole('button', { name: 'Fermer' });

  await scan.click();
  await close.click();
  await expect.poll(() => cameraStates(page), 'left while it started').toEqual(['ended']);

  await scan.click();
  await expect.poll(() => cameraStates(page)).toEqual(['ended', 'live']);
  await page.evaluate('coverPage()');
  await expect.poll(() => cameraStates(page), 'covered by another page').toEqual(['ended', 'ended']);
  await page.goBack();
  await expect.poll(() => cameraStates(page)).toEqual(['ended', 'ended', 'live']);
  await close.click();
  await expect(page.getByRole('listitem')).toHaveText(['rien', 'rien']);
  await expect.poll(() => cameraStates(page)).toEqual(['ended', 'ended', 'ended']);
});

test('without a camera the code can be typed', async ({ openDesk }) => {
  const page = await openDesk(null);
  await page.context().clearPermissions();
  await page.getByRole('button', { name: 'Scanner' }).click();
  await expect(page.getByRole('alert')).toHaveText(/^L'accès à la caméra est refusé\./);
  await page.getByRole('button', { name: 'Saisir le code à la main' }).click();
  await expect(page.getByRole('listitem')).toHaveText(['rien']);
});
