import type { Browser, Page } from '@playwright/test';
import { seedId } from '../../sandbox/engine/seed_id';
import { seedPrescriptionId } from '../../sandbox/pharmacy/prescription_seeds';
import { type Sandbox, startSandbox } from '../../sandbox/server';
import { newDevice, signedInDevice } from '../../sandbox/test_client';
import { button, fill, press } from '../filling_in';
import { test as base, enter, expect, open, unlock } from '../tuvela';

/** 22:20 in Kinshasa, and 23:20 in Lubumbashi. */
const lateEvening = Date.parse('2027-02-01T21:20:00Z');
const anHour = 60 * 60_000;
/** How far the backend and all phones are ahead of this machine, in milliseconds. */
let ahead = 0;
const now = () => Date.now() + ahead;
const test = base.extend({
  sandbox: async ({ appFolder }, use) => {
    ahead = lateEvening - Date.now();
    const sandbox = await startSandbox({ appFolder, now });
    await use(sandbox);
    await sandbox.close();
  },
});
test.describe.configure({ timeout: 240_000 });
test.use({ actionTimeout: 30_000 });

async function phoneIn(browser: Browser, { url }: Sandbox, timezoneId: string, wrongBy = 0): Promise<Page> {
  const phone = await browser.newContext({ baseURL: url, timezoneId });
  await phone.clock.install({ time: now() + wrongBy });
  return phone.newPage();
}

const sees = (page: Page, text: string | RegExp) =>
  expect(page.getByText(text).filter({ visible: true }).first()).toBeVisible();

/** She lives in Lubumbashi, and takes a medicine at eight in the morning and half past eleven at night. */
async function liveInLubumbashi(sandbox: Sandbox): Promise<void> {
  const device = newDevice(sandbox);
  await device.signIn('patient@tuvela.test');
  await device.call('update_my_personal_info', {
    p_phone: '+243810000001',
    p_nationality_code: 'CD',
    p_zone_code: 'CD-HK-LUB',
    p_address_detail: '',
    p_address_line: '',
    p_emergency_name: 'Ilunga',
    p_emergency_relation: 'BROTHER',
    p_emergency_phone: '+243810000002',
    p_emergency_address: '',
    p_height_cm: null,
    p_blood_group: null,
  });
  const { data } = await device.rest
    .from('prescription_versions')
    .select('prescription_items(id, medication_name)')
    .eq('prescription_id', seedPrescriptionId('PATIENT infection'))
    .single()
    .throwOnError();
  const item = data.prescription_items.find(({ medication_name }) =>
    medication_name.startsWith('Amoxicilline'),
  );
  await device.call('create_plan_from_prescription', {
    p_item: item?.id ?? '',
    p_reminder_times: ['08:00', '23:30'],
  });
}

/** What was asked for, as the lists of either side show it. */
const appointment = (page: Page) =>
  page.locator('[data-holds-rows]').filter({ hasText: 'Au cabinet · Demandé' });

