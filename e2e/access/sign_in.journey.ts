import { newDevice, newestMessage } from '../../sandbox/test_client';
import { anotherPhone, enter, expect, open, signIn, test, unlock } from '../tuvela';

test('the language changes everywhere and stays', async ({ page }) => {
  await open(page, '/');
  await page.getByRole('button', { name: 'English' }).click();
  await page.getByRole('button', { name: 'Get started' }).click();
  await expect(page.getByLabel('Email address')).toBeVisible();
  await expect(page.locator('html')).toHaveAttribute('lang', 'en');
  await page.reload();
  await expect(page.getByLabel('Email address')).toBeVisible();
});

test('an address that somebody made up confirms nothing', async ({ page }) => {
  await page.goto('/?code=anything');
  await expect(page.getByRole('heading', { name: 'Se connecter' })).toBeFocused();
  await expect(page.getByText('Ce lien a expiré ou a déjà servi.')).toBeVisible();
});

test('a wrong password is told, and the address stays', async ({ page }) => {
  await signIn(page, 'patient', 'not-the-password');
  await expect(page.getByRole('alert')).toHaveText('Adresse e-mail ou mot de passe incorrect.');
  await expect(page.getByLabel('Adresse e-mail')).toHaveValue('patient@tuvela.test');
});

test('without a network the sign-in says so at once', async ({ page, context }) => {
  await open(page, '/sign-in');
  await context.setOffline(true);
  await page.getByLabel('Adresse e-mail').fill('patient@tuvela.test');
  await page.getByLabel('Mot de passe', { exact: true }).fill('whatever-1');
  await page.getByRole('button', { name: 'Se connecter' }).click();
  await expect(page.getByRole('alert')).toHaveText(
    'Connexion impossible. Vérifiez votre réseau puis réessayez.',
  );
});

test('a second phone takes the account over, and the first one reads why', async ({
  page,
  browser,
  sandbox,
}) => {
  await enter(page, 'nurse');
  const second = await anotherPhone(browser, sandbox);
  const secondPage = await second.newPage();
  await signIn(secondPage, 'nurse');
  await expect(secondPage.getByRole('heading', { name: 'Compte déjà connecté' })).toBeVisible();
  await secondPage.getByRole('button', { name: 'Continuer ici' }).click();
  await unlock(secondPage);
  await expect(secondPage.getByRole('navigation')).toBeVisible();

  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await expect(page.getByRole('alert')).toHaveText(
    'Votre session a été fermée car votre compte a été ouvert sur un autre appareil.',
  );
  await second.close();
});

test('a session that has ended meanwhile says so at the next start', async ({ page, browser, sandbox }) => {
  await enter(page, 'nurse');
  // Meanwhile the application isn't open.
  await page.goto('/favicon.svg');
  const second = await anotherPhone(browser, sandbox);
  const secondPage = await second.newPage();
  await signIn(secondPage, 'nurse');
  await secondPage.getByRole('button', { name: 'Continuer ici' }).click();
  await unlock(secondPage);
  await page.evaluate(() => {
    const session = JSON.parse(localStorage.getItem('tuvela.session') ?? '{}');
    localStorage.setItem('tuvela.session', JSON.stringify({ ...session, expires_at: 1 }));
  });
  await open(page, '/');
  await expect(page.getByRole('alert')).toHaveText('Votre session a expiré. Veuillez vous reconnecter.');
  await second.close();
});

test("a phone that can't be registered is told why, and the address is still there", async ({ page }) => {
  await page.route('**/rpc/register_session', (route) => route.abort());
  await signIn(page, 'nurse');
  await expect(page.getByRole('alert')).toHaveText(
    'Connexion impossible. Vérifiez votre réseau puis réessayez.',
  );
  await expect(page.getByLabel('Adresse e-mail')).toHaveValue('nurse@tuvela.test');
});

test('a phone whose clock is ahead renews its token no more often than others', async ({ page }) => {
  await page.clock.install({ time: Date.now() + 2 * 3_600_000 });
  let renewals = 0;
  page.on('request', (request) => {
    if (request.url().includes('grant_type=refresh_token')) renewals += 1;
  });
  await signIn(page, 'patient');
  await unlock(page);
  await open(page, '/notifications');
  await expect(page.getByRole('heading', { name: 'Notifications' })).toBeVisible();
  expect(renewals).toBe(0);
});

test('who cancels the takeover leaves the first phone alone', async ({ page, browser, sandbox }) => {
  await enter(page, 'nurse');
  const second = await anotherPhone(browser, sandbox);
  const secondPage = await second.newPage();
  await signIn(secondPage, 'nurse');
  await secondPage.getByRole('button', { name: 'Annuler' }).click();
  await expect(secondPage.getByRole('button', { name: 'Commencer' })).toBeVisible();
  await page.reload();
  await unlock(page);
  await expect(page.getByRole('navigation')).toBeVisible();
  await second.close();
});

test('who changes her address is told that both mailboxes have to confirm it', async ({ page, sandbox }) => {
  await enter(page, 'patient');
  const device = newDevice(sandbox);
  await device.signIn('patient@tuvela.test');
  await device.auth.updateUser({ email: 'grace@tuvela.test' });
  await page.goto((await newestMessage(sandbox)).link);
  await unlock(page);
  await expect(page.getByText('Ouvrez aussi le lien envoyé à votre autre adresse.')).toBeVisible();
});
