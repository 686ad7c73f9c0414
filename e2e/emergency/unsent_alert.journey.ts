import type { Page } from '@playwright/test';
import { signedInDevice } from '../../sandbox/test_client';
import { press } from '../filling_in';
import {
  bringSession,
  enter,
  expect,
  loseAnswer,
  test,
  unlock,
  untilOpensOffline,
  untilWritten,
} from '../tuvela';
import { callForHelp, openEmergency, trigger } from './call_for_help';

// Each is a long way on a machine that does other things too.
test.describe.configure({ timeout: 180_000 });
test.use({ actionTimeout: 20_000 });

const notSent = /^L'alerte n'a pas pu être envoyée/;

/** Its page also opens where the phone starts with it, without a network. */
async function untilOpensAnew(page: Page): Promise<void> {
  const isKept = () =>
    caches.open('tuvela-opened').then(async (opened) => {
      const files = (await opened.keys()).map(({ url }) => url);
      return ['late_page', 'emergency_request', 'running_alert_card'].every((name) =>
        files.some((url) => url.includes(name)),
      );
    });
  await expect.poll(() => page.evaluate(isKept)).toBe(true);
}

/** The page stands open when the network ends. */
async function openWithoutNetwork(page: Page): Promise<void> {
  await enter(page, 'patient');
  await untilOpensOffline(page);
  await openEmergency(page);
  await page.getByRole('radio', { name: 'Enfant' }).waitFor();
  await page.context().setOffline(true);
}

