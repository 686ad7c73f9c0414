import type { Page } from '@playwright/test';
import { seedPassword } from '../../sandbox/account/seeds';
import { enter, expect, test, unlock } from '../tuvela';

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

test('whoever signs in while a new version is being uploaded is told so, and loses nothing that she typed', async ({
  page,
}) => {
  const press = () => page.getByRole('button', { name: 'Se connecter' }).click();
  const isToldWhy = () =>
    expect(page.getByRole('alert')).toHaveText(
      'Une mise à jour de Tuvela est en cours. Réessayez dans quelques minutes.',
    );
  const [first, client] = [/\/assets\/react-.*\.js/, /\/assets\/backend-.*\.js/];
  for (const file of [first, client]) await page.route(file, (route) => route.fulfill({ status: 404 }));
  await page.goto('/#/sign-in');
  await page.getByLabel('Adresse e-mail').fill('patient@tuvela.test');
  await page.getByLabel('Mot de passe', { exact: true }).fill(seedPassword);
  await press();
  await isToldWhy();
  await page.unroute(first);
  await press();
  await expect(page.locator('#first-page')).toHaveCount(0);
  await isToldWhy();
  await page.unroute(client);
  await press();
  await unlock(page);
  await expect(page.getByRole('navigation').getByText('Accueil')).toBeVisible();
});

test('whoever is signed in never sees the pages for those who are not', async ({ page }) => {
  await enter(page, 'patient');
  const release = await holdApplication(page);
  // Opened here, the running application would lead back just while the page loads again.
  await page.goto('/favicon.svg');
  await page.goto('/#/sign-in', { waitUntil: 'commit' });
  await expect(page.locator('template').first()).toBeAttached();
  await expect(page.getByLabel('Adresse e-mail')).toHaveCount(0);
  release();
  await unlock(page);
  await expect(page.getByRole('navigation').getByText('Accueil')).toBeVisible();
});
