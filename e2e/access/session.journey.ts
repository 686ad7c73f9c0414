import type { Page } from '@playwright/test';
import { decide, newDevice } from '../../sandbox/test_client';
import { trigger } from '../emergency/call_for_help';
import { field, press } from '../filling_in';
import { enter, expect, open, signIn, test, unlock, untilWritten } from '../tuvela';

const home = (page: Page) => page.getByRole('navigation').getByText('Accueil');
const welcome = (page: Page) => page.getByRole('button', { name: 'Commencer' });
const takeover = (page: Page) => page.getByRole('heading', { name: 'Compte déjà connecté' });
const lost = () => {};

const comeBack = (page: Page) =>
  page.evaluate(() => document.dispatchEvent(new Event('visibilitychange', { bubbles: true })));

/** The token is about to end, so that the next request has to renew it. */
const endToken = (page: Page) =>
  page.evaluate(() => {
    const session = JSON.parse(localStorage.getItem('tuvela.session') ?? '{}');
    localStorage.setItem('tuvela.session', JSON.stringify({ ...session, expires_at: 1 }));
  });

test('a sign-in and a renewal whose answers are lost stop nobody for long', async ({ page }) => {
  await page.route('**/token?grant_type=*', lost, { times: 1 });
  await signIn(page, 'patient');
  await expect(page.getByRole('alert')).toContainText('Connexion impossible', { timeout: 25_000 });
  await page.getByRole('button', { name: 'Se connecter' }).click();
  await unlock(page);
  await expect(home(page)).toBeVisible();

  await page.route('**/token?grant_type=*', lost, { times: 1 });
  await endToken(page);
  await open(page, '/identity/account');
  await expect(page.getByText('Mon identité Tuvela')).toBeVisible({ timeout: 45_000 });
});

test('a reload while the phone is being registered signs nobody out', async ({ page }) => {
  const asked = page.waitForRequest('**/rpc/register_session');
  await page.route('**/rpc/register_session', lost, { times: 1 });
  await signIn(page, 'patient');
  await asked;
  await page.reload();
  await unlock(page);
  await expect(home(page)).toBeVisible();
});

test('a sign-out holds at once, however long the backend takes to hear of it', async ({ page }) => {
  await enter(page, 'patient');
  // Somebody who can't get any further is offered to sign out.
  await page.route('**/rpc/my_onboarding_state', (route) =>
    route.fulfill({ status: 400, json: { code: '22P02', message: 'invalid input syntax' } }),
  );
  await page.reload();
  await unlock(page);
  await page.route('**/rpc/logout_session', lost);
  await page.getByRole('button', { name: 'Se déconnecter' }).click();
  await expect(welcome(page)).toBeVisible();
  await page.reload();
  await expect(welcome(page)).toBeVisible();
});

test('a sign-out without a network frees the account for the next phone once there is one', async ({
  page,
  context,
  sandbox,
}) => {
  await enter(page, 'patient');
  await page.getByRole('navigation').getByText('Profil').click();
  // On a busy machine the page's own file still has to come.
  const signsOut = page.getByRole('button', { name: 'Se déconnecter' });
  await signsOut.waitFor();
  await context.setOffline(true);
  await signsOut.click();
  const question = page.getByRole('dialog');
  await expect(question).toContainText("Vous ne pourrez vous reconnecter qu'une fois le réseau revenu.");
  await question.getByRole('button', { name: 'Se déconnecter' }).click();
  await expect(welcome(page)).toBeVisible();
  const freed = page.waitForResponse('**/rpc/logout_session');
  await context.setOffline(false);
  await freed;
  const next = newDevice(sandbox);
  await next.signIn('patient@tuvela.test');
  expect((await next.register('next-phone')).data).toMatchObject({ status: 'ACTIVE' });
});

test('wrong PINs free the account for the next phone', async ({ page, sandbox }) => {
  await enter(page, 'nurse');
  await page.reload();
  await expect(page.getByRole('heading', { name: 'Tuvela est verrouillé' })).toBeVisible();
  const freed = page.waitForResponse('**/rpc/logout_session');
  for (const left of [4, 3, 2, 1]) {
    await page.keyboard.type('111111');
    await expect(page.getByRole('alert')).toContainText(`Encore ${left} essai`);
  }
  await page.keyboard.type('111111');
  await freed;
  const next = newDevice(sandbox);
  await next.signIn('nurse@tuvela.test');
  expect((await next.register('next-phone')).data).toMatchObject({ status: 'ACTIVE' });
});

