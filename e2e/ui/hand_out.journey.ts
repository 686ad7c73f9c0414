import { readFile } from 'node:fs/promises';
import type { Page } from '@playwright/test';
import { press } from '../filling_in';
import { trialPage } from '../trial_page';
import { test as base, expect } from '../tuvela';

const test = base.extend<object, { desk: string }>({
  desk: trialPage('e2e/ui/hand_out_trial'),
  appFolder: async ({ desk }, use) => use(desk),
});

/** A phone whose share sheet ends in these ways, one after the other. */
const shareSheet = (page: Page, endings: string[]) =>
  page.addInitScript((names) => {
    const shared: string[] = [];
    Object.assign(navigator, {
      canShare: () => true,
      async share({ files }: { files: File[] }) {
        const name = names.shift();
        if (name) throw new DOMException('', name);
        shared.push(...files.map((file) => file.name));
      },
    });
    Object.assign(window, { shared });
  }, endings);

test('a document that took long is shared after another tap, and closing the sheet is no failure', async ({
  page,
}) => {
  await shareSheet(page, ['NotAllowedError', '', 'AbortError']);
  await page.goto('/');
  await press(page, 'PDF');
  await press(page, 'Partager');
  await expect(page.getByText('Votre document est prêt')).toBeHidden();
  expect(await page.evaluate('shared')).toEqual(['fiche.pdf']);
  await press(page, 'PDF');
  await expect(page.getByRole('dialog')).toBeHidden();
  expect(await page.evaluate('shared')).toHaveLength(1);
});

test('where nothing can be shared, the document is saved', async ({ page }) => {
  await page.addInitScript(() => Object.assign(navigator, { canShare: () => false }));
  await page.goto('/');
  const download = page.waitForEvent('download');
  await press(page, 'PDF');
  const file = await download;
  expect(file.suggestedFilename()).toBe('fiche.pdf');
  expect(await readFile(await file.path(), 'latin1')).toBe('%PDF-1.4');
  await expect(page.getByText('Enregistré sur ce téléphone : fiche.pdf')).toBeVisible();
});
