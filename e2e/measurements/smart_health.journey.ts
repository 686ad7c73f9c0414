import { seedId } from '../../sandbox/engine/seed_id';
import { choice, field, press } from '../filling_in';
import { anotherPhone, enter, expect, open, test, unlock, untilWritten } from '../tuvela';

const patient = seedId('patient PATIENT');

test("a month of a watch's readings comes with one tap, and her doctor reads the report of it", async ({
  page,
  context,
  browser,
  sandbox,
}) => {
  test.slow();
  await enter(page, 'patient');
  await page.evaluate(() => localStorage.setItem('tuvela.simulated_health_store', '5000'));
  await open(page, '/smart-health');
  await page.getByRole('button', { name: /^Health Connect/ }).click();
  await page.getByRole('radio', { name: '30 jours' }).check({ force: true });
  await press(page, 'Importer');
  const outcome = page.getByRole('status').filter({ hasText: 'importée' });
  await expect(outcome).toContainText(/^50\d\d importée\(s\), 0 déjà présente\(s\), 0 refusée\(s\) /, {
    timeout: 60_000,
  });
  // Again it is the same.
  await press(page, 'Importer');
  await expect(outcome).toContainText(/^\d importée\(s\), 50\d\d déjà présente\(s\)/, { timeout: 60_000 });
  await context.setOffline(true);
  await press(page, 'Importer');
  await expect(page.getByText(/^50\d\d valeurs gardées sur le téléphone/)).toBeVisible({ timeout: 60_000 });
  await context.setOffline(false);
  await page.goBack();
  await expect(page.getByText('Health Connect · Montre Mwinda').first()).toBeVisible();
  await expect(page.getByText('Synchronisé')).toBeVisible();

  await press(page, 'Analyser mes données');
  await expect(page.getByText(/50\d\d mesures · moyenne/)).toBeVisible();
  await page.goBack();

  await press(page, 'Rapports et partage');
  await page.getByRole('radio', { name: '7 j' }).check({ force: true });
  await page.getByRole('checkbox', { name: 'Tension artérielle' }).check({ force: true });
  const download = page.waitForEvent('download');
  await press(page, 'Rapport PDF (partage sécurisé)');
  expect((await download).suggestedFilename()).toMatch(/^tuvela-rapport-surveillance-.*\.pdf$/);
  await press(page, 'Transmettre à mon équipe de soins');
  await expect(page.getByText(/^Rapport enregistré dans le dossier/)).toBeVisible();

  const doctor = await (await anotherPhone(browser, sandbox)).newPage();
  await enter(doctor, 'doctor');
  await open(doctor, `/pro/patients/${patient}`);
  await doctor.getByRole('button', { name: /Rapport de surveillance \(7 jours\)/ }).click();
  await expect(doctor.getByRole('link', { name: 'Ouvrir le PDF' })).toBeVisible();
});

test('a temperature read without a network waits on the phone, and is sent with where it was taken', async ({
  page,
  context,
}) => {
  await enter(page, 'patient');
  await open(page, '/smart-health');
  await expect(page.getByText('Synchronisé')).toBeVisible();
  await press(page, 'Mesurer maintenant');
  await press(page, 'Température (thermomètre)');
  await choice(page, 'Site de mesure').selectOption('Buccale');
  await field(page, 'Lecture du thermomètre').fill('368');
  await press(page, 'Enregistrer');
  await expect(page.getByText('Vouliez-vous dire 36,8 ?')).toBeVisible();
  await press(page, 'Oui, 36,8');
  await expect(field(page, 'Lecture du thermomètre')).toHaveValue('36,8');

  await field(page, 'Lecture du thermomètre').fill('37,4');
  await untilWritten(page, '37,4');
  await page.reload();
  await unlock(page);
  await expect(field(page, 'Lecture du thermomètre')).toHaveValue('37,4');
  await context.setOffline(true);
  await press(page, 'Enregistrer');
  await expect(page.getByText('Enregistrée sur le téléphone, envoi au retour du réseau.')).toBeVisible();
  await expect(field(page, 'Lecture du thermomètre')).toHaveValue('');
  const sent = page.waitForRequest(/record_measurements/);
  await context.setOffline(false);
  expect((await sent).postDataJSON().p_items).toMatchObject([
    { value: 37.4, context: { method: 'THERMOMETER_READING', site: 'ORAL', thermometer: 'DIGITAL' } },
  ]);
  await open(page, '/smart-health');
  await expect(page.getByText('37.4 °C')).toBeVisible();
});

test('a phone that tells of its sensors shows what it can measure', async ({ page }) => {
  await enter(page, 'patient');
  await page.evaluate(() => localStorage.setItem('tuvela.simulated_sensors', '{"flash":false}'));
  await open(page, '/measurements/phone');
  await expect(page.getByText('TECNO SPARK 10 · Android 13')).toBeVisible();
  await expect(page.getByText('50 Mpx')).toBeVisible();
  const pulse = page.getByText('caméra arrière + flash').locator('../..');
  await expect(pulse).toContainText('Non disponible');

  // What a browser doesn't know isn't missing.
  await page.evaluate(() => localStorage.removeItem('tuvela.simulated_sensors'));
  await page.reload();
  await unlock(page);
  await expect(page.getByText('Ce que le navigateur dit de ce téléphone.')).toBeVisible();
  await expect(pulse).toContainText('Le navigateur ne le dit pas');
  await expect(page.getByText('Baromètre')).toHaveCount(0);
});

test("on a mother's phone her child's page is about the child, also after a reload", async ({ page }) => {
  await enter(page, 'patient');
  await open(page, '/family');
  await page.getByRole('button', { name: /Daniella \d/ }).click();
  await press(page, /^Signes vitaux et mesures/);
  await press(page, 'Smart Health');
  const weight = page.getByRole('button', { name: /^Poids/ });
  await expect(weight).toContainText('7.8 kg');
  await page.reload();
  await unlock(page);
  await expect(weight).toContainText('7.8 kg');
  await expect(page.getByText(/Daniella/).first()).toBeVisible();
  await press(page, 'Connecter un appareil');
  await expect(page.getByText('Ces mesures vont dans votre propre dossier.')).toBeVisible();
  await page.goBack();
  await press(page, 'Mesurer maintenant');
  await expect(page.getByRole('button', { name: 'Respiration (comptage)' })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Pouls (caméra)' })).toHaveCount(0);
  await page.goBack();
  await press(page, /^Smart Sensor Detection/);
  await press(page, /^Comptage respiratoire assisté/);
  await expect(page.getByRole('banner').getByText(/Daniella/)).toBeVisible();
});
