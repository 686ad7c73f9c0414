import type { Browser } from '@playwright/test';
import { build } from 'vite';
import { signIn, unlock } from '../e2e/tuvela';
import { startSandbox } from '../sandbox/server';

const slowLine = { offline: false, latency: 400, downloadThroughput: 50_000, uploadThroughput: 50_000 };

interface StartCost {
  /** To the backend and the operator's API, until the home page stands. */
  requests: number;
  seconds: number;
}

/** What it costs on a slow line to sign in, from the button to the home page. */
async function weighStart(browser: Browser, baseURL: string): Promise<StartCost> {
  const context = await browser.newContext({
    baseURL,
    locale: 'fr-CD',
    permissions: ['notifications', 'microphone', 'camera', 'geolocation'],
  });
  const page = await context.newPage();
  await page.goto('/#/sign-in', { waitUntil: 'networkidle' });

  const devtools = await context.newCDPSession(page);
  await devtools.send('Network.enable');
  await devtools.send('Network.emulateNetworkConditions', slowLine);
  let requests = 0;
  // It tells of the questions too by which a browser asks whether another address may be sent something.
  devtools.on('Network.requestWillBeSent', ({ request }) => {
    if (/\/(backend|api)\//.test(request.url)) requests += 1;
  });
  const begun = performance.now();
  await signIn(page, 'patient');
  await unlock(page);
  await page.getByRole('banner').getByRole('button', { name: 'Urgence' }).waitFor();
  await page.waitForLoadState('networkidle');
  const cost = { requests, seconds: (performance.now() - begun) / 1000 };
  await context.close();
  return cost;
}

/** With the backend behind the application's own address, and with one that has another. */
export async function compareStarts(browser: Browser): Promise<{ own: StartCost; other: StartCost }> {
  const both = await startSandbox({ appFolder: 'dist' });
  const own = await weighStart(browser, both.url);
  await both.close();

  const appFolder = 'dist/.elsewhere';
  const backend = await startSandbox();
  const settings = { VITE_BACKEND_URL: `${backend.url}/backend`, VITE_SERVICE_URL: `${backend.url}/api` };
  Object.assign(process.env, settings);
  await build({ mode: 'sandbox', logLevel: 'error', build: { outDir: appFolder, emptyOutDir: true } });
  for (const name of Object.keys(settings)) delete process.env[name];
  const application = await startSandbox({ appFolder });
  const other = await weighStart(browser, application.url);
  await Promise.all([application.close(), backend.close()]);
  return { own, other };
}
