import { seedId } from '../../sandbox/engine/seed_id';
import { signedInDevice } from '../../sandbox/test_client';
import { field, press } from '../filling_in';
import { enter, expect, open, test, unlock } from '../tuvela';

const nathan = seedId('patient Nathan');
const name = 'Ilunga Nsimba Nathan';

test('what a mother is told of her child leads to the child, and so does what she measures then', async ({
  page,
  sandbox,
}) => {
  test.slow();
  const doctor = await signedInDevice(sandbox, 'doctor');
  await doctor.call('create_monitoring_plan', {
    p_patient: nathan,
    p_program: 'OTHER',
    p_title: 'Fièvre',
    p_items: [{ type: 'BODY_TEMPERATURE', per_day: 2, times: ['08:00', '20:00'] }],
    p_instructions: null,
  });
  const reading = { type: 'BODY_TEMPERATURE', unit: '°C', quality: 'UNKNOWN' } as const;
  await (await signedInDevice(sandbox, 'christian')).call('record_measurements', {
    p_patient: nathan,
    p_items: [
      { ...reading, client_id: crypto.randomUUID(), value: 41.2, measured_at: new Date().toISOString() },
    ],
  });
  await enter(page, 'patient');
  await press(page, new RegExp(`^Mesure préoccupante : ${name}`));
  await expect(page.getByRole('heading', { name })).toBeVisible();
  await page.goBack();
  // That she has seen it doesn't end it.
  await page.reload();
  await unlock(page);
  await expect(page.getByRole('button', { name: /^Mesure préoccupante/ })).toBeVisible();

  await open(page, '/notifications');
  await press(page, new RegExp(`^Mesures préoccupantes pour ${name}`));
  await expect(page.getByRole('heading', { name })).toBeVisible();
  await page.getByRole('main').getByRole('button', { name: 'Urgence' }).click();
  const isForMe = page.getByRole('switch', { name: "C'est pour moi" });
  await expect(page.getByRole('radio', { name: 'Enfant' })).toBeChecked();
  await expect(isForMe).not.toBeChecked();
  // What has happened to him doesn't make him her.
  await page.getByRole('radio', { name: 'Respiration' }).check({ force: true });
  await expect(isForMe).not.toBeChecked();
  await page.goBack();
  // The button on top of the child's page says the same.
  await page.getByRole('banner').getByRole('button', { name: 'Urgence' }).click();
  await expect(isForMe).not.toBeChecked();
  await page.goBack();

  await press(page, /^Mesures à prendre/);
  await press(page, /^Température .*aujourd'hui/);
  await field(page, 'Valeur').fill('39,8');
  const sent = page.waitForRequest('**/rpc/record_measurements');
  await press(page, 'Enregistrer');
  expect((await sent).postDataJSON()).toMatchObject({ p_patient: nathan, p_items: [{ value: 39.8 }] });

  // Where nobody said whom it is about, she finds each of them by name.
  await page.route('**/rest/v1/notifications?*', async (route) => {
    const answer = await route.fetch();
    const rows = await answer.json();
    await route.fulfill({ response: answer, json: rows.map((row: object) => ({ ...row, payload: {} })) });
  });
  await open(page, '/notifications');
  await page
    .getByRole('button', { name: /^C'est l'heure d'un traitement : voyez pour qui\./ })
    .first()
    .click();
  await expect(page.getByRole('button', { name: new RegExp(`^${name} Traitement à donner`) })).toBeVisible();
  await press(page, /^Pour vous Traitement à prendre/);
  await expect(page.getByRole('heading', { name: 'Mes traitements' })).toBeVisible();
  await expect(page.getByRole('banner').getByText(name)).toBeHidden();
});
