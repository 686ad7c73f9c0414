import { execFileSync, spawn, spawnSync } from 'node:child_process';
import { once } from 'node:events';
import { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { createServer } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Page } from '@playwright/test';
import { choice, field, fill, press } from '../filling_in';
import { test as base, expect, open, signIn, unlock } from '../tuvela';
import { LineWithCuts } from './line_with_cuts';

const isInstalled = (command: string) => !spawnSync(command, ['-v']).error;

/** The settings that the README recommends. A certificate of our own has no authority behind it. */
const realBuild = {
  VITE_BACKEND_URL: '/backend',
  VITE_BACKEND_KEY: 'publishable-key',
  VITE_SERVICE_URL: '/api',
  VITE_CALL_URL: 'wss://calls.example',
  VITE_EMERGENCY_NUMBERS: '112',
};

async function freePort(): Promise<number> {
  const server = createServer().listen(0, '127.0.0.1');
  await once(server, 'listening');
  const { port } = server.address() as { port: number };
  server.close();
  return port;
}

/** A part of the site as it is put into service, and what this machine has in its place. */
type Own = [string | RegExp, string];

const withOwn = (site: string, own: Own[]): string =>
  own.reduce((text, [name, ours]) => {
    const replaced = text.replace(name, () => ours);
    expect(replaced, `${name} stands in tools/nginx.conf`).not.toBe(text);
    return replaced;
  }, site);

const test = base.extend<{ line: LineWithCuts }, { folder: string }>({
  folder: [
    // biome-ignore lint/correctness/noEmptyPattern: the test runner reads the names of what is wanted
    async ({}, use) => {
      const folder = mkdtempSync(join(tmpdir(), 'tuvela-nginx-'));
      const env = { ...process.env, ...realBuild };
      execFileSync(
        'npx',
        ['vite', 'build', '--outDir', `${folder}/dist`, '--bypass-lock', '--logLevel', 'error'],
        { env },
      );
      const certificate = `req -x509 -newkey rsa:2048 -nodes -subj /CN=localhost -keyout ${folder}/key.pem`;
      execFileSync('openssl', [...certificate.split(' '), '-out', `${folder}/certificate.pem`], {
        stdio: 'ignore',
      });
      await use(folder);
      rmSync(folder, { recursive: true });
    },
    { scope: 'worker', timeout: 180_000 },
  ],
  line: async ({ sandbox, folder }, use) => {
    const port = await freePort();
    const line = new LineWithCuts(sandbox.url, port);
    const site = withOwn(readFileSync('tools/nginx.conf', 'utf8'), [
      ['/etc/ssl/app.example/fullchain.pem', `${folder}/certificate.pem`],
      ['/etc/ssl/app.example/privkey.pem', `${folder}/key.pem`],
      ['/srv/tuvela', `${folder}/dist`],
      [/listen \[::\].*/g, ''],
      ['listen 80;', `listen 127.0.0.1:${await freePort()};`],
      ['listen 443 ', `listen 127.0.0.1:${port} `],
    ]);
    writeFileSync(`${folder}/site.conf`, site);
    writeFileSync(
      `${folder}/nginx.conf`,
      `${process.getuid?.() === 0 ? 'user root;' : ''}
      daemon off;
      pid ${folder}/pid;
      events {}
      http {
        include /etc/nginx/mime.types;
        access_log off;
        ${['client_body', 'proxy', 'fastcgi', 'uwsgi', 'scgi'].map((kind) => `${kind}_temp_path ${folder}/${kind};`).join('\n')}
        include ${folder}/site.conf;
      }`,
    );
    const options = ['-e', 'stderr', '-c', `${folder}/nginx.conf`];
    // As after a power cut, nobody can tell yet where the backend is.
    execFileSync('nginx', ['-t', '-q', ...options]);
    const { host } = new URL(await line.openBackend());
    const servers = withOwn(site, [
      ['https://$backend', 'http://$backend'],
      ['https://$operator', 'http://$operator'],
      ['backend.example', host],
      ['operator.example', host],
      ['^/backend/(.*)$ /', '^/backend/(.*)$ /backend/'],
      ['^/api/(.*)$ /', '^/api/(.*)$ /api/'],
    ]);
    writeFileSync(`${folder}/site.conf`, servers);
    const nginx = spawn('nginx', options, { stdio: 'inherit' });
    await use(line);
    line.close();
    nginx.kill();
    await once(nginx, 'exit');
  },
  baseURL: async ({ line }, use) => use(`https://localhost:${await line.openToPhones()}`),
  ignoreHTTPSErrors: true,
});

// Both use the same build.
test.describe.configure({ mode: 'default', timeout: 120_000 });

test.beforeEach(() => {
  const missing = ['nginx', 'openssl'].filter((command) => !isInstalled(command));
  if (missing.length > 0) console.log(`tools/nginx.conf isn't tried: install ${missing.join(' and ')}.`);
  test.skip(missing.length > 0);
});

