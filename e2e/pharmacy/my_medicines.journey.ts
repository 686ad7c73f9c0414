import type { Route } from '@playwright/test';
import { seedId } from '../../sandbox/engine/seed_id';
import type { Sandbox } from '../../sandbox/server';
import { newDevice, signedInDevice } from '../../sandbox/test_client';
import { button, choice, field, press } from '../filling_in';
import {
  anotherPhone,
  enter,
  expect,
  loseAnswer,
  open,
  test,
  unlock,
  untilOpensOffline,
  untilWritten,
} from '../tuvela';
import { noonZone } from './prescription_steps';

/** The seeded doses lie around the start of the backend: here they are all of one day. */
test.use({ timezoneId: noonZone });

test('a patient records each dose once, and her team sees it and her side effect', async ({
  page,
  browser,
  sandbox,
}) => {
  test.slow();
  // Where nobody may read their table, her record tells them.
  await page.route('**/rest/v1/allergies?*', (route) => route.fulfill({ json: [] }));
  await enter(page, 'patient');
  await open(page, '/medications');
  const taken = button(page, 'Pris');
  const says = (text: string) => expect(page.getByText(text)).toBeVisible();
  await expect(taken).toHaveCount(5);
  await expect(page.getByRole('button', { name: /^Pris, Amlodipine 5\smg, \d\d:\d\d$/ })).toBeVisible();
  const due = page.getByRole('region', { name: 'À prendre maintenant' });

  // The missed one, the earliest, whose first answer is lost: it is sent again by itself.
  await page.route('**/rpc/record_dose', loseAnswer, { times: 1 });
  const place = await button(due, 'Pris').last().boundingBox();
  await button(due, 'Pris').last().click();
  await expect(taken).toHaveCount(4);
  await says('Noté comme pris : Amlodipine 5 mg. Sera envoyé dès que le réseau revient.');
  await says('1 comprimé · Prise · pas encore envoyée');
  await page.evaluate(() => dispatchEvent(new Event('online')));
  // A second tap meets no other medicine.
  await page.mouse.click((place?.x ?? 0) + 20, (place?.y ?? 0) + 20);
  await expect(page.getByText(/^1 comprimé.· Prise en retard$/)).toBeVisible();

  // She is allergic to penicillin, so that one isn't among those to take.
  await expect(due.getByText(/Benzylpénicilline/)).toHaveCount(0);
  const unsafe = page.getByRole('region', { name: 'Attention : allergie' });
  await expect(unsafe).toContainText('Allergie notée : Pénicilline.');
  await button(unsafe, 'Non pris').last().click();
  const send = page.getByRole('button', { name: 'Envoyer', exact: true });
  await field(page, 'Pourquoi ?').fill('x ');
  await expect(send).toBeDisabled();
  await field(page, 'Pourquoi ?').fill('Nausées');
  const refused = page.waitForResponse(/rpc\/record_dose/);
  await send.click();
  await expect(page.getByRole('dialog')).toBeHidden();
  await expect(taken).toHaveCount(3);
  await refused;

  // A nurse gives the next one before the patient's own word arrives.
  const nurse = newDevice(sandbox);
  await nurse.signIn('nurse@tuvela.test');
  await nurse.register('tablet');
  const schedule = await nurse.call('patient_dose_schedule', {
    p_patient: seedId('patient PATIENT'),
    p_hours: 12,
  });
  const next = schedule?.find(({ status }) => status === 'SCHEDULED')?.dose_id ?? '';
  const given = { p_dose: next, p_given: true, p_at: new Date().toISOString(), p_reason: null };
  const isSecond = async (route: Route) => {
    await nurse.call('administer_dose', given);
    await route.continue();
  };
  await page.route('**/rpc/record_dose', isSecond, { times: 1 });
  const later = page.getByRole('region', { name: "Plus tard aujourd'hui" });
  await button(later, 'Pris').last().click();
  // Tonight's isn't taken by a slip.
  const early = page.getByRole('dialog', { name: 'Déjà pris ?' });
  await expect(early).toContainText(/Cette prise est prévue à \d\d:\d\d/);
  await button(early, 'Pris').click();
  await says('Cette prise est déjà enregistrée.');
  // Nobody takes what the nurse has recorded for her own tap.
  await expect(later).toContainText("Quelqu'un d'autre a noté la même prise. Si elle a été donnée deux fois");
  await expect(taken).toHaveCount(2);

  // What she feels outlives a lost page.
  const report = () => press(page, 'Signaler un effet indésirable');
  const felt = field(page, 'Que ressentez-vous ?');
  await report();
  await felt.fill('ab');
  await expect(send).toBeDisabled();
  await felt.fill('Chevilles gonflées');
  await untilWritten(page, 'Chevilles gonflées');
  // She is quicker than the list of her medicines.
  const isAsked = async (route: Route) => {
    await felt.waitFor();
    await route.continue();
  };
  await page.route('**/medication_plans?*', isAsked, { times: 1 });
  await page.reload();
  await unlock(page);
  await report();
  await expect(felt).toHaveValue('Chevilles gonflées');
  await choice(page, 'Médicament concerné').selectOption('Amlodipine');
  await page.getByRole('radio', { name: 'Grave' }).check();
  await send.click();
  await says('Symptôme grave : contactez un professionnel maintenant');
  await press(page, 'Continuer');

  const doctor = await (await anotherPhone(browser, sandbox)).newPage();
  await enter(doctor, 'doctor');
  await open(doctor, '/pro/worklist');
  await doctor.getByRole('button', { name: /Effet indésirable déclaré/ }).click();
  await expect(
    doctor.getByText('Nsimba Makiese Grâce : Amlodipine : Chevilles gonflées', { exact: true }),
  ).toBeVisible();
  await field(doctor, 'Votre évaluation (obligatoire)').fill('Ne la reprenez pas avant de me voir');
  await press(doctor, 'Envoyer');
  await expect(doctor.getByRole('dialog')).toBeHidden();
  // She reads it where the warning leads.
  await press(page.getByRole('listitem').filter({ hasText: 'Amlodipine' }).last(), 'Consulter mon médecin');
  await press(page, 'Tshimanga Kalala Patrick');
  await says('Ne la reprenez pas avant de me voir');
  await open(doctor, `/pro/patients/${seedId('patient PATIENT')}?label=Nsimba`);
  const board = doctor.getByRole('region', { name: 'Prise des médicaments (7 jours)' });
  await expect(board.getByText('3 pris · 0 non pris', { exact: true })).toBeVisible();
  await expect(board.getByRole('img', { name: /Non pris$/ })).toHaveCount(2);
});

