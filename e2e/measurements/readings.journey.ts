import { seedId } from '../../sandbox/engine/seed_id';
import { signedInDevice } from '../../sandbox/test_client';
import { choice, field, part, press } from '../filling_in';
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
  // Home knows as well that nobody else does.
  await open(page, '/');
  const unsent = page.getByRole('button', { name: /^Pas encore envoyé : 1 mesure/ });
  await expect(unsent).toContainText("allez à l'hôpital maintenant");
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

test('a reading that is refused once the network is back was never saved', async ({ page, context }) => {
  await enter(page, 'patient');
  await open(page, '/measurements/add?type=SPO2');
  await field(page, 'Valeur').fill('98');
  await context.setOffline(true);
  await press(page, 'Enregistrer');
  const waits = page.getByText(/^Pas de connexion/);
  await expect(waits).toBeVisible();
  await page.route(/record_measurements/, (route) => {
    const [{ client_id }] = route.request().postDataJSON().p_items;
    const refused = {
      client_id,
      status: 'REJECTED',
      reason: 'VALUE_OUT_OF_PLAUSIBLE_RANGE',
      evaluation: null,
    };
    return route.fulfill({ json: [refused] });
  });
  await context.setOffline(false);
  await expect(waits).toBeHidden();
  await expect(page.getByText(/Valeur impossible/)).toBeVisible();
  await expect(page.getByText('Mesure enregistrée.')).toBeHidden();
  await open(page, '/measurements');
  await expect(page.getByText(/Valeur impossible/)).toBeVisible();
});

test('a danger stays in sight however late it is heard what an earlier reading means', async ({
  page,
  context,
}) => {
  await enter(page, 'patient');
  await open(page, '/measurements/add?type=SPO2');
  await field(page, 'Valeur').fill('92');
  await context.setOffline(true);
  await press(page, 'Enregistrer');
  const waits = page.getByText(/^Pas de connexion/);
  await expect(waits).toBeVisible();
  // What it means depends on the readings before it, which are long in coming.
  let answer = () => {};
  const isHeld = new Promise((resolve) => {
    void page.route(/\/measurements\?/, (route) => {
      answer = () => void route.fulfill({ json: [] });
      resolve(true);
    });
  });
  await context.setOffline(false);
  await isHeld;
  await context.setOffline(true);
  await field(page, 'Valeur').fill('77');
  await press(page, 'Enregistrer');
  const danger = page.getByText('contactez un professionnel maintenant');
  await expect(danger).toBeVisible();
  await expect(waits).toBeVisible();
  const heard = page.waitForResponse(/\/measurements\?/);
  answer();
  await (await heard).finished();
  await page.evaluate(() => new Promise((idle) => requestIdleCallback(idle)));
  await expect(danger).toBeVisible();
  await expect(waits).toBeVisible();
});

test('a danger that has passed calls for no help any more, and its alert stays until somebody has seen it', async ({
  page,
  sandbox,
}) => {
  await enter(page, 'patient');
  const device = await signedInDevice(sandbox, 'patient');
  const measure = (minutesAgo: number, value: number, value_secondary: number) =>
    device.call('record_measurements', {
      p_patient: patient,
      p_items: [
        {
          client_id: crypto.randomUUID(),
          type: 'BLOOD_PRESSURE',
          value,
          value_secondary,
          unit: 'mmHg',
          measured_at: new Date(Date.now() - minutesAgo * 60_000).toISOString(),
          quality: 'UNKNOWN',
        },
      ],
    });
  await measure(60, 190, 115);
  const calls = page.getByText(/contactez un professionnel maintenant/);
  const alert = page.getByText('Critique — Tension artérielle');
  await open(page, '/measurements');
  await expect(calls).toBeVisible();
  await measure(0, 124, 78);
  await page.reload();
  await unlock(page);
  await expect(page.getByText('124/78 mmHg')).toBeVisible();
  await expect(alert).toBeVisible();
  await expect(calls).toBeHidden();
  await open(page, '/smart-health');
  await expect(page.getByText(/^\d alerte\(s\) ouverte\(s\)$/)).toBeVisible();
  await expect(calls).toBeHidden();
});

test('where only her phone knows of her pregnancy, home and page say the same of a late reading, and that nobody was told', async ({
  page,
  context,
}) => {
  await enter(page, 'patient');
  await open(page, '/maternity');
  await press(page, 'Ajouter');
  const lastPeriod = new Date(Date.now() - 200 * 86_400_000);
  await field(page, 'Jour').fill(String(lastPeriod.getDate()));
  await choice(page, 'Mois').selectOption({ index: lastPeriod.getMonth() + 1 });
  await field(page, 'Année').fill(String(lastPeriod.getFullYear()));
  await press(page, 'Enregistrer');
  await expect(page.getByText("d'aménorrhée").first()).toBeVisible();

  await open(page, '/measurements/add?type=BLOOD_PRESSURE');
  await field(page, 'Systolique (chiffre du haut)').fill('166');
  await field(page, 'Diastolique (chiffre du bas)').fill('108');
  await context.setOffline(true);
  await press(page, 'Enregistrer');
  await expect(page.getByText(/contactez un professionnel maintenant/)).toBeVisible();
  await open(page, '/');
  const sent = page.waitForResponse(/record_measurements/);
  await context.setOffline(false);
  expect(await (await sent).text()).toContain('ISOLATED_BREACH_REMEASURE');
  await page.getByRole('button', { name: /^Mesure préoccupante/ }).click();
  await expect(page.getByText(/contactez un professionnel maintenant/)).toBeVisible();
  const untold = page.getByText(/^Aucun médecin n'est prévenu de cette valeur/);
  await expect(untold).toBeVisible();
  // That she has read it doesn't end it.
  await press(page, "J'ai compris");
  await open(page, '/');
  await page.getByRole('button', { name: /^Mesure préoccupante/ }).click();
  await expect(untold).toBeVisible();
});

test('an account without a medical record takes no reading that would go nowhere', async ({ page }) => {
  await enter(page, 'hospital');
  for (const location of ['/measurements/add', '/measurements/temperature']) {
    await open(page, location);
    await expect(page.getByText("Ce compte n'a pas de dossier médical.")).toBeVisible();
    await expect(page.getByRole('button', { name: 'Enregistrer' })).toBeHidden();
  }
});
