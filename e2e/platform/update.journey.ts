import { once } from 'node:events';
import { cpSync, mkdtempSync, readdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { hashesOfScripts } from '../../tools/page_policy';
import { press } from '../filling_in';
import { test as base, enter, expect, open, unlock, untilOpensOffline } from '../tuvela';

const test = base.extend({
  appFolder: async ({ appFolder }, use) => {
    const copy = mkdtempSync(join(tmpdir(), 'tuvela-'));
    cpSync(appFolder, copy, { recursive: true });
    await use(copy);
    rmSync(copy, { recursive: true });
  },
});

/** What a new build does to a program that has changed: every file gets another name, and the earlier ones are gone. */
function publishNewVersion(folder: string): void {
  const assets = join(folder, 'assets');
  const scripts = readdirSync(assets).filter((file) => file.endsWith('.js'));
  const markOf = (file: string) => /.{8}(?=\.js$)/.exec(file)?.[0] ?? '';
  const reversed = (text: string) => [...text].reverse().join('');
  const rename = (text: string) =>
    scripts.reduce((all, file) => all.replaceAll(markOf(file), reversed(markOf(file))), text);
  const before = hashesOfScripts(readFileSync(join(folder, 'index.html'), 'utf8'));
  for (const file of [...scripts.map((name) => `assets/${name}`), 'index.html', 'files.json', 'ahead.json']) {
    writeFileSync(join(folder, file), rename(readFileSync(join(folder, file), 'utf8')));
  }
  for (const file of scripts) renameSync(join(assets, file), join(assets, rename(file)));
  const page = readFileSync(join(folder, 'index.html'), 'utf8');
  const allowed = hashesOfScripts(page).reduce(
    (text, hash, index) => text.replace(before[index] ?? '', hash),
    page,
  );
  writeFileSync(join(folder, 'index.html'), allowed);
}

test('a page whose file a new version has replaced opens after one new start', async ({
  page,
  appFolder,
}) => {
  let starts = 0;
  page.on('load', () => {
    starts += 1;
  });
  await open(page, '/sign-in');
  await expect(page.getByLabel('Adresse e-mail')).toBeVisible();
  await page.evaluate(() => navigator.serviceWorker.ready);
  publishNewVersion(appFolder);
  await page.evaluate(() => {
    location.hash = '/legal';
  });
  await expect(page.getByRole('heading', { name: 'Conditions et confidentialité' })).toBeVisible();
  await expect.poll(() => starts).toBe(2);
});

test('what somebody is typing outlives a new version', async ({ page, appFolder }) => {
  await enter(page, 'doctor');
  await open(page, '/application');
  const hours = page.getByLabel('Jours et horaires de consultation');
  await hours.fill('09:00 – 17:00');
  await untilOpensOffline(page);
  publishNewVersion(appFolder);
  // The fields of this version are here already.
  await press(page, 'Déclarer un établissement');
  await expect(page.getByRole('heading', { name: 'Déclarer un établissement' })).toBeFocused();
  await page.keyboard.press('Escape');
  await press(page, 'Sécurité du compte');
  await expect(page.getByRole('alert')).toContainText('Tuvela a été mis à jour');
  await page.goBack();
  await expect(hours).toHaveValue('09:00 – 17:00');

  await press(page, 'Sécurité du compte');
  await page.getByRole('button', { name: 'Redémarrer' }).click();
  await unlock(page);
  await expect(page.getByRole('heading', { name: 'Second facteur' })).toBeVisible();
});

const storedPage = async () => {
  const shell = await caches.open('tuvela-shell');
  return (await shell.match('/'))?.text();
};

test('a new version opens without a network from the first time on', async ({ page, context, appFolder }) => {
  await enter(page, 'patient');
  await expect.poll(() => page.evaluate(storedPage)).toBeTruthy();
  publishNewVersion(appFolder);
  await page.reload();
  await unlock(page);
  const newest = readFileSync(join(appFolder, 'index.html'), 'utf8');
  await expect.poll(() => page.evaluate(storedPage)).toBe(newest);

  await context.setOffline(true);
  await page.reload();
  await unlock(page);
  await expect(page.getByText(/Vous voyez ce que ce téléphone a gardé/)).toBeVisible();
});

test('a tab that stays open for days takes a new version once it is locked, but not from under a text', async ({
  page,
  appFolder,
}) => {
  await page.clock.install();
  await enter(page, 'doctor');
  await expect.poll(() => page.evaluate(storedPage)).toBeTruthy();
  await open(page, '/application');
  const hours = page.getByLabel('Jours et horaires de consultation');
  await hours.fill('09:00 – 17:00');
  publishNewVersion(appFolder);
  // Somebody has left the computer a while ago.
  await page.evaluate(() => {
    Object.defineProperty(navigator, 'userActivation', { value: { isActive: false } });
    Object.defineProperty(document, 'visibilityState', { value: 'hidden' });
    document.dispatchEvent(new Event('visibilitychange'));
  });
  await page.clock.fastForward('01:00:00');
  const newest = readFileSync(join(appFolder, 'index.html'), 'utf8');
  await expect.poll(() => page.evaluate(storedPage)).toBe(newest);
  await expect(hours).toHaveValue('09:00 – 17:00');

  await open(page, '/pro');
  const started = page.waitForEvent('load');
  await page.clock.fastForward('01:00:00');
  await started;
  await unlock(page);
  await expect(page.getByRole('heading', { name: 'Espace professionnel' })).toBeVisible();
});

test('a host that answers with the page for what it lacks spoils nothing during an upload', async ({
  page,
  appFolder,
  sandbox,
}) => {
  let isUploading = false;
  let missed = 0;
  const host = createServer(async ({ url = '' }, answer) => {
    const isMissing = isUploading && url.startsWith('/assets/');
    if (isMissing) missed += 1;
    const file = await fetch(sandbox.url + (isMissing ? '/' : url));
    const type = file.headers.get('content-type') ?? '';
    answer.writeHead(file.status, { 'content-type': type }).end(Buffer.from(await file.arrayBuffer()));
  }).listen(0, '127.0.0.1');
  await once(host, 'listening');
  const start = page.getByRole('button', { name: 'Commencer' });
  await page.goto(`http://127.0.0.1:${(host.address() as AddressInfo).port}`);
  await expect.poll(() => page.evaluate(storedPage)).toBeTruthy();

  publishNewVersion(appFolder);
  isUploading = true;
  await page.reload();
  await expect(start).toBeVisible();
  await expect.poll(() => missed).toBeGreaterThan(0);
  isUploading = false;
  await page.reload();
  const newest = readFileSync(join(appFolder, 'index.html'), 'utf8');
  await expect.poll(() => page.evaluate(storedPage)).toBe(newest);
  await page.reload();
  await start.click();
  await expect(page.getByLabel('Adresse e-mail')).toBeVisible();
  host.closeAllConnections();
  host.close();
});
