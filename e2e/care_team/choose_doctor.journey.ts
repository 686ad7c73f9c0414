import type { Browser, Page } from '@playwright/test';
import type { Sandbox } from '../../sandbox/server';
import { decide, newDevice } from '../../sandbox/test_client';
import { openAccountElsewhere } from '../dossier/applicants';
import { field, press } from '../filling_in';
import { anotherPhone, enter, expect, loseAnswer, open, signIn, test, unlock, untilWritten } from '../tuvela';

/** A patient who has just signed up, and hasn't told yet where she lives. */
async function openNewPatient(sandbox: Sandbox): Promise<void> {
  const email = 'ruth@tuvela.test';
  await openAccountElsewhere(sandbox, email, { account_kind: 'PATIENT', full_name: 'Mbuyi Ruth' });
  const device = newDevice(sandbox);
  await device.signIn(email);
  await device.call('accept_current_legal_documents');
  await device.call('create_patient_profile_v2', {
    p_date_of_birth: '1996-03-08',
    p_sex: 'FEMALE',
    p_last_name: 'MBUYI',
    p_middle_name: null,
    p_first_name: 'Ruth',
    p_nationality_code: 'CD',
    p_phone: null,
    p_zone_code: null,
    p_address_detail: null,
    p_address_line: null,
    p_emergency_name: 'Mbuyi Jean',
    p_emergency_relation: null,
    p_emergency_phone: null,
    p_emergency_address: null,
  });
  await decide(sandbox, 'verify_identity', email);
}

/** Her card stands far down on the home page, and is read once it comes near. */
async function findsGeneralDoctor(page: Page): Promise<void> {
  await page.getByRole('heading', { name: 'Mes médecins' }).scrollIntoViewIfNeeded();
  const card = page
    .getByRole('listitem')
    .filter({ hasText: 'Tshimanga Kalala PatrickMédecin généraliste • Médecine générale' });
  await expect(card).toBeVisible();
}

async function enterAsDoctor(browser: Browser, sandbox: Sandbox, account: string): Promise<Page> {
  const page = await (await anotherPhone(browser, sandbox)).newPage();
  await enter(page, account);
  await open(page, '/pro-follow-requests');
  return page;
}

async function ask(page: Page, doctor: string): Promise<void> {
  await field(page, /^Nom, spécialité/).fill(doctor);
  await expect(page.getByText('1 médecin')).toBeVisible();
  await press(page, 'Demander');
}

const send = (page: Page) => press(page, 'Envoyer la demande');

