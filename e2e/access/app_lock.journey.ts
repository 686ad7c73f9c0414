import type { Page } from '@playwright/test';
import { coverPage, enter, expect, open, signIn, test, unlock } from '../tuvela';

const setup = (page: Page) => page.getByRole('heading', { name: 'Protégez votre application' });
const lock = (page: Page) => page.getByRole('heading', { name: 'Tuvela est verrouillé' });
const home = (page: Page) => page.getByRole('navigation').getByText('Accueil');

async function tap(page: Page, pin: string): Promise<void> {
  for (const digit of pin) await page.getByRole('button', { name: digit, exact: true }).tap();
}

/** Another application lies over this one for that long, while the clock goes on. */
async function leaveFor(page: Page, milliseconds: number): Promise<void> {
  await coverPage(page, true);
  await page.clock.fastForward(milliseconds);
  await coverPage(page, false);
}

test('a newcomer chooses a PIN, which opens the application from then on', async ({ page }) => {
  await signIn(page, 'patient');
  await expect(setup(page)).toBeVisible();
  await tap(page, '246810');
  await tap(page, '246811');
  await expect(page.getByRole('alert')).toHaveText('Les deux codes sont différents : recommencez.');
  await tap(page, '246810');
  await expect(page.getByRole('heading', { name: 'Confirmez votre code' })).toBeVisible();
  await tap(page, '246810');
  await expect(home(page)).toBeVisible();

  await page.reload();
  await expect(lock(page)).toBeVisible();
  const help = page.getByRole('link', { name: /^Urgence : appeler/ });
  await expect(help).toHaveAttribute('href', 'tel:+243600000112');
  await tap(page, '111111');
  await expect(page.getByRole('alert')).toHaveText('Code incorrect. Encore 4 essai(s) avant déconnexion.');
  await page.reload();
  await expect(lock(page)).toBeVisible();
  await tap(page, '222222');
  await expect(page.getByRole('alert')).toHaveText('Code incorrect. Encore 3 essai(s) avant déconnexion.');
  // Whoever can't tap goes from key to key, and presses each with the space bar.
  for (const digit of '246810') await page.getByRole('button', { name: digit, exact: true }).press('Space');
  await expect(home(page)).toBeVisible();
});

test('after five wrong PINs without a network nobody gets in, in no tab', async ({ page, context }) => {
  await enter(page, 'patient');
  const other = await context.newPage();
  await open(other, '/');
  for (const tab of [page, other]) {
    await tab.reload();
    await expect(lock(tab)).toBeVisible();
  }
  // The page of a call lies over the lock, but only while there is a call.
  await open(page, '/call/1');
  await expect(page).toHaveURL(/call/);
  await expect(lock(page)).toBeVisible();

  await context.setOffline(true);
  for (const [tab, pin] of [
    [page, '1'],
    [other, '2'],
    [other, '3'],
    [page, '4'],
  ] as const) {
    await tab.keyboard.type(pin.repeat(6));
    await expect(tab.getByRole('alert')).toContainText(`Encore ${5 - Number(pin)} essai`);
  }
  await expect(other.getByText('Code oublié ? Après cinq codes faux')).toBeVisible();
  await other.keyboard.type('555555');
  for (const tab of [other, page]) {
    await expect(tab.getByRole('button', { name: 'Commencer' })).toBeVisible();
  }

  await context.setOffline(false);
  // A reload would be given up for whatever the page is still going back to.
  await page.goto('about:blank');
  await open(page, '/records');
  await expect(page.getByRole('button', { name: 'Commencer' })).toBeVisible();
  await signIn(page, 'patient');
  await expect(setup(page)).toBeVisible();
});

test('a minute away locks everything that is open, and nothing typed is lost', async ({ page }) => {
  await page.clock.install();
  await enter(page, 'patient');
  await open(page, '/identity/account');
  await page.getByRole('button', { name: "J'ai perdu l'accès" }).tap();
  const message = page.getByRole('textbox', { name: 'Votre message' });
  await message.fill('Mon ancien numéro finissait par 12.');

  await leaveFor(page, 59_000);
  await expect(message).toBeVisible();
  await leaveFor(page, 60_000);
  await expect(lock(page)).toBeVisible();
  await expect(message).toBeHidden();
  await page.keyboard.press('Escape');
  await page.keyboard.press('Escape');
  await page.goBack();
  await expect(lock(page)).toBeVisible();
  await expect(message).toBeHidden();

  await unlock(page);
  await expect(message).toHaveValue('Mon ancien numéro finissait par 12.');
  await expect(message).toBeFocused();
});

test('a lock that the browser has dropped for want of space lets nobody choose a new one', async ({
  page,
  context,
  baseURL,
}) => {
  await enter(page, 'patient');
  const devtools = await context.newCDPSession(page);
  await devtools.send('Storage.clearDataForOrigin', { origin: baseURL ?? '', storageTypes: 'indexeddb' });
  await page.reload();
  await expect(page.getByRole('alert')).toContainText('votre code PIN a été effacé');
  await signIn(page, 'patient');
  await expect(setup(page)).toBeVisible();
});

test('the fingerprint opens the application, and another finger does not', async ({
  page,
  context,
  sandbox,
}) => {
  const devtools = await context.newCDPSession(page);
  await devtools.send('WebAuthn.enable');
  const { authenticatorId } = await devtools.send('WebAuthn.addVirtualAuthenticator', {
    options: {
      protocol: 'ctap2',
      transport: 'internal',
      hasUserVerification: true,
      isUserVerified: true,
      automaticPresenceSimulation: true,
    },
  });
  const address = sandbox.url.replace('127.0.0.1', 'localhost');
  await page.goto(`${address}/#/sign-in`);
  await page.getByLabel('Adresse e-mail').fill('patient@tuvela.test');
  await page.getByLabel('Mot de passe', { exact: true }).fill('mbote-2030');
  await page.getByRole('button', { name: 'Se connecter' }).click();
  await expect(page.getByRole('switch', { name: 'Déverrouiller aussi avec mon empreinte' })).toBeChecked();
  await unlock(page);
  await expect(home(page)).toBeVisible();

  await devtools.send('WebAuthn.setUserVerified', { authenticatorId, isUserVerified: false });
  await page.reload();
  const sensor = page.getByRole('button', { name: 'Déverrouiller Tuvela' });
  await sensor.tap();
  await expect(lock(page)).toBeVisible();
  await devtools.send('WebAuthn.setUserVerified', { authenticatorId, isUserVerified: true });
  // The phone may still be asking; then it opens without a second tap.
  await sensor.tap({ timeout: 5_000 }).catch(() => {});
  await expect(home(page)).toBeVisible();
  await page.reload();
  await expect(home(page)).toBeVisible();
});
