import { cpSync, mkdtempSync, readdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { test as base, expect, open } from './tuvela';

const test = base.extend({
  appFolder: async ({ appFolder }, use) => {
    const copy = mkdtempSync(join(tmpdir(), 'tuvela-'));
    cpSync(appFolder, copy, { recursive: true });
    await use(copy);
    rmSync(copy, { recursive: true });
  },
});

/** What a new build does: the files of pages and the entry get other names, and the earlier ones are gone. */
function publishNewVersion(folder: string): void {
  const assets = join(folder, 'assets');
  const renamed = readdirSync(assets).filter((file) => /^(index|legal_documents_page)-.*\.js$/.test(file));
  const files = [join(folder, 'index.html'), ...readdirSync(assets).map((file) => join(assets, file))];
  for (const file of files.filter((name) => /\.(js|html)$/.test(name))) {
    const before = readFileSync(file, 'utf8');
    const after = renamed.reduce((text, name) => text.replaceAll(name, `new-${name}`), before);
    if (after !== before) writeFileSync(file, after);
  }
  for (const file of renamed) renameSync(join(assets, file), join(assets, `new-${file}`));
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
  expect(starts).toBe(2);
});

test('a page whose file is on its way opens when the network is back', async ({ page, context }) => {
  await open(page, '/sign-in');
  await page.evaluate(() => navigator.serviceWorker.ready);
  await expect.poll(() => page.evaluate(() => navigator.serviceWorker.controller !== null)).toBe(true);
  await page.getByLabel('Adresse e-mail').fill('grace@exemple.cd');
  await context.setOffline(true);
  await page.evaluate(() => {
    location.hash = '/legal';
  });
  await expect(page.getByText('La connexion est lente ou coupée.')).toBeVisible();
  await context.setOffline(false);
  await expect(page.getByRole('heading', { name: 'Conditions et confidentialité' })).toBeVisible();
});