test('an appointment, a dose and a hospital stay read the same in Lubumbashi and in Kinshasa, also past midnight', async ({
  browser,
  sandbox,
}) => {
  await liveInLubumbashi(sandbox);
  const patient = await phoneIn(browser, sandbox, 'Africa/Lubumbashi');
  const doctor = await phoneIn(browser, sandbox, 'Africa/Kinshasa');
  await enter(patient, 'patient');
  await enter(doctor, 'doctor');

  await open(patient, '/records');
  const stays = patient.locator('section').filter({ hasText: 'Hospitalisations' }).last();
  await stays.getByRole('button', { name: 'Ajouter' }).click();
  await fill(patient, { 'Hôpital ou clinique': 'Clinique Nuru', "Motif de l'hospitalisation": 'Typhoïde' });
  for (const [what, Jour] of [
    ["Date d'entrée", '1'],
    ['Date de sortie (facultatif)', '3'],
  ] as const) {
    const date = patient.getByRole('group', { name: what });
    await fill(date, { Jour, Année: '2027' });
    await date.getByRole('combobox', { name: 'Mois' }).selectOption('janvier');
  }
  await press(patient, 'Enregistrer');
  await sees(patient, /^1er\sjanv\.\s2027 → 3\sjanv\.\s2027$/);

  await open(patient, '/appointment-book');
  await press(patient, 'Pour moi');
  await press(patient, /Tshimanga/);
  await patient.getByRole('radio', { name: 'Au cabinet' }).check();
  await press(patient, /^Demain, .* créneaux? libres?$/);
  await sees(patient, /^Demain, heure de Lubumbashi$/);
  await press(patient, '09:00');
  await press(patient, 'Envoyer la demande');
  await expect(appointment(patient)).toContainText(/^Demain à 09:00, heure de Lubumbashi/);
  await open(doctor, '/pro/agenda');
  await expect(appointment(doctor)).toContainText(/^Demain à 08:00, heure de Kinshasa/);
  await sees(doctor, /^Attend votre réponse.* à 08:00, heure de Kinshasa$/);

  await open(patient, '/medications');
  const evening = patient.locator('[data-holds-rows]').filter({ hasText: /^23:30Amoxicilline/ });
  await button(evening, 'Pris').click();
  await expect(evening).toContainText('Prise');
  await open(doctor, `/pro/patients/${seedId('patient PATIENT')}?label=Nsimba`);
  await expect(doctor.locator('[data-holds-rows]').filter({ hasText: 'Typhoïde' })).toContainText(
    /Typhoïde\s*1er\sjanv\.\s2027/,
  );
  await press(doctor, 'Soins et transmissions');
  const given = doctor.getByRole('tabpanel').locator('[data-holds-rows]').filter({ hasText: 'Amoxicilline' });
  await expect(given.filter({ hasText: '22:30' })).toContainText('Prise');

  // Two pages stay open overnight in Lubumbashi; in Kinshasa it is still the same day.
  const list = await patient.context().newPage();
  await open(list, '/appointments');
  await unlock(list);
  await expect(appointment(list)).toContainText(/^Demain à 09:00/);
  ahead += anHour;
  for (const phone of [patient, doctor]) await phone.clock.setSystemTime(now());
  await expect(appointment(list)).toContainText(/^Aujourd'hui à 09:00.*, heure de Lubumbashi/, {
    timeout: 30_000,
  });
  // Last evening's stands there still, as taken.
  await expect(evening.filter({ hasText: 'Prévue' })).toBeVisible();
  await open(doctor, '/pro/agenda');
  await expect(appointment(doctor)).toContainText(/^Demain à 08:00, heure de Kinshasa/);
});

test("a phone set by hand to Kinshasa's hour in China's zone is told, and knows what day and hour it is", async ({
  browser,
  sandbox,
}) => {
  const wrongClock = /^L'heure de ce téléphone est mal réglée/;
  const sevenHours = 7 * anHour;
  const nurse = await phoneIn(browser, sandbox, 'Asia/Shanghai', -sevenHours);
  await enter(nurse, 'nurse');
  await expect(nurse.getByText(wrongClock)).toBeInViewport();
  await open(nurse, `/pro/patients/${seedId('patient PATIENT')}?label=Nsimba`);
  await press(nurse, 'Soins et transmissions');
  // The doses of the morning lie above, and what is due has come into sight.
  await button(nurse, 'Noter').first().click();
  // She reads from the clock on the wall when she gave it.
  await press(nurse, /^Donné\s: maintenant/);
  await fill(nurse, { Heure: '21:35' });
  await press(nurse, 'OK');
  await expect(nurse.getByRole('button', { name: /^Donné\s: .* à 21:35/ })).toBeVisible();
  await press(nurse, 'Administré');
  await expect(nurse.getByRole('dialog')).toBeHidden();
  await expect(nurse.getByRole('tabpanel').getByText(wrongClock)).toBeInViewport({ ratio: 1 });
  const colleague = await signedInDevice(sandbox, 'clarisse');
  const shift = await colleague.call('handoff_prefill', {
    p_patient: seedId('patient PATIENT'),
    p_hours: 12,
  });
  expect(JSON.stringify(shift)).toContain('21:35 Amlodipine');

  const patient = await phoneIn(browser, sandbox, 'Asia/Shanghai', -sevenHours);
  await enter(patient, 'patient');
  await open(patient, '/medications');
  // Of tonight: by this phone's own midnights the day would have ended in the afternoon.
  await expect(button(patient, 'Pris')).toHaveCount(2);
  await expect(patient.getByRole('region', { name: 'Déjà noté' })).toContainText('Amlodipine');
});
