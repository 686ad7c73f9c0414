import { confirmSignOut, enter, expect, open, test, unlock, untilOpensOffline } from '../tuvela';

test('somebody signed in opens the application without a network, and goes on when it is back', async ({
  page,
  context,
}) => {
  await enter(page, 'patient');
  await untilOpensOffline(page);
  await page.reload();
  await unlock(page);
  await expect(page.getByRole('navigation')).toBeVisible();

  await context.setOffline(true);
  await page.reload();
  await unlock(page);
  const note = page.getByText(/Vous voyez ce que ce téléphone a gardé/);
  await expect(note).toBeVisible();
  await expect(page.getByText('Nsimba').first()).toBeVisible();
  await page.getByRole('button', { name: 'Profil' }).click();
  await context.setOffline(false);
  await expect(page).toHaveURL(/#\/profile$/);
  await page.getByRole('button', { name: 'Accueil' }).click();
  await expect(page.getByText('Nsimba').first()).toBeVisible();
  await expect(note).toBeHidden();
});

test('a sign-out without a network ends the session for good', async ({ page, context }) => {
  await enter(page, 'patient');
  await page.route('**/rpc/my_onboarding_state', (route) =>
    route.fulfill({ status: 400, json: { code: '22P02', message: 'invalid input syntax' } }),
  );
  await page.reload();
  await unlock(page);
  await expect(page.getByRole('button', { name: 'Se déconnecter' })).toBeVisible();
  await context.setOffline(true);
  await page.getByRole('button', { name: 'Se déconnecter' }).click();
  await confirmSignOut(page);
  await expect(page.getByRole('button', { name: 'Commencer' })).toBeVisible();
  await context.setOffline(false);
  await open(page, '/records');
  await expect(page.getByRole('button', { name: 'Commencer' })).toBeVisible();
  expect(await page.evaluate(() => localStorage.getItem('tuvela.session'))).toBeNull();
});

for (const serviceWorkers of ['allow', 'block'] as const) {
  test.describe(`where service workers are: ${serviceWorkers}`, () => {
    test.use({ serviceWorkers });
    test('a page that is not on the phone yet says so, and comes when the network is back', async ({
      page,
      context,
    }) => {
      await open(page, '/sign-in');
      await expect(page.getByLabel('Adresse e-mail')).toBeVisible();
      if (serviceWorkers === 'allow') await page.waitForFunction(() => navigator.serviceWorker.controller);
      await context.setOffline(true);
      await page.evaluate(() => {
        location.hash = '/legal';
      });
      await expect(page.getByText("Cette page n'est pas encore sur ce téléphone.")).toBeVisible();
      await context.setOffline(false);
      await expect(page.getByRole('heading', { name: 'Conditions et confidentialité' })).toBeVisible();
    });
  });
}
