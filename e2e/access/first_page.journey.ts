import type { Page } from '@playwright/test';
import { seedPassword } from '../../sandbox/account/seeds';
import { enter, expect, open, test, unlock } from '../tuvela';

// What it has stored would come at once.
test.use({ serviceWorkers: 'block' });

/** Holds the application's first file back, as a slow line does, until the answer is called. */
async function holdApplication(page: Page): Promise<() => void> {
  let release = () => {};
  const released = new Promise<void>((resolve) => {
    release = resolve;
  });
  await page.route(/\/assets\/index-.*\.js/, async (route) => {
    await released;
    await route.continue();
  });
  return release;
}

test('what is typed and pressed before the application has come counts', async ({ page }) => {
  const release = await holdApplication(page);
  await page.goto('/', { waitUntil: 'commit' });
  await page.getByRole('button', { name: 'Commencer' }).click();
  release();
  await page.getByLabel('Adresse e-mail').fill('patient@tuvela.test');

  const releaseAgain = await holdApplication(page);
  await page.reload({ waitUntil: 'commit' });
  await expect(page.getByLabel('Adresse e-mail')).toHaveValue('patient@tuvela.test');
  await page.getByLabel('Mot de passe', { exact: true }).click();
  await page.keyboard.type(seedPassword.slice(0, 3));
  releaseAgain();
  await expect(page.locator('#first-page')).toHaveCount(0);
  await page.keyboard.type(seedPassword.slice(3));
  await page.keyboard.press('Enter');
  await unlock(page);
  await expect(page.getByRole('navigation').getByText('Accueil')).toBeVisible();
});

test('whoever is signed in never sees the pages for those who are not', async ({ page }) => {
  await enter(page, 'patient');
  const release = await holdApplication(page);
  await open(page, '/sign-in');
  await page.reload({ waitUntil: 'commit' });
  await expect(page.locator('template').first()).toBeAttached();
  await expect(page.getByLabel('Adresse e-mail')).toHaveCount(0);
  release();
  await unlock(page);
  await expect(page.getByRole('navigation').getByText('Accueil')).toBeVisible();
});