test('a new patient chooses her general doctor, who accepts', async ({ page, browser, sandbox }) => {
  await openNewPatient(sandbox);
  await signIn(page, 'ruth');
  await unlock(page);
  await expect(page).toHaveURL(/#\/choose-doctor$/);
  await press(page, 'Me proposer un médecin généraliste');
  await expect(page.getByText(/^Renseignez d'abord votre adresse/)).toBeVisible();

  await ask(page, 'patrick générale');
  await field(page, 'Message au médecin (facultatif)').fill('Suivi de ma tension');
  // She is asked once, although nobody hears of it.
  await page.route('**/rpc/request_doctor_follow', loseAnswer, { times: 1 });
  await send(page);
  await expect(page.getByRole('alert')).toContainText('Connexion impossible');
  await send(page);
  await expect(page.getByText('Demande envoyée : le médecin vous répondra.')).toBeVisible();
  await expect(page.getByText('En attente de la réponse du médecin')).toHaveCount(1);
  await expect(page.getByRole('button', { name: /^Demande envoyée/ })).toBeDisabled();
  // Another phone that doesn't know of it yet asks again.
  await page.route('**/rpc/my_follow_requests', (route) => route.fulfill({ json: [] }));
  await page.reload();
  await unlock(page);
  await ask(page, 'patrick générale');
  await send(page);
  await expect(page.getByRole('alert')).toContainText('Une demande attend déjà la réponse de ce médecin.');
  await page.unroute('**/rpc/my_follow_requests');
  await page.getByRole('dialog').getByRole('button', { name: 'Annuler' }).click();
  await page.goBack();
  await expect(page.getByRole('button', { name: /^Médecin généraliste : demande envoyée/ })).toBeVisible();

  const doctor = await enterAsDoctor(browser, sandbox, 'doctor');
  await expect(doctor.getByText('« Suivi de ma tension »')).toHaveCount(2);
  await doctor.getByRole('button', { name: 'Accepter' }).first().click();
  await field(doctor, 'Message au patient (facultatif)').fill('Venez lundi.');
  await doctor.getByRole('dialog').getByRole('button', { name: 'Accepter' }).click();
  await expect(doctor.getByText('Votre réponse : Venez lundi.')).toBeVisible();
  await press(doctor, /^Mes patients/);
  await expect(doctor.getByRole('button', { name: /Mbuyi Ruth/i })).toBeVisible();

  // She is told to book, and comes here; after a reload it is still with him.
  await open(page, '/choose-doctor');
  await press(page, 'Prendre rendez-vous');
  await expect(page.getByText("2. Choisissez le jour et l'heure")).toBeVisible();
  await untilWritten(page, 'Tshimanga Kalala Patrick');
  await page.reload();
  await unlock(page);
  await expect(page.getByText("2. Choisissez le jour et l'heure")).toBeVisible();
  await expect(page.getByText('Tshimanga Kalala Patrick').first()).toBeVisible();
  await open(page, '/');
  await page.getByRole('button', { name: 'Actualiser' }).press('Enter');
  await findsGeneralDoctor(page);
  await expect(page.getByRole('button', { name: /^Médecin généraliste/ })).toBeHidden();
  await press(page, 'Écrire');
  await expect(page).toHaveURL(/#\/connect\/.+/);
  await field(page, 'Votre message').fill('Bonjour docteur');
  await press(page, 'Envoyer');
  await open(doctor, '/connect');
  await expect(doctor.getByRole('button', { name: /Mbuyi Ruth/i })).toBeVisible();
});

test('a specialist needs a mission, and a request can be taken back until she answers', async ({
  page,
  browser,
  sandbox,
}) => {
  await enter(page, 'nurse');
  await open(page, '/choose-doctor');
  await page.getByRole('radio', { name: 'Spécialiste' }).check();
  await ask(page, 'cardiologie');
  const mission = field(page, 'Mission : motif de la demande (obligatoire)');
  await mission.fill('  douleur  ');
  await send(page);
  await expect(page.getByText('Décrivez la mission (10 caractères au moins).')).toBeVisible();
  await mission.fill("douleur à l'effort");
  await send(page);

  const doctor = await enterAsDoctor(browser, sandbox, 'sarah');
  await press(doctor, 'Refuser');
  const decline = doctor.getByRole('dialog').getByRole('button', { name: 'Refuser' });
  await field(doctor, 'Motif (obligatoire)').fill(' à ');
  await expect(decline).toBeDisabled();
  await field(doctor, 'Motif (obligatoire)').fill('Agenda complet');

  await page.getByRole('button', { name: 'Annuler' }).first().click();
  await expect(page.getByText(/Annulée$/)).toBeVisible();
  await decline.click();
  await expect(doctor.getByRole('alert')).toContainText("Cette demande n'attend plus de réponse.");
  await press(doctor, 'Annuler');
  await expect(doctor.getByText('Annulée par le patient')).toBeVisible();
  await expect(doctor.getByRole('button', { name: 'Accepter' })).toBeHidden();
});

test('a patient takes the general doctor who is proposed near her', async ({ page }) => {
  await enter(page, 'paramedic');
  await press(page, 'Mon espace santé');
  await press(page, 'Me proposer un médecin généraliste');
  await press(page, 'Accepter');
  await expect(page.getByText('Médecin ajouté : il apparaît dans « Mes médecins ».')).toBeVisible();
  await findsGeneralDoctor(page);
  await expect(page.getByRole('button', { name: /^Choisissez votre médecin généraliste/ })).toBeHidden();
});
