import type { Page } from '@playwright/test';
import { seedId } from '../../sandbox/engine/seed_id';
import { decide, newDevice, signedInDevice } from '../../sandbox/test_client';
import { enterReachable } from '../connect/closed_phone';
import { button, press } from '../filling_in';
import { anotherPhone, enter, expect, loseAnswer, open, test, unlock, untilWritten } from '../tuvela';

// Each is a long way on a machine that does other things too.
test.describe.configure({ timeout: 180_000 });

const freeDay = (page: Page) => page.getByRole('button', { name: /créneaux? libres?/ }).last();
const refresh = (page: Page) => page.getByRole('button', { name: 'Actualiser' }).press('Enter');
const slots = (page: Page) => page.getByRole('button', { name: /^\d\d:\d\d$/ });

const askTshimanga = (page: Page) =>
  page
    .locator('[data-holds-rows]')
    .filter({ hasText: 'Tshimanga' })
    .last()
    .getByRole('button', { name: 'Demander' });

/** At the head of her appointments, and always within reach of a thumb. */
const book = (page: Page) => button(page, 'Prendre rendez-vous').last().click();

/** Whoever has children says first for whom it is. */
const forHerself = (page: Page) => press(page, 'Pour moi');

/** Chooses a doctor and the last day of the calendar on which she is free. */
async function findSlots(page: Page, doctor: string): Promise<void> {
  await page.getByRole('button', { name: new RegExp(doctor) }).click();
  await freeDay(page).click();
  await expect(slots(page).first()).toBeVisible();
}

test('a slot that somebody else took in the meantime is gone, and one’s own isn’t taken for it', async ({
  page,
  sandbox,
  browser,
}) => {
  const other = await (await anotherPhone(browser, sandbox)).newPage();
  await enter(page, 'patient');
  await enter(other, 'paramedic');
  await open(page, '/appointment-book');
  await forHerself(page);
  await findSlots(page, 'Tshimanga');
  await open(other, '/appointment-book');
  await findSlots(other, 'Tshimanga');
  const first = (await slots(page).first().textContent()) ?? '';

  await press(other, first);
  await press(other, 'Envoyer la demande');
  await expect(other.getByText("Demande envoyée. Le médecin doit l'accepter.")).toBeVisible();
  // She doesn't follow him, and he still reads whom he will see.
  await expect(other.getByText('Tshimanga Kalala Patrick').first()).toBeVisible();

  await press(page, first);
  await page.getByRole('textbox', { name: 'Motif (facultatif)' }).fill('Toux');
  await press(page, 'Envoyer la demande');
  const refused = page.getByRole('alert');
  await expect(refused).toContainText("Ce créneau n'est plus disponible.");
  await expect(refused).toBeInViewport();
  await expect(slots(page).first()).not.toHaveText(first);

  await slots(page).first().click();
  await page.route('**/rpc/request_appointment', loseAnswer, { times: 1 });
  await press(page, 'Envoyer la demande');
  await expect(refused).toContainText('Connexion impossible');
  await press(page, 'Envoyer la demande');
  await expect(page.getByText("Demande envoyée. Le médecin doit l'accepter.")).toBeVisible();
});

