import { part, press, takePhoto } from '../filling_in';
import { coverPage, enter, expect, open, test, unlock, untilWritten } from '../tuvela';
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
  // Somebody calls.
  await coverPage(page, true);
  await expect(page.getByText("cette page n'était plus affichée")).toBeVisible();
  await coverPage(page, false);

  await press(page, 'Commencer');
  await page.getByRole('timer').waitFor();
  await walkAMinute(page, 110);
  await page.clock.runFor(61_000);
  await page.clock.resume();
  await expect(page.getByText('110.0 pas/min')).toBeVisible();
  await context.setOffline(true);
  await press(page, 'Enregistrer le résultat');
  await expect(page.getByText('Enregistrée sur le téléphone, envoi au retour du réseau.')).toBeVisible();
  await open(page, '/');
  await expect(
    page.getByRole('button', { name: /^Pas encore envoyé : .*1 enregistrement de capteur/ }),
  ).toBeVisible();
  const sent = page.waitForResponse(/record_health_session/);
  await context.setOffline(false);
  expect((await sent).ok()).toBe(true);
  await open(page, '/measurements/movement');
  await expect(part(page, 'Résultats précédents').getByText(/110\.0\spas\/min/)).toBeVisible();
});

test('a night across midnight is noted without a network, and stands among the others once it is sent', async ({
  page,
  context,
}) => {
  await enter(page, 'patient');
  await open(page, '/measurements/sleep');
  await page.getByLabel('Coucher').fill('23:15');
  await page.getByLabel('Lever').fill('05:45');
  await page
    .getByRole('group', { name: 'Réveils pendant la nuit' })
    .getByRole('button', { name: 'Plus' })
    .click();
  await expect(page.getByText('Dernières nuits')).toBeVisible();
  await context.setOffline(true);
  await press(page, 'Enregistrer la nuit');
  await expect(page.getByText('Enregistrée sur le téléphone, envoi au retour du réseau.')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Enregistrer la nuit' })).toBeDisabled();
  await expect(page.getByText(/6\.5\sh · 1 réveil\(s\)/)).toBeHidden();

  await context.setOffline(false);
  await expect(page.getByText(/6\.5\sh · 1 réveil\(s\)/)).toBeVisible();
  await page.getByLabel('Coucher').fill('22:45');
  await press(page, 'Enregistrer la nuit');
  await expect(page.getByRole('dialog')).toContainText('Cette nuit est déjà notée');
  await press(page.getByRole('dialog'), 'Enregistrer');
  await expect(page.getByText('Nuit enregistrée.')).toBeVisible();
  await expect(page.getByText(/7\.0\sh · 1 réveil\(s\)/)).toBeVisible();
});

test('a wound has the same size after the phone was turned, and after a reload', async ({
  page,
  context,
}) => {
  await enter(page, 'patient');
  await open(page, '/measurements/wound');
  await takePhoto(page, () => press(page, 'Photographier'));
  /** Taps places of the photo, as shares of its width and height. */
  const mark = async (...places: [x: number, y: number][]) => {
    for (const [x, y] of places) {
      const photo = page.getByRole('button', { name: /^Touchez les 2/ });
      const { width, height } = (await photo.boundingBox()) ?? { width: 0, height: 0 };
      await photo.click({ position: { x: x * width, y: y * height } });
    }
  };
  const sizeOf = async (name: string) =>
    Number.parseFloat(
      ((await page.getByRole('paragraph').filter({ hasText: name }).textContent()) ?? '').replace(
        /^[^:]*:/,
        '',
      ),
    );
  await mark([0.1, 0.2], [0.3, 0.2], [0.2, 0.5]);
  await page.setViewportSize({ width: 740, height: 360 });
  await mark([0.7, 0.5], [0.4, 0.6], [0.6, 0.6]);
  await expect(page.getByText('Mesure terminée.')).toBeVisible();
  expect(Math.abs((await sizeOf('Longueur estimée')) - 25)).toBeLessThan(0.5);
  expect(Math.abs((await sizeOf('Largeur estimée')) - 10)).toBeLessThan(0.5);
  const length = await sizeOf('Longueur estimée');

  await page.getByLabel('Repère').fill('20,5');
  await untilWritten(page, '20,5');
  await page.reload();
  await unlock(page);
  await expect(page.getByText('Mesure terminée.')).toBeVisible();
  expect(Math.abs((await sizeOf('Longueur estimée')) - length * 2.05)).toBeLessThan(0.2);

  await context.setOffline(true);
  await press(page, 'Enregistrer');
  await expect(page.getByText('Enregistrée sur le téléphone, envoi au retour du réseau.')).toBeVisible();
  const sent = page.waitForResponse(/record_health_session/);
  await context.setOffline(false);
  expect((await sent).ok()).toBe(true);
});
