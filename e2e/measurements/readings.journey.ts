import { seedId } from '../../sandbox/engine/seed_id';
import { field, part, press } from '../filling_in';
import { anotherPhone, enter, expect, loseAnswer, open, test, unlock, untilWritten } from '../tuvela';

const patient = seedId('patient PATIENT');

test('a reading typed without a network is sent at the next start, and her doctor takes note of it', async ({
  page,
  context,
  browser,
  sandbox,
}) => {
  test.slow();
  await enter(page, 'patient');
  await open(page, '/measurements/add?type=SPO2');
  await field(page, 'Valeur').fill('77');
  // What is refused is as dangerous as what is saved.
  const refused = { status: 403, json: { code: 'P0001', message: 'FORBIDDEN' } };
  await page.route(/record_measurements/, (route) => route.fulfill(refused));
  await press(page, 'Enregistrer');
  await expect(page.getByRole('alert')).toBeVisible();
  await expect(page.getByText('contactez un professionnel maintenant')).toBeVisible();
  await context.setOffline(true);
  await page.unroute(/record_measurements/);
  await press(page, 'Enregistrer');
  await expect(page.getByRole('status').filter({ hasText: 'Pas de connexion' })).toBeVisible();
  await expect(page.getByText('contactez un professionnel maintenant')).toBeVisible();
  // Pressed once more, it is the same reading.
  await expect(field(page, 'Valeur')).toHaveValue('77');
  await press(page, 'Enregistrer');
  await expect(page.getByRole('status').filter({ hasText: 'Pas de connexion' })).toBeVisible();
  await untilWritten(page, 'SPO2');
  await page.close();

  await context.setOffline(false);
  const restarted = await context.newPage();
  // What has arrived isn't called unsent, although the phone never hears of it.
  await context.route(/record_measurements/, loseAnswer);
  const arrived = restarted.waitForRequest(/record_measurements/);
  await restarted.goto('/');
  await unlock(restarted);
  await arrived;
  await open(restarted, '/measurements');
  await expect(restarted.getByText('77 %', { exact: true })).toHaveCount(2);
  await expect(restarted.getByRole('main').getByRole('button', { name: 'Urgence' })).toBeVisible();
  await expect(restarted.getByText(/pas encore transmis/)).toBeHidden();
  await context.unrouteAll({ behavior: 'wait' });
  await restarted.getByRole('button', { name: "Voir l'évolution (1)" }).click();
  await expect(restarted.getByRole('cell', { name: '77 %' })).toHaveCount(1);
  await restarted.goBack();
  const writeToDoctor = async () => {
    await press(restarted, 'Consulter mon médecin');
    await press(restarted.getByRole('dialog'), 'Tshimanga Kalala Patrick');
  };
  await restarted.route('**/rpc/start_care_conversation', (route) => route.abort(), { times: 1 });
  await writeToDoctor();
  await expect(restarted.getByText(/^Connexion impossible/)).toBeVisible();
  await writeToDoctor();
  await expect(restarted.getByText('Merci docteur !')).toBeVisible();

  const doctor = await (await anotherPhone(browser, sandbox)).newPage();
  await enter(doctor, 'doctor');
  await open(doctor, `/pro/patients/${patient}`);
  await expect(part(doctor, 'Alertes').getByText('77 %')).toBeVisible();
  await open(doctor, '/pro/patients');
  await expect(doctor.getByRole('button', { name: /Makiese Grâce.*hors des limites.*77/ })).toBeVisible();
  await open(doctor, '/tasks?tab=alerts');
  const alert = doctor.getByText(/^Pourquoi.*Saturation en oxygène hors des limites.*77/);
  await expect(alert).toBeVisible();
  await doctor
    .getByRole('button', { name: /^(Prendre|Pris) en compte/ })
    .first()
    .click();
  await press(doctor, 'OK');
  await expect(alert).toBeHidden();
  await press(doctor, 'Écrire');
  await expect(doctor.getByText('Merci docteur !')).toBeVisible();
});