for (const [decision, subject, reason] of [
  ['revoke_device', 'android', 'Cet appareil a été retiré de votre compte.'],
  ['suspend_account', 'nurse@tuvela.test', "Votre compte n'est pas actif."],
] as const) {
  test(`${decision}: whoever has the application open reads why it closes`, async ({ page, sandbox }) => {
    await enter(page, 'nurse');
    await decide(sandbox, decision, subject);
    await comeBack(page);
    await expect(page.getByRole('alert')).toContainText(reason);
    await expect(page.getByRole('link', { name: /^Appeler Tuvela/ })).toBeVisible();
  });
}

test('whoever reads on after another phone has taken the account over is told so, not that there is nothing', async ({
  page,
  sandbox,
}) => {
  await enter(page, 'patient');
  await open(page, '/measurements/add?type=SPO2');
  await page.route(/record_measurements/, (route) => route.abort());
  await field(page, 'Valeur').fill('97');
  await press(page, 'Enregistrer');
  await expect(page.getByRole('status').filter({ hasText: 'Pas de connexion' })).toBeVisible();
  const other = newDevice(sandbox);
  await other.signIn('patient@tuvela.test');
  await other.register('other-phone', true);
  await open(page, '/notifications');
  await expect(page.getByRole('alert')).toContainText('votre compte a été ouvert sur un autre appareil');
  await expect(page.getByText('Pas encore envoyé depuis ce téléphone : mesures.')).toBeVisible();
});

test('the takeover in one tab ends the question in the other', async ({ page, context, sandbox }) => {
  const otherPhone = newDevice(sandbox);
  await otherPhone.signIn('patient@tuvela.test');
  await otherPhone.register('other-phone');
  await signIn(page, 'patient');
  await expect(takeover(page)).toBeVisible();
  const otherTab = await context.newPage();
  await open(otherTab, '/');
  await expect(takeover(otherTab)).toBeVisible();
  await page.getByRole('button', { name: 'Continuer ici' }).click();
  await unlock(otherTab);
  await expect(home(otherTab)).toBeVisible();
});

test('the page that somebody opens during the start stays once nobody is signed in', async ({
  page,
  context,
}) => {
  await enter(page, 'patient');
  const other = await context.newPage();
  await other.goto('/favicon.svg');
  await page.route('**/rpc/register_session', () => {});
  await page.reload();
  await open(page, '/sign-in');
  await page.getByRole('heading', { name: 'Tuvela est verrouillé' }).waitFor();
  await other.evaluate(() => localStorage.removeItem('tuvela.session'));
  await expect(page.getByRole('textbox', { name: 'Mot de passe' })).toBeVisible();
  await expect(page).toHaveURL(/#\/sign-in$/);
});

/** She calls for help, and nothing comes back. */
async function callInVain(page: Page): Promise<void> {
  await page.context().setGeolocation({ latitude: -4.3, longitude: 15.3 });
  await enter(page, 'patient');
  await page.route('**/rpc/trigger_emergency', (route) => route.abort());
  await open(page, '/emergency');
  await trigger(page);
  await expect(page.getByText("L'alerte n'a pas pu être envoyée")).toBeVisible();
  await untilWritten(page, 'mayHaveArrived');
}

test('a sign-out asks first where nobody has answered an alert', async ({ page }) => {
  await callInVain(page);
  await open(page, '/profile');
  await press(page, 'Se déconnecter');
  await expect(page.getByRole('dialog')).toContainText("Votre alerte d'urgence est peut-être partie");
});

test('an alert that nobody has answered is named where the session has ended meanwhile, with whom to call', async ({
  page,
  sandbox,
}) => {
  await callInVain(page);
  await page.goto('/favicon.svg');
  const other = newDevice(sandbox);
  await other.signIn('patient@tuvela.test');
  await other.register('other-phone', true);
  await page.evaluate(() => {
    const session = JSON.parse(localStorage.getItem('tuvela.session') ?? '{}');
    localStorage.setItem('tuvela.session', JSON.stringify({ ...session, expires_at: 1 }));
  });
  await open(page, '/');
  await expect(page.getByText("Votre alerte d'urgence est peut-être partie")).toBeVisible();
  await expect(page.getByRole('link', { name: /^Appeler le/ })).toHaveAttribute('href', 'tel:+243600000112');
});
