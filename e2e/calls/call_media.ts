import { type BrowserContext, chromium, expect, type Page } from '@playwright/test';
import { leanBrowser } from '../../tools/lean_browser';

interface Received {
  frames: number;
  loudness: number;
}

/** Two phones in browsers of their own: the test camera of one browser freezes when a second page uses it. */
export async function openPhone(baseURL: string): Promise<BrowserContext> {
  const browser = await chromium.launch(
    leanBrowser(
      '--use-fake-device-for-media-stream=device-count=2',
      '--autoplay-policy=no-user-gesture-required',
    ),
  );
  const phone = await browser.newContext({
    baseURL,
    locale: 'fr-CD',
    timezoneId: 'Africa/Kinshasa',
    viewport: { width: 360, height: 740 },
    hasTouch: true,
    isMobile: true,
    permissions: ['notifications', 'microphone', 'camera', 'geolocation'],
  });
  await watchMedia(phone);
  return phone;
}

export const closePhone = async (phone: BrowserContext) => phone.browser()?.close();

/** Keeps hold of the connections that pages of this phone open. */
const watchMedia = (phone: BrowserContext) =>
  phone.addInitScript(() => {
    const connections: RTCPeerConnection[] = [];
    Object.assign(window, { connections });
    window.RTCPeerConnection = class extends RTCPeerConnection {
      constructor(settings?: RTCConfiguration) {
        super(settings);
        connections.push(this);
      }
    };
  });

/** What has come from the other phone so far: decoded pictures, and sound that isn't silence. */
export const received = (page: Page): Promise<Received> =>
  page.evaluate(async () => {
    const { connections } = window as unknown as { connections: RTCPeerConnection[] };
    const sum = { frames: 0, loudness: 0 };
    for (const connection of connections) {
      for (const report of (await connection.getStats()).values()) {
        if (report.type !== 'inbound-rtp') continue;
        sum.frames += report.framesDecoded ?? 0;
        sum.loudness += report.totalAudioEnergy ?? 0;
      }
    }
    return sum;
  });

/** Waits until more of it has come than there was. */
export async function expectMore(page: Page, what: keyof Received): Promise<void> {
  const before = (await received(page))[what];
  await expect.poll(async () => (await received(page))[what] > before, { timeout: 20_000 }).toBe(true);
}

/** Sees that nothing of it comes any more. */
export async function expectNoMore(page: Page, what: keyof Received): Promise<void> {
  const change = async () => {
    const before = (await received(page))[what];
    await page.waitForTimeout(1_000);
    return (await received(page))[what] - before;
  };
  await expect.poll(change).toBeLessThan(0.0001);
}
