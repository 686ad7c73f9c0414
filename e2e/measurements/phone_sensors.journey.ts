import { press } from '../filling_in';
import { enter, expect, open, test } from '../tuvela';
import { isCameraOn, layFingerOnCamera, picturesSeen, setPulse, walkAMinute } from './sensors';

test.use({
  permissions: ['notifications', 'microphone', 'camera', 'geolocation', 'accelerometer', 'gyroscope'],
});

test('a pulse of 72 reads 72 and one of 144 reads 144, and is kept until the network is back', async ({
  page,
  context,
}) => {
  test.slow();
  await layFingerOnCamera(page);
  await enter(page, 'patient');
  await open(page, '/measurements/pulse');
  await page.getByText('Ne bougez pas pendant 30 secondes').waitFor();
  await page.clock.install();
  await page.clock.pauseAt(Date.now() + 60_000);
  const measure = async (pulse: number, start: string) => {
    await setPulse(page, pulse);
    await press(page, start);
    await expect.poll(() => picturesSeen(page)).toBeGreaterThan(900);
    await page.clock.runFor(31_000);
    await expect(page.getByText(`${pulse} bpm`)).toBeVisible();
  };
  await press(page, 'Commencer la mesure');
  await expect.poll(() => isCameraOn(page)).toBe(true);
  await press(page, 'Annuler');
  await expect.poll(() => isCameraOn(page)).toBe(false);
  await measure(72, 'Commencer la mesure');
  await measure(144, 'Recommencer');
  await page.clock.resume();

  await context.setOffline(true);
  await press(page, 'Enregistrer dans mon dossier');
  await expect(page.getByText('elle sera envoyée dès le retour du réseau')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Enregistrer dans mon dossier' })).toBeHidden();
  const sent = page.waitForResponse(/record_measurements/);
  await context.setOffline(false);
  expect(await (await sent).text()).toContain('RECORDED');
  await open(page, '/measurements/history/HEART_RATE');
  await expect(page.getByText('144 bpm').first()).toBeVisible();
});

test('a walk is counted, and saved without a network', async ({ page, context }) => {
  await enter(page, 'patient');
  await open(page, '/measurements/movement');
  await page.getByText('marchez normalement pendant 60 secondes').waitFor();
  await page.clock.install();
  await page.clock.pauseAt(Date.now() + 60_000);
  await press(page, 'Commencer');
  await page.getByRole('timer').waitFor();
  // Nothing moves it: the phone has no such sensor.
  await page.clock.runFor(1_100);
  await expect(page.getByText('Accéléromètre indisponible sur ce téléphone.')).toBeVisible();

  await press(page, 'Commencer');
  await page.getByRole('timer').waitFor();
  await walkAMinute(page, 110);
  await page.clock.runFor(61_000);
  await page.clock.resume();
  await expect(page.getByText('110.0 pas/min')).toBeVisible();
  await context.setOffline(true);
  await press(page, 'Enregistrer le résultat');
  await expect(page.getByText('Enregistrée sur le téléphone, envoi au retour du réseau.')).toBeVisible();
  const sent = page.waitForResponse(/record_health_session/);
  await context.setOffline(false);
  expect((await sent).ok()).toBe(true);
});