test('what is put into service works behind nginx', async ({ page, request }) => {
  const [start, missing, stored] = await Promise.all([
    request.get('/'),
    request.get('/assets/missing-12345678.js'),
    request.get('/%62ackend/storage/v1/object/page.html'),
  ]);
  expect(start.headers()).toMatchObject({
    'cache-control': 'no-cache',
    'content-encoding': 'gzip',
    'content-security-policy': "frame-ancestors 'none'",
    'permissions-policy': 'camera=(self), microphone=(self), geolocation=(self)',
    'strict-transport-security': 'max-age=31536000',
    'cross-origin-opener-policy': 'same-origin',
    'x-content-type-options': 'nosniff',
  });
  expect([missing.status(), missing.headers()['cache-control']]).toEqual([404, undefined]);
  // Whatever somebody has uploaded is no page of the application's, in whatever way its address is written.
  expect(stored.headers()['content-security-policy']).toMatch(/^sandbox; default-src 'none';/);
  expect(stored.headers()['cache-control']).toBeUndefined();
  const script =
    /src="([^"]+)"|id="application" crossorigin href="([^"]+)"/.exec(await start.text())?.[2] ?? '';
  expect((await request.get(script)).headers()).toMatchObject({
    'cache-control': 'public, max-age=31536000, immutable',
    'content-encoding': 'gzip',
  });

  await signIn(page, 'patient');
  await unlock(page);
  await open(page, '/records');
  await expect(page.getByText('TVL-10482300')).toBeVisible();
  await open(page, '/connect');
  await page.getByText('Tshimanga Kalala Patrick').first().click();
  await page.getByRole('textbox', { name: 'Votre message' }).fill('Bonjour de derrière nginx');
  await page.getByRole('button', { name: 'Envoyer' }).click();
  const sent = page
    .getByRole('main')
    .locator('div')
    .filter({ hasText: /^Bonjour de derrière nginx/ });
  await expect(sent.last().getByRole('img', { name: 'Envoyé' })).toBeVisible();
});

test('what is sent while the connection breaks is there once', async ({ page, browser, baseURL, line }) => {
  const phoneOf = async (account: string) => {
    const phone = await browser.newContext({ baseURL, ignoreHTTPSErrors: true, locale: 'fr-CD' });
    await phone.grantPermissions(['notifications', 'microphone', 'camera', 'geolocation']);
    const other = await phone.newPage();
    await signIn(other, account);
    await unlock(other);
    return other;
  };
  const arrived = (request: string) => line.arrived.filter((name) => name.startsWith(request));
  /** The backend does it, the browser hears nothing, and whoever has pressed presses again. */
  const sendTwice = async (sender: Page, button: string, request: string) => {
    line.loseAnswerTo(request);
    await press(sender, button);
    await expect(sender.getByRole('alert')).toContainText(/connexion impossible/i);
    // Nobody on the way sends it once more.
    expect(arrived(request)).toHaveLength(1);
    await press(sender, button);
    await expect(sender.getByRole('button', { name: button, exact: true })).toBeHidden();
  };

  await signIn(page, 'patient');
  await unlock(page);
  await open(page, '/records');
  await page.getByRole('radio', { name: 'Allergies' }).check();
  await press(page, 'Ajouter');
  await fill(page, { 'Substance ou médicament': 'Quinine' });
  await sendTwice(page, 'Enregistrer', 'allergies');
  await expect(page.getByText('Quinine', { exact: true })).toHaveCount(1);

  await open(page, '/appointment-book');
  await press(page, 'Pour moi');
  await press(page, /Tshimanga/);
  await page
    .getByRole('button', { name: /créneaux? libres?/ })
    .last()
    .click();
  await page
    .getByRole('button', { name: /^\d\d:\d\d$/ })
    .first()
    .click();
  await sendTwice(page, 'Envoyer la demande', 'request_appointment');
  expect(arrived('request_appointment')).toHaveLength(1);

  const doctor = await phoneOf('doctor');
  await open(doctor, '/transport');
  await press(doctor, 'Demande de transport');
  await fill(doctor, {
    'Lieu de prise en charge': 'Marché central',
    'Destination (établissement)': 'Hôpital Elikya',
    Motif: 'Malaise',
  });
  await sendTwice(doctor, 'Envoyer la demande', 'request_transport');
  await expect(doctor.getByRole('button', { name: /Malaise/ })).toHaveCount(1);

  const hospital = await phoneOf('hospital');
  await open(hospital, '/coverage');
  await hospital.getByRole('tab', { name: 'Vérifier' }).click();
  await field(hospital, /^Carte \(QR\)/).fill('48210377');
  await choice(hospital, 'Soin envisagé').selectOption('Consultation');
  await press(hospital, 'Vérifier la couverture');
  await press(hospital, 'Préparer la facture');
  await fill(hospital, { Prestation: 'Consultation', 'Prix unitaire': '15,37' });
  await sendTwice(hospital, 'Transmettre', 'save_provider_invoice');
  await hospital.getByRole('tab', { name: 'Factures' }).click();
  await expect(hospital.getByRole('button', { name: /facturé 15\.37/ })).toHaveCount(1);
});
