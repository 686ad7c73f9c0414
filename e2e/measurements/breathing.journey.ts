import { press } from '../filling_in';
import { enter, expect, loseAnswer, open, test, unlock, untilWritten } from '../tuvela';

test('breaths counted without a network survive a reload and reach the record once', async ({
  page,
  context,
}) => {
  test.slow();
  await enter(page, 'patient');
  await open(page, '/measurements/add?type=RESPIRATORY_RATE');
  await press(page, 'Comptage respiratoire assisté');
  await page.getByRole('radio', { name: '30 secondes' }).check({ force: true });
  await page.clock.install();
  // Only the journey moves it, however slow this machine is.
  await page.clock.pauseAt(Date.now() + 60_000);
  await press(page, 'Démarrer le chronomètre');
  for (let breath = 0; breath < 9; breath += 1) {
    await page.clock.runFor(3000);
    await page.getByRole('button', { name: 'Inspiration' }).click();
  }
  await page.clock.runFor(4000);
  await page.clock.resume();
  await expect(page.getByText('18 respirations/min')).toBeVisible();
  await untilWritten(page, 'RESPIRATORY_COUNT');
  await page.reload();
  await unlock(page);
  await expect(page.getByText('18 respirations/min')).toBeVisible();

  await context.setOffline(true);
  await press(page, 'Enregistrer');
  await expect(page.getByText('Enregistrée sur le téléphone, envoi au retour du réseau.')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Enregistrer' })).toBeHidden();

  // The first answer gets lost: the session is known by then, and still counts as sent.
  await page.route('**/rpc/record_health_session', loseAnswer, { times: 1 });
  const sent = page.waitForResponse(/record_health_session/);
  await context.setOffline(false);
  expect(await (await sent).text()).toContain('ALREADY_EXISTS');
  await open(page, '/measurements');
  await expect(page.getByText('18 /min')).toBeVisible();
});
