import type { Page } from '@playwright/test';
import { field, press } from '../filling_in';
import { enter, expect, open, test } from '../tuvela';

/** Holds back what is found for one text until it is let go. */
async function delay(page: Page, text: string) {
  let letGo = () => {};
  const wait = new Promise<void>((resolve) => {
    letGo = resolve;
  });
  await page.route('**/rpc/search_organizations', async (route) => {
    if (route.request().postDataJSON().p_query !== text) return route.fallback();
    await wait;
    await route.continue();
  });
  return letGo;
}

test('a search shows what belongs to the last words, and tells a failure from nothing', async ({ page }) => {
  await enter(page, 'midwife');
  await open(page, '/application');
  await press(page, 'Déclarer un établissement');
  const search = async (text: string) => {
    await field(page, 'Rechercher la structure (nom)').fill(text);
    await press(page, 'Rechercher');
  };
  const nothing = page.getByText('Aucun résultat.');
  const hospital = page.getByRole('radio', { name: /Hôpital Elikya/ });

  // Whoever doesn't know the name sees them all.
  await press(page, 'Rechercher');
  await expect(hospital).toBeVisible();
  const letGo = await delay(page, 'zzz');
  await search('xyz');
  await expect(nothing).toBeVisible();
  const asked = page.waitForRequest('**/rpc/search_organizations');
  await search('zzz');
  await asked;
  await expect(nothing).toBeHidden();
  await search('elikya');
  await expect(hospital).toBeVisible();
  const late = page.waitForResponse('**/rpc/search_organizations');
  letGo();
  await late;
  await expect(hospital).toBeVisible();

  await page.route('**/rpc/search_organizations', (route) => route.abort());
  await search('kimbondo');
  await expect(page.getByRole('alert')).toContainText('Connexion impossible');
  await expect(nothing).toBeHidden();
});
