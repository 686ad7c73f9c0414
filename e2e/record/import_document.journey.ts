import type { Page } from '@playwright/test';
import { decide } from '../../sandbox/test_client';
import { press } from '../filling_in';
import { SlowLine } from '../slow_line';
import { enter, expect, loseAnswer, open, test, unlock } from '../tuvela';

test('a paper is photographed within the application where the phone’s camera has taken the page', async ({
  page,
}) => {
  await enter(page, 'patient');
  await open(page, '/records');
  await page.getByRole('radio', { name: 'Fichiers' }).check();
  await press(page, 'Importer un PDF ou une image');
  const chooser = page.waitForEvent('filechooser');
  await press(page, 'Prendre en photo');
  await chooser;
  // The phone closes the application meanwhile.
  await page.reload();
  await unlock(page);
  await page.getByRole('radio', { name: 'Fichiers' }).check();
  await press(page, 'Importer un PDF ou une image');
  await press(page, 'Prendre en photo');
  await press(page, 'Photographier');
  await press(page, 'Ajouter');
  await expect(page.getByText('Document ajouté au dossier.')).toBeVisible();
});

const megabyte = 1_048_576;

/** Chooses a scan of that size, whose name says less than what is in it. */
async function chooseScan(page: Page, bytes: number): Promise<void> {
  await open(page, '/records');
  await page.getByRole('radio', { name: 'Fichiers' }).check();
  await press(page, 'Importer un PDF ou une image');
  const chooser = page.waitForEvent('filechooser');
  await press(page, 'Fichier PDF ou image');
  const buffer = Buffer.concat([Buffer.from('%PDF-1.4\n'), Buffer.alloc(bytes)]);
  await (await chooser).setFiles({ name: 'Radio du thorax.jpg', mimeType: 'image/jpeg', buffer });
}

/** Grows with each try to send a file. */
function triesToSend(page: Page): string[] {
  const tries: string[] = [];
  page.on('request', (request) => {
    if (request.url().includes('/object/medical-documents/')) tries.push(request.url());
  });
  return tries;
}

const added = (page: Page) => expect(page.getByText('Document ajouté au dossier.')).toBeVisible();

test.describe('on 64 kbit/s', () => {
  const slowTest = test.extend<{ line: SlowLine }>({
    line: async ({ sandbox }, use) => {
      const line = new SlowLine(sandbox.url);
      await use(line);
      line.close();
    },
    baseURL: async ({ line }, use) => use(await line.open()),
  });

  slowTest(
    'a file of 1 MB that the phone takes in at once is waited for until it has arrived',
    async ({ page, line }) => {
      const tries = triesToSend(page);
      await page.clock.install();
      await enter(page, 'patient');
      await chooseScan(page, megabyte);
      await press(page, 'Ajouter');
      await expect(page.getByText('Envoi en cours…')).toBeVisible();
      await page.clock.fastForward((megabyte * 8) / 64);
      await expect(page.getByText('Envoi en cours…')).toBeVisible();
      line.deliver();
      await added(page);
      expect(tries).toHaveLength(1);
    },
  );
});

test('a file whose answer was lost isn’t sent again, and opens as what it is', async ({ page, sandbox }) => {
  const tries = triesToSend(page);
  await page.route('**/object/medical-documents/**', loseAnswer, { times: 1 });
  await page.clock.install();
  await enter(page, 'patient');
  await chooseScan(page, 1_000);
  await press(page, 'Ajouter');
  await expect(page.getByRole('dialog').getByRole('alert')).toBeVisible();
  await press(page, 'Ajouter');
  await added(page);
  expect(tries).toHaveLength(1);

  const document = page.getByRole('button', { name: /^Radio du thorax/ });
  await decide(sandbox, 'make_ill', 'busy');
  await document.click();
  await expect(page.getByText(/^Connexion impossible/)).toBeVisible();
  await decide(sandbox, 'make_ill', 'well');
  // Whatever the server calls it, it never opens as a page.
  await page.route('**/object/sign/**', async (route) => {
    if (route.request().method() === 'GET')
      await route.fulfill({ response: await route.fetch(), contentType: 'text/html' });
    else await route.fallback();
  });
  await document.click();
  const link = page.getByRole('link', { name: 'Ouvrir le PDF' });
  // The page holds it; from the service's own link the browser would open it after a sign-out.
  const address = (await link.getAttribute('href')) ?? '';
  expect(address).toMatch(/^blob:/);
  expect(await page.evaluate(async (file) => (await (await fetch(file)).blob()).type, address)).toBe(
    'application/pdf',
  );
});