test('without a network the page opens, says at once that nothing was sent, and goes on after a reload', async ({
  page,
  context,
  sandbox,
}) => {
  const sent: string[] = [];
  page.on('request', (request) => {
    if (request.url().endsWith('/trigger_emergency')) sent.push(request.postDataJSON().p_client_event_id);
  });
  await enter(page, 'patient');
  await untilOpensAnew(page);

  await context.setOffline(true);
  await page.reload();
  await unlock(page);
  await callForHelp(page);
  await expect(page.getByText(notSent)).toBeVisible({ timeout: 2_000 });
  await untilWritten(page, 'clientEventId');
  await page.reload();
  await unlock(page);
  await expect(page.getByText(notSent)).toBeVisible();
  // A hand that shakes has closed the page.
  await page.goBack();
  await press(page, /^Votre alerte n'est pas partie/);
  await expect(page.getByText(notSent)).toBeVisible();
  await page.getByRole('radio', { name: 'Accident / blessure' }).check();
  await trigger(page);
  await expect(page.getByText(notSent)).toBeVisible({ timeout: 2_000 });

  // With the network it goes out by itself, and arrives, but nobody hears of it, nor of the next try.
  await page.route('**/rpc/trigger_emergency', loseAnswer, { times: 2 });
  const answerLost = page.waitForEvent('requestfailed', (request) =>
    request.url().endsWith('/trigger_emergency'),
  );
  await context.setOffline(false);
  await answerLost;
  await expect(page.getByText(notSent)).toBeVisible();
  // It has arrived by now, and she corrects it once more.
  await page.getByRole('radio', { name: 'Respiration' }).check();
  await untilWritten(page, 'BREATHING');
  await page.reload();
  await unlock(page);
  await expect(page.getByText(notSent)).toBeVisible();
  await expect(page.getByRole('radio', { name: 'Respiration' })).toBeChecked();
  const cancel = page.getByRole('button', { name: "Annuler l'urgence" });
  await expect(cancel).toBeVisible({ timeout: 45_000 });
  expect(sent.length).toBeGreaterThanOrEqual(2);
  expect(new Set(sent).size).toBe(1);
  const dispatcher = await signedInDevice(sandbox, 'doctor');
  const board = await dispatcher.call('emergency_regulation_board');
  expect(board?.map(({ category }) => category)).toEqual(['BREATHING']);

  await page.reload();
  await unlock(page);
  await expect(cancel).toBeEnabled();
  await context.setOffline(true);
  await cancel.click();
  const confirm = page.getByRole('dialog').getByRole('button', { name: "Annuler l'urgence" });
  await confirm.click();
  await expect(page.getByRole('alert')).toContainText('Connexion impossible');
  await context.setOffline(false);
  await press(page, "Garder l'alerte");

  // Whoever has closed the page finds the way back to what she has set going.
  await page.goBack();
  await openEmergency(page);
  await press(page, 'Suivre cette urgence');
  await cancel.click();
  await confirm.click();
  await expect(page.getByText('Urgence annulée.')).toBeVisible();

  // She needs help again, and later on once more.
  await press(page, 'Nouvelle alerte');
  await trigger(page);
  await expect(cancel).toBeEnabled();
  await cancel.click();
  await confirm.click();
  await expect(page.getByText('Urgence annulée.')).toBeVisible();
  await page.reload();
  await unlock(page);
  await expect(page.getByRole('button', { name: /^(Nouvelle alerte|Déclencher l'urgence)$/ })).toBeVisible();
});

test('without a network nobody’s alert takes the place of another’s, and each goes out once', async ({
  page,
  context,
  sandbox,
}) => {
  await openWithoutNetwork(page);
  await trigger(page);
  await expect(page.getByText(notSent)).toBeVisible();
  // There is a second victim.
  await page.goBack();
  await openEmergency(page);
  await expect(page.getByText("Cette alerte n'est pas encore partie.")).toBeVisible();
  await page.getByRole('radio', { name: 'Accident / blessure' }).check();
  await trigger(page);
  await expect(page.getByText(notSent)).toBeVisible();
  // It is the child, she says next.
  await page.getByRole('radio', { name: 'Enfant' }).check();
  await trigger(page);
  await expect(page.getByText(notSent)).toBeVisible();

  await context.setOffline(false);
  await expect(page.getByRole('button', { name: 'Suivre cette urgence' })).toBeVisible({ timeout: 30_000 });
  await expect(page.getByRole('button', { name: "Annuler l'urgence" })).toBeVisible({ timeout: 30_000 });
  const dispatcher = await signedInDevice(sandbox, 'doctor');
  const board = await dispatcher.call('emergency_regulation_board');
  expect(board?.map(({ category }) => category).sort()).toEqual(['MEDICAL', 'PEDIATRIC']);
});

test('whoever has found help takes back an alert that waits, and her next one goes out alone', async ({
  page,
  context,
  sandbox,
}) => {
  await openWithoutNetwork(page);
  await page.getByRole('radio', { name: 'Enfant' }).check();
  await trigger(page);
  await press(page, 'Ne plus envoyer');
  await page.getByRole('dialog').getByRole('button', { name: 'Ne plus envoyer' }).click();
  await expect(page.getByText(notSent)).toBeHidden();
  await page.goBack();
  await expect(page.getByText("Votre alerte n'est pas partie")).toBeHidden();

  await openEmergency(page);
  await context.setOffline(false);
  await page.getByRole('radio', { name: 'Malaise' }).check();
  await trigger(page);
  await expect(page.getByRole('button', { name: "Annuler l'urgence" })).toBeVisible();
  const dispatcher = await signedInDevice(sandbox, 'doctor');
  const board = await dispatcher.call('emergency_regulation_board');
  expect(board?.map(({ category }) => category)).toEqual(['MEDICAL']);
});

test('an alert whose answer was lost is cancelled once she has taken it back, whatever she does meanwhile', async ({
  page,
  context,
  sandbox,
}) => {
  const board = async () => {
    const dispatcher = await signedInDevice(sandbox, 'doctor');
    return (await dispatcher.call('emergency_regulation_board'))?.map(({ category }) => category);
  };
  await enter(page, 'patient');
  await untilOpensAnew(page);
  await openEmergency(page);
  await page.route('**/rpc/trigger_emergency', loseAnswer);
  await trigger(page);
  await expect(page.getByText(notSent)).toBeVisible();
  expect(await board()).toEqual(['MEDICAL']);
  await untilOpensOffline(page);
  await context.setOffline(true);
  await press(page, 'Ne plus envoyer');
  await expect(page.getByRole('dialog')).toContainText('Elle est peut-être déjà arrivée');
  await page.getByRole('dialog').getByRole('button', { name: 'Ne plus envoyer' }).click();
  const mayStillCome = page.getByText(/^Quelqu'un peut encore venir/);
  await expect(mayStillCome).toBeVisible();
  await untilWritten(page, 'isTakenBack');
  await page.reload();
  await unlock(page);
  await expect(mayStillCome).toBeVisible();
  await page.goBack();
  await expect(mayStillCome).toBeVisible();
  await page.unroute('**/rpc/trigger_emergency');
  await context.setOffline(false);
  await expect(page.getByText('Votre alerte est annulée.')).toBeVisible({ timeout: 30_000 });
  await expect(mayStillCome).toBeHidden();
  expect(await board()).toEqual([]);
});

test('two taps are one alert, and none goes out in the name of whoever signs in meanwhile', async ({
  page,
  context,
  sandbox,
}) => {
  // The phone finds its position when the test says so.
  await page.addInitScript(() => {
    navigator.geolocation.getCurrentPosition = (found) =>
      addEventListener('found', () => found({ coords: { latitude: -4.3, longitude: 15.3 } } as never));
  });
  const find = () => page.evaluate(() => void dispatchEvent(new Event('found')));
  const isSought = page.getByText('Recherche de votre position…');
  let sent = 0;
  page.on('request', (request) => {
    if (request.url().endsWith('/trigger_emergency')) sent += 1;
  });
  await enter(page, 'patient');
  await openEmergency(page);
  const button = page.getByRole('button', { name: "Déclencher l'urgence" });
  await button.waitFor();
  await page.waitForTimeout(300);
  await button.dblclick();
  await isSought.waitFor();
  await find();
  const cancel = page.getByRole('button', { name: "Annuler l'urgence" });
  await cancel.waitFor();
  const dispatcher = await signedInDevice(sandbox, 'doctor');
  expect(await dispatcher.call('emergency_regulation_board')).toHaveLength(1);

  await page.reload();
  await unlock(page);
  await cancel.waitFor();
  await page.goBack();
  await openEmergency(page);
  await trigger(page);
  await isSought.waitFor();
  const before = sent;
  await bringSession(await context.newPage(), 'therese');
  await page.getByRole('heading', { name: 'Protégez votre application' }).waitFor();
  await find();
  await page.evaluate(() => fetch('/favicon.svg').then((file) => file.text()));
  expect(sent).toBe(before);
});

test('the page that she was told to keep open sends the alert after most of an hour, and then promises nothing', async ({
  page,
  context,
}) => {
  await page.clock.install();
  await enter(page, 'patient');
  await untilOpensOffline(page);
  await openEmergency(page);
  await page.clock.runFor(1_000);
  await context.setOffline(true);
  await trigger(page);
  const promise = page.getByText(/part d'elle-même/);
  await expect(promise).toBeVisible();
  await page.clock.fastForward('01:01:00');
  await page.clock.runFor(11_000);
  await expect(promise).toBeHidden();
  await trigger(page);
  await expect(promise).toBeVisible();
  await page.clock.fastForward('50:00');
  await context.setOffline(false);
  await expect(page.getByRole('button', { name: "Annuler l'urgence" })).toBeVisible({ timeout: 30_000 });
});