test('what a mother records for her child goes to the child', async ({ page }) => {
  await enter(page, 'patient');
  await open(page, `/family/${seedId('patient Nathan')}`);
  await page.getByRole('button', { name: /^Traitements/ }).click();
  await expect(page.getByText('Sulfate de zinc 20 mg').first()).toBeVisible();
  // A phone that has dropped the page doesn't show her own medicines in place of the child's.
  await page.reload();
  await unlock(page);
  await expect(page.getByText('Ilunga Nsimba Nathan')).toBeVisible();
  await expect(page.getByText('Sulfate de zinc 20 mg').first()).toBeVisible();
  await press(page, 'Pris');
  await expect(page.getByText(/· Prise$/)).toBeVisible();
  const sent = page.waitForRequest('**/rpc/report_adverse_event');
  await press(page, 'Signaler un effet indésirable');
  await field(page, 'Que ressentez-vous ?').fill('Il a vomi');
  await press(page, 'Envoyer');
  expect((await sent).postDataJSON()).toMatchObject({ p_patient: seedId('patient Nathan'), p_plan: null });
  await expect(page.getByText("N'arrêtez pas un traitement prescrit sans avis médical.")).toBeVisible();
});

/** The father records the dose that his child is to take next. */
async function fatherGives(sandbox: Sandbox): Promise<void> {
  const father = await signedInDevice(sandbox, 'christian');
  const { data } = await father.rest
    .from('medication_doses')
    .select('id')
    .eq('patient_id', seedId('patient Nathan'))
    .eq('status', 'SCHEDULED')
    .order('scheduled_at')
    .throwOnError();
  await father.call('record_dose', {
    p_dose: data[0]?.id ?? '',
    p_taken: true,
    p_taken_at: new Date().toISOString(),
    p_skip_reason: null,
    p_client_event_id: seedId('of the father'),
  });
}

test('what the father gives is no longer asked of the mother, whose page lies open', async ({
  page,
  sandbox,
}) => {
  await page.clock.install();
  await enter(page, 'patient');
  await open(page, `/medications?patient=${seedId('patient Nathan')}&acting`);
  await expect(button(page, 'Pris')).toHaveCount(1);
  await fatherGives(sandbox);
  await page.clock.runFor(61_000);
  await expect(button(page, 'Pris')).toHaveCount(0);
});

test('a mother without a network reads that the father has given the same dose', async ({
  page,
  context,
  sandbox,
}) => {
  await enter(page, 'patient');
  await open(page, `/medications?patient=${seedId('patient Nathan')}&acting`);
  await expect(button(page, 'Pris').first()).toBeVisible();
  await untilOpensOffline(page);
  await context.setOffline(true);
  await button(page, 'Pris').first().click();
  await expect(page.getByText(/Sera envoyé dès que le réseau revient/)).toBeVisible();
  await press(page, 'Signaler un effet indésirable');
  const dialog = page.getByRole('dialog');
  await choice(page, 'Médicament concerné').selectOption('Sulfate de zinc');
  await field(page, 'Que ressentez-vous ?').fill('Le visage gonfle');
  await page.getByRole('radio', { name: 'Grave' }).check();
  await expect(button(dialog, 'Urgence')).toBeInViewport();
  await expect(button(dialog, "Consulter le médecin de l'enfant")).toBeVisible();
  await press(page, 'Envoyer');
  await expect(dialog).toContainText("Pas encore envoyé : votre équipe de soins n'est pas prévenue.");
  await press(dialog, 'Continuer');
  const kept = page.getByText("Pas encore envoyé : personne n'est prévenu");
  await expect(kept).toBeVisible();
  await expect(page.getByText(/· Interruption signalée$/)).toBeVisible();
  await fatherGives(sandbox);
  await context.setOffline(false);
  await open(page, '/');
  await page.getByRole('button', { name: /^Même prise notée deux fois : Ilunga Nsimba Nathan/ }).click();
  await expect(
    page.getByText(/^Sulfate de zinc 20\smg, .*Quelqu'un d'autre a noté la même prise/),
  ).toBeVisible();
  await press(page, "J'ai compris");
  await expect(page.getByText(/Quelqu'un d'autre/)).toBeHidden();
  await expect(kept).toBeHidden();
});
