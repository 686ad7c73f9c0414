import type { Page } from '@playwright/test';
import { field, press } from '../filling_in';
import { enter, expect, open, test } from '../tuvela';

/** Chooses the hospital where she works, ready to be sent. */
async function fillIn(page: Page): Promise<void> {
  await enter(page, 'midwife');
  await open(page, '/application');
  await press(page, 'Déclarer un établissement');
  await field(page, 'Rechercher la structure (nom)').fill('elikya');
  await press(page, 'Rechercher');
  await page.getByRole('radio', { name: /Hôpital Elikya/ }).tap();
  await field(page, 'Service').fill('Maternité');
}

/** Holds the request back until it is told how it ends. */
async function holdBack(page: Page) {
  let end: (how: 'continue' | 'abort') => void = () => {};
  const ending = new Promise<'continue' | 'abort'>((resolve) => {
    end = resolve;
  });
  await page.route('**/rpc/declare_affiliation', async (route) => route[await ending]());
  return end;
}

test('what was entered stays until it is saved, and is never thrown away unasked', async ({ page }) => {
  await fillIn(page);
  await page.route('**/rpc/declare_affiliation', (route) => route.abort(), { times: 1 });
  await press(page, 'Envoyer la demande');
  await expect(page.getByRole('alert')).toContainText('Connexion impossible');
  await page.goBack();
  await press(page, 'Rester');
  await expect(field(page, 'Service')).toHaveValue('Maternité');

  const end = await holdBack(page);
  await press(page, 'Envoyer la demande');
  await page.goBack();
  await expect(field(page, 'Service')).toBeVisible();
  end('continue');
  await expect(field(page, 'Service')).toBeHidden();
  await expect(page.getByText(/Maternité/).first()).toBeVisible();
});

test('who is taken elsewhere while something is sent still learns that it was not saved', async ({
  page,
}) => {
  await fillIn(page);
  const end = await holdBack(page);
  await press(page, 'Envoyer la demande');
  await open(page, '/notifications');
  await expect(field(page, 'Service')).toBeHidden();
  end('abort');
  await expect(page.getByText('Connexion impossible', { exact: false })).toBeVisible();
});
