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

/** The run in the middle of three; each has a backend of its own, or the second sign-in would end the first one. */
async function weighStarts(browser: Browser, appFolder: string, port: number): Promise<StartCost> {
  const costs: StartCost[] = [];
  for (let run = 0; run < 3; run += 1) {
    const backend = await startSandbox({ port, appFolder: 'dist' });
    const application = await startSandbox({ appFolder });
    costs.push(await weighStart(browser, appFolder === 'dist' ? backend.url : application.url));
    await Promise.all([application.close(), backend.close()]);
  }
  return costs.sort((one, two) => one.seconds - two.seconds)[1] as StartCost;
}

/** With the backend behind the application's own address, and with one that has another. */
export async function compareStarts(browser: Browser): Promise<{ own: StartCost; other: StartCost }> {
  const appFolder = 'dist/.elsewhere';
  const first = await startSandbox();
  const { port } = new URL(first.url);
  await first.close();
  const settings = { VITE_BACKEND_URL: `${first.url}/backend`, VITE_SERVICE_URL: `${first.url}/api` };
  Object.assign(process.env, settings);
  await build({ mode: 'sandbox', logLevel: 'error', build: { outDir: appFolder, emptyOutDir: true } });
  for (const name of Object.keys(settings)) delete process.env[name];
  return {
    own: await weighStarts(browser, 'dist', Number(port)),
    other: await weighStarts(browser, appFolder, Number(port)),
  };
}