test('a patient books from the home page, her doctor proposes another time, and she confirms it', async ({
  page,
  sandbox,
  browser,
}) => {
  const doctor = await (await anotherPhone(browser, sandbox)).newPage();
  await enter(doctor, 'doctor');
  await enter(page, 'patient');
  await press(page, 'Rendez-vous');
  const dressing = page.locator('[data-holds-rows]').filter({ hasText: 'Pansement de la main' });
  await expect(dressing, 'a nurse is on no list of doctors').toContainText('Ngalula Mbuyi Béatrice');
  await book(page);
  await forHerself(page);
  await page.getByRole('button', { name: /Tshimanga/ }).click();
  await freeDay(page).click();
  await slots(page).first().click();
  const reason = page.getByRole('textbox', { name: 'Motif (facultatif)' });
  await reason.fill('Toux depuis lundi');
  await untilWritten(page, 'Toux depuis lundi');
  await page.reload();
  await unlock(page);
  await freeDay(page).click();
  await slots(page).first().click();
  await expect(reason).toHaveValue('Toux depuis lundi');
  await press(page, 'Envoyer la demande');
  const mine = page.locator('[data-holds-rows]').filter({ hasText: 'Toux depuis lundi' });
  await expect(mine).toContainText('en attente du médecin');

  await open(doctor, '/pro/agenda');
  const asked = doctor.locator('[data-holds-rows]').filter({ hasText: 'Toux depuis lundi' });
  await asked.getByRole('button', { name: 'Accepter' }).click();
  await refresh(page);
  await expect(mine).toContainText('Accepté');
  const list = /appointments\?select=(\*|%2A)&/;
  await page.route(list, (route) => route.abort());
  await asked.getByRole('button', { name: 'Proposer une autre date' }).click();
  await expect(doctor.getByRole('button', { name: 'Envoyer' })).toBeDisabled();
  await doctor.getByRole('textbox', { name: 'Heure' }).fill('16:45');
  await doctor.getByRole('textbox', { name: 'Motif pour le patient' }).fill('Je suis au bloc le matin');
  await expect(doctor.getByRole('dialog')).toContainText('Nsimba Makiese Grâce');
  await doctor.route('**/rpc/propose_appointment_change', loseAnswer, { times: 1 });
  await press(doctor, 'Envoyer');
  await expect(doctor.getByRole('alert')).toContainText('Connexion impossible');
  await press(doctor, 'Envoyer');
  await expect(asked).toContainText('En attente du patient');

  // Her list still shows the first hour: nobody agrees to one that she hasn't read.
  await expect(mine).not.toContainText('16:45');
  await mine.getByRole('button', { name: 'Confirmer' }).click();
  await expect(page.getByText('Ce rendez-vous a changé entre-temps.')).toBeVisible();
  await page.unroute(list);
  await refresh(page);
  await expect(mine).toContainText('16:45');
  await expect(mine).toContainText('Acceptez-vous ?');
  await mine.getByRole('button', { name: 'Confirmer' }).click();
  await expect(mine).toContainText('Confirmé');
  await refresh(doctor);
  await expect(asked).toContainText(/À démarrer à partir de.*15:45/);

  await press(mine, 'Menu');
  await press(page, 'Écrire');
  await expect(page).toHaveURL(/#\/connect\//);
  await expect(page.getByText(/Je suis au bloc le matin/).last()).toBeVisible();

  // He has left the hospital in which he was when she booked: nobody is sent there.
  await page.route('**/rpc/my_care_doctors', async (route) => {
    const doctors: object[] = await (await route.fetch()).json();
    await route.fulfill({ json: doctors.map((each) => ({ ...each, organization: null })) });
  });
  await page.route('**/rpc/practitioner_week', async (route) => {
    const week: object[] = await (await route.fetch()).json();
    await route.fulfill({ json: week.map((each) => ({ ...each, facility: null })) });
  });
  const fever = page.locator('[data-holds-rows]').filter({ hasText: 'Fièvre depuis deux jours' });
  await open(page, '/appointments');
  await expect(fever).toContainText('Hôpital Elikya');
  await page.reload();
  await unlock(page);
  await expect(fever).toContainText('Lieu : demandez au professionnel');
});

test('a consultation at the practice is ended from the schedule, once its hour has come', async ({
  page,
  sandbox,
  browser,
}) => {
  const doctor = newDevice(sandbox);
  await doctor.signIn('doctor@tuvela.test');
  const { data } = await doctor.rest
    .from('appointments')
    .select('id')
    .eq('reason', 'Renouveler mon ordonnance');
  const hour = Date.now() + 2_000;
  await doctor.call('propose_appointment_change', {
    p_appt: data?.[0]?.id ?? '',
    p_new_start: new Date(hour).toISOString(),
    p_mode: 'IN_PERSON',
    p_reason: 'Venez maintenant',
  });
  await enter(page, 'patient');
  await expect.poll(() => Date.now()).toBeGreaterThan(hour);
  await open(page, '/appointments');
  const mine = page.locator('[data-holds-rows]').filter({ hasText: 'Renouveler mon ordonnance' });
  // She stands before him, and can still agree.
  await mine.getByRole('button', { name: 'Confirmer' }).click();
  await expect(mine).toContainText('Confirmé');

  const doctorPage = await (await anotherPhone(browser, sandbox)).newPage();
  await enter(doctorPage, 'doctor');
  await open(doctorPage, '/pro/agenda');
  const theirs = doctorPage.locator('[data-holds-rows]').filter({ hasText: 'Renouveler mon ordonnance' });
  await theirs.getByRole('button', { name: 'Terminer la consultation' }).click();
  await press(doctorPage, 'Terminer la consultation');
  await press(doctorPage, 'Terminer');
  await expect(doctorPage.getByRole('heading', { name: 'Rapport de consultation' })).toBeVisible();
  await refresh(page);
  await expect(mine).toContainText('Terminé');
});

test('a patient asks for a doctor right now, waits, and joins her or asks another one', async ({
  page,
  sandbox,
  browser,
}) => {
  const doctor = await (await anotherPhone(browser, sandbox)).newPage();
  await enterReachable(doctor, 'doctor');
  await enter(page, 'patient');
  await open(page, '/consult-now');
  await forHerself(page);
  await page.getByRole('textbox', { name: /^Motif/ }).fill('Fièvre depuis hier');
  const ask = askTshimanga(page);

  await page.route('**/rpc/request_immediate_consultation', loseAnswer, { times: 1 });
  await ask.click();
  // Nobody heard the answer, and yet she learns that the doctor has been asked.
  await expect(page.getByText('Demande envoyée. En attente de la réponse du médecin…')).toBeVisible();
  await expect(page.getByRole('alert')).toBeHidden();
  await page.reload();
  await unlock(page);
  await expect(page.getByText('Demande envoyée. En attente de la réponse du médecin…')).toBeVisible();

  // The push message renews the doctor's home page under her eyes.
  await doctor.getByRole('button', { name: /^Un patient veut vous voir maintenant Répondez/ }).click();
  // Her home page lies below, and may list it among the day's appointments too.
  const asked = doctor.locator('[data-holds-rows]').filter({ hasText: 'Fièvre depuis hier', visible: true });
  await expect(asked).toHaveCount(1);
  // The latest appointments stand first, and he has a quarter of an hour.
  await expect(asked).not.toBeInViewport();
  await press(doctor, /^Attend votre réponse : Nsimba/);
  await expect(asked).toBeInViewport();
  await asked.getByRole('button', { name: 'Refuser' }).click();
  await expect(doctor.getByRole('button', { name: 'Envoyer' })).toBeDisabled();
  await doctor.getByRole('textbox', { name: 'Motif (obligatoire)' }).fill('En consultation');
  await doctor.route('**/rpc/open_appointment_conversation', (route) =>
    route.fulfill({ status: 400, json: { code: 'P0001', message: 'FORBIDDEN' } }),
  );
  await press(doctor, 'Envoyer');
  await expect(doctor.getByText(/Votre message n'est pas arrivé/)).toBeVisible();
  await press(page, 'Choisir un autre médecin');
  await page.getByRole('textbox', { name: /^Motif/ }).fill('Fièvre et toux');
  await ask.click();
  await expect(page.getByText('Demande envoyée. En attente de la réponse du médecin…')).toBeVisible();
  const askedAgain = doctor.locator('[data-holds-rows]').filter({ hasText: 'Fièvre et toux' });
  await askedAgain.getByRole('button', { name: 'Accepter' }).click();
  await expect(page.getByText('Le médecin a accepté')).toBeVisible();
  await page.reload();
  await unlock(page);
  await press(page, 'Rejoindre la consultation');
  await expect(page).toHaveURL(/#\/teleconsult\//);
  const p_appt = page.url().split('/').at(-1) ?? '';
  const doctorsDevice = await signedInDevice(sandbox, 'doctor');
  await doctorsDevice.call('start_appointment', { p_appt });
  const tab = await page.context().newPage();
  await open(tab, '/appointments');
  await unlock(tab);
  await press(tab.locator('[data-holds-rows]').filter({ hasText: 'Fièvre et toux' }), 'Menu');
  await press(tab, 'Annuler');
  await expect(tab.getByRole('dialog')).toContainText('il ne pourrait plus en écrire le rapport');
  await tab.close();
  await doctorsDevice.call('complete_appointment', { p_appt, p_summary: 'Fièvre' });
  await page.goBack();
  // Nobody waits for an answer that has been given.
  await expect(page.getByText('La consultation est terminée.').last()).toBeVisible();
  await expect(page.getByText(/^Demande envoyée/)).toBeHidden();
});

test('who asks for a doctor right now and hears nothing can ask another one', async ({ page, sandbox }) => {
  await enter(page, 'patient');
  // Her own doctor is known by the list itself.
  await page.route('**/rpc/my_care_doctors', (route) => route.abort());
  await open(page, '/consult-now');
  await forHerself(page);
  await expect(page.getByText('Mon médecin · Médecin généraliste · Médecine générale')).toBeVisible();
  await page.unroute('**/rpc/my_care_doctors');
  await askTshimanga(page).click();
  await expect(page.getByText(/Tshimanga .* · Vidéo/)).toBeVisible();
  await press(page, 'Annuler');
  await page.route('**/rpc/cancel_appointment', loseAnswer, { times: 1 });
  await press(page, 'Annuler la demande');
  await expect(page.getByRole('alert')).toContainText('Connexion impossible');
  await press(page, 'Annuler la demande');
  await askTshimanga(page).click();
  // The doctor, whom her phone has called, reads why nobody waits.
  const doctor = await signedInDevice(sandbox, 'doctor');
  expect(await doctor.call('search_connect', { p_query: "J'ai annulé ma demande" })).toHaveLength(1);
  const waiting = page.getByText('Demande envoyée. En attente de la réponse du médecin…');
  await expect(waiting).toBeVisible();
  await open(page, '/');
  await press(page, /^Consultation immédiate demandée/);
  await expect(waiting).toBeVisible();
  await open(page, '/appointments');
  await expect(page.getByText(/Demandé/).first()).toBeVisible();
  await decide(sandbox, 'move_clock', '', { days: '1' });
  // The list that she has just seen still holds a request that has ended.
  await open(page, '/consult-now');
  await forHerself(page);
  await expect(askTshimanga(page)).toBeEnabled();
  await expect(page.getByText(/^Le médecin n'est pas disponible/)).toBeHidden();
});

test('a mother books for her child, and a day that can’t be read doesn’t look full', async ({
  page,
  sandbox,
}) => {
  await enter(page, 'patient');
  await open(page, '/family');
  await page.getByRole('button', { name: /Daniella \d/ }).click();
  await book(page);
  await expect(page.getByRole('banner').getByText(/Daniella/)).toBeVisible();
  await page.getByRole('button', { name: /Bope Mwadi Félicien/ }).click();
  await expect(page.getByText("Ce médecin n'a pas encore publié ses jours de consultation.")).toBeVisible();
  await press(page, 'Changer');
  await page.getByRole('radio', { name: 'Par nom' }).check();
  await page.getByRole('textbox', { name: 'Nom du médecin' }).fill('sarah');
  await press(page, 'Rechercher');
  await expect(page.getByRole('button', { name: /Tshimanga/ })).toBeHidden();
  await page.getByRole('button', { name: /Mukendi Ilunga Sarah/ }).click();
  await expect(page.getByRole('radio', { name: 'Vidéo' })).toBeHidden();
  await expect(page.getByRole('radio', { name: 'Audio' })).toBeChecked();

  await page.route('**/rpc/available_slots', (route) => route.abort());
  await freeDay(page).click();
  await expect(page.getByText(/Connexion impossible/)).toBeVisible();
  await expect(page.getByText('Aucun créneau libre ce jour-là.')).toBeHidden();
  await page.unroute('**/rpc/available_slots');
  await press(page, 'Réessayer');
  await slots(page).first().click();
  await press(page, 'Envoyer la demande');
  await expect(page.getByText("Demande envoyée. Le médecin doit l'accepter.")).toBeVisible();
  await expect(page).toHaveURL(/#\/family\//);
  await open(page, '/appointments');
  const hers = page
    .locator('[data-holds-rows]')
    .filter({ hasText: /Pour .*Daniella · Mukendi Ilunga Sarah/ });
  await expect(hers).toContainText('Audio · Demandé');
  await press(hers, 'Menu');
  await press(page, 'Annuler');
  await press(page, 'Annuler le rendez-vous');
  await expect(hers).toContainText('Audio · Annulé');
  const doctor = await signedInDevice(sandbox, 'sarah');
  expect(await doctor.call('search_connect', { p_query: "J'ai annulé le rendez-vous" })).toHaveLength(1);

  // Right now is no other child's turn either, also after a reload.
  await press(page, 'Consultation immédiate');
  await press(page, /^Pour .*Nathan/);
  await page.reload();
  await unlock(page);
  await expect(page.getByRole('banner')).toContainText('Pour Ilunga Nsimba Nathan');
  const sent = page.waitForRequest('**/rpc/request_immediate_consultation');
  await askTshimanga(page).click();
  expect((await sent).postDataJSON()).toMatchObject({ p_patient: seedId('patient Nathan') });
  await expect(page.getByText(/^Demande envoyée\. En attente/)).toBeVisible();
});

test('who has no general doctor chooses one first, and books once she has been asked', async ({ page }) => {
  await enter(page, 'midwife');
  await open(page, '/appointments');
  await book(page);
  await press(page, 'Plus tard');
  await expect(page).toHaveURL(/#\/appointments$/);
  await book(page);
  await press(page, 'Choisir maintenant');
  await expect(page).toHaveURL(/#\/choose-doctor$/);
  await page
    .locator('[data-holds-rows]')
    .filter({ hasText: 'Tshimanga' })
    .getByRole('button', { name: 'Demander' })
    .click();
  await press(page, 'Envoyer la demande');
  await expect(page.getByText('En attente de la réponse du médecin')).toBeVisible();
  // As long as it is being sent the form holds its page.
  await expect(page.getByRole('dialog')).toBeHidden();
  await page.goBack();
  await book(page);
  await expect(page).toHaveURL(/#\/appointment-book$/);
});
