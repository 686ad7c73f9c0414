import type { Page } from '@playwright/test';
import { seedId } from '../../sandbox/engine/seed_id';
import { oncologyPatientId } from '../../sandbox/oncology/patient_seeds';
import { signedInDevice } from '../../sandbox/test_client';
import { button, choice, fill, press } from '../filling_in';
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

// Each is a long way on a machine that does other things too.
test.describe.configure({ timeout: 180_000 });
test.use({ actionTimeout: 20_000 });

/** Chooses an answer of the question with that label. */
const choose = (page: Page, question: string | RegExp, answer: string) =>
  page.getByRole('group', { name: question }).getByRole('radio', { name: answer, exact: true }).check();

test('a questionnaire leads to a free hour of a specialist, and to a centre for the examination', async ({
  page,
}) => {
  await enter(page, 'patient');
  await open(page, '/oncology');
  await press(page, 'Évaluation des risques');
  await press(page, /^Mes seins/);
  const guidance = page.getByRole('button', { name: "Voir l'orientation" });
  await choose(page, 'Quel âge avez-vous ?', 'Moins de 40 ans');
  await choose(page, /une boule/, 'Oui');
  await expect(guidance).toBeDisabled();
  await choose(page, /cancer du sein \?$/, 'Non');
  await page.getByRole('checkbox', { name: 'Ajouter le résultat à mon dossier' }).check();
  await guidance.click();
  await expect(page.getByText(/^Montrez ce changement à un médecin/)).toBeVisible();
  await expect(page.getByText('Ajouté à votre dossier oncologique (déclaré).')).toBeVisible();

  await press(page, 'Consulter un spécialiste');
  await press(page, 'Oncologie médicale');
  await page.reload();
  await unlock(page);
  await expect(page.getByRole('heading', { name: 'Oncologie médicale' })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Complet' })).toBeDisabled();
  await press(page, 'Prendre rendez-vous');
  await press(page, 'Pour moi');
  await expect(page.getByRole('main').getByText('Kiala Mbemba Divine')).toBeVisible();
  await page
    .getByRole('button', { name: /créneaux? libres?/ })
    .last()
    .click();
  await page
    .getByRole('button', { name: /^\d\d:\d\d$/ })
    .first()
    .click();
  await press(page, 'Envoyer la demande');
  await expect(page.getByText("Demande envoyée. Le médecin doit l'accepter.")).toBeVisible();

  await open(page, '/oncology/exams');
  await expect(page.getByText('Centre d’imagerie Nuru')).toBeVisible();
  await open(page, '/oncology/record');
  await expect(page.getByRole('region', { name: 'Questionnaires ajoutés (déclaré)' })).toContainText(
    'Mes seins',
  );
});

test('what is marked stays marked in every list, and a sheet outlives a reload', async ({ page }) => {
  await enter(page, 'patient');
  await open(page, '/oncology/education');
  await fill(page, { "Rechercher (ex. sein, col de l'utérus)": 'mamelon' });
  await expect(page.getByRole('button', { name: /chimiothérapie/ })).toBeHidden();
  // A list that can't be read again takes away nothing that is being read.
  await page.route('**/rpc/onco_published', (route) => route.abort());
  await press(page, /^Les signes du cancer du sein/);
  await press(page, 'Ajouter aux favoris');
  await expect(page.getByRole('button', { name: 'Retirer des favoris' })).toBeEnabled();
  await expect(page.getByRole('heading', { name: 'Les signes du cancer du sein' })).toBeVisible();
  await page.unroute('**/rpc/onco_published');
  await page.reload();
  await unlock(page);
  await expect(page.getByRole('heading', { name: 'Les signes du cancer du sein' })).toBeVisible();
  const source = page.getByRole('link', { name: /who\.int/ });
  await expect(source).toHaveAttribute('rel', /noopener/);
  await open(page, '/oncology/education');
  await page.getByRole('tab', { name: 'Favoris' }).click();
  await expect(page.getByRole('button', { name: /^Les signes du cancer du sein/ })).toBeVisible();
  await page.getByRole('tab', { name: 'Glossaire' }).click();
  await expect(page.getByText(/^Contenus en cours de validation/)).toBeVisible();
});

test('an organisation is asked for help once, and its answer is read from the notification', async ({
  page,
  sandbox,
  browser,
}) => {
  const member = await (await anotherPhone(browser, sandbox)).newPage();
  await enter(page, 'patient');
  await open(page, '/oncology/support');
  await page
    .locator('[data-holds-rows]')
    .filter({ hasText: 'Lisungi Cancer' })
    .getByRole('button', { name: 'Demander un accompagnement' })
    .click();
  await page.getByRole('checkbox').check();
  await expect(button(page, 'Envoyer la demande')).toBeDisabled();
  await fill(page, {
    'Téléphone où vous joindre': '+243 0810 000 000',
    'Message (facultatif)': 'Le matin',
  });
  await page.route('**/rpc/onco_support_request', loseAnswer, { times: 1 });
  await press(page, 'Envoyer la demande');
  await expect(page.getByRole('alert')).toContainText('Connexion impossible');
  await press(page, 'Envoyer la demande');
  await expect(page.getByText(/^Demande envoyée\./)).toBeVisible();

  await enter(member, 'nurse');
  await open(member, '/notifications');
  await press(member, /demande votre soutien/);
  await press(member, /^Lisungi Cancer/);
  const request = member.locator('[data-holds-rows]').filter({ hasText: 'Nsimba Makiese Grâce' });
  await expect(request).toHaveCount(1);
  await expect(request.getByRole('link', { name: '+243810000000' })).toBeVisible();
  await request.getByRole('button', { name: 'Refuser' }).click();
  await press(member, 'Valider');
  await expect(member.getByRole('alert')).toContainText("Merci d'indiquer un motif.");
  await press(member, 'Annuler');
  await request.getByRole('button', { name: 'Accepter' }).click();
  await fill(member, { 'Message au patient': 'Venez jeudi à 9 h.' });
  await press(member, 'Valider');
  await expect(request).toContainText('acceptée');

  await open(page, '/notifications');
  await press(page, /demande de soutien a reçu une réponse/);
  await expect(page.getByRole('tab', { name: 'Mes demandes' })).toHaveAttribute('aria-selected', 'true');
  await expect(page.getByText(/Venez jeudi à 9 h\.$/)).toBeVisible();
});

test('a strong side effect waits for the network, says that nobody knows, and reaches the care team once', async ({
  page,
  context,
  sandbox,
  browser,
}) => {
  await enter(page, 'rachel');
  await open(page, '/oncology/treatment');
  await press(page, 'Déclarer un effet');
  // The weakest fever sends her to the hospital before anything is sent.
  await choose(page, 'Fièvre, frissons', 'Légère');
  await expect(page.getByText("Allez à l'hôpital maintenant")).toBeInViewport();
  await choose(page, 'Fièvre, frissons', 'Aucune');
  await choose(page, 'Douleurs', 'Forte');
  await fill(page, { 'Autre chose à signaler (facultatif)': 'Depuis minuit' });
  await untilWritten(page, 'Depuis minuit');
  await untilOpensOffline(page);
  await context.setOffline(true);
  await page.reload();
  await unlock(page);
  await press(page, 'Déclarer un effet');
  await expect(
    page.getByRole('group', { name: 'Douleurs' }).getByRole('radio', { name: 'Forte' }),
  ).toBeChecked();
  await press(page, 'Envoyer');
  const waits = page.getByText("Pas encore envoyé : personne n'est prévenu");
  await expect(waits).toBeVisible();
  await expect(page.getByText(/^N'attendez pas le réseau\s: appelez votre équipe/)).toBeVisible();
  await open(page, '/');
  const reminder = page.getByRole('button', { name: /1 effet indésirable.*n'est pas prévenue\. Appelez-la/ });
  await page.route('**/rpc/onco_side_effect_report', loseAnswer, { times: 1 });
  await reminder.click();
  await expect(waits).toBeVisible();
  const lost = page.waitForRequest('**/rpc/onco_side_effect_report');
  await context.setOffline(false);
  await lost;
  await expect(waits).toBeHidden({ timeout: 30_000 });
  await expect(page.getByText('Douleurs : Forte')).toHaveCount(1);

  const doctor = await (await anotherPhone(browser, sandbox)).newPage();
  await enter(doctor, 'divine');
  await open(doctor, '/notifications');
  await press(doctor, /Alerte clinique/);
  const why = doctor.getByText(/^Pourquoi.*Effet indésirable fort\s: Douleurs/);
  await expect(why.filter({ visible: true }), 'her page lies above the list of alerts').toHaveCount(1);

  // What to do with a fever stands there after the message has gone.
  await press(page, 'Déclarer un effet');
  await choose(page, 'Fièvre, frissons', 'Légère');
  await press(page, 'Envoyer');
  await expect(page.getByText('Fièvre, frissons : Légère')).toBeVisible();
  await page.reload();
  await unlock(page);
  await expect(page.getByText("Allez à l'hôpital maintenant")).toBeInViewport();
});

test('whoever hasn’t been told what there is to report can still write, and gets the list later', async ({
  page,
}) => {
  await enter(page, 'rachel');
  await page.route('**/rpc/onco_treatment_view', (route) => route.abort());
  await open(page, '/oncology/treatment');
  await press(page, 'Déclarer un effet');
  await fill(page, { 'Autre chose à signaler (facultatif)': 'Je tremble' });
  await expect(page.getByRole('button', { name: 'Envoyer' })).toBeEnabled();
  const again = page.getByRole('button', { name: 'Réessayer' });
  await expect(again).toBeVisible();
  await page.unroute('**/rpc/onco_treatment_view');
  await again.click();
  await expect(page.getByRole('group', { name: 'Fatigue' })).toBeVisible();
  await expect(page.getByLabel('Autre chose à signaler (facultatif)')).toHaveValue('Je tremble');
});

test('who has a cancer that stands only in a report finds it, also before the consultation was ended', async ({
  page,
  sandbox,
  browser,
}) => {
  const doctor = await (await anotherPhone(browser, sandbox)).newPage();
  await enter(doctor, 'doctor');
  await open(doctor, `/teleconsult/${seedId('appointment 12')}`);
  await press(doctor, 'Rédiger le rapport');
  await fill(doctor, { Diagnostic: 'Leucémie aiguë' });
  await press(doctor, 'Signer');
  await doctor.getByRole('dialog').getByRole('button', { name: 'Signer' }).click();
  await expect(doctor.getByText('Rapport signé : il est figé et versé au dossier.')).toBeVisible();

  await enter(page, 'patient');
  const about = `patient=${seedId('patient Nathan')}&acting`;
  await open(page, `/oncology/record?${about}`);
  await expect(page.getByText('1 autre(s) diagnostic(s) sans code : voir le dossier complet.')).toBeVisible();
  await press(page, 'Ouvrir mon dossier complet');
  await expect(page.getByText('Leucémie aiguë')).toBeVisible();
  await open(page, `/records/consultations?${about}`);
  await page.getByRole('button', { name: 'Rapport du médecin' }).first().click();
  await expect(page.getByText('Leucémie aiguë')).toBeVisible();
});

test('a sheet that was entered in error leaves the record of its patient', async ({
  page,
  sandbox,
  browser,
}) => {
  const doctor = await (await anotherPhone(browser, sandbox)).newPage();
  await enter(doctor, 'doctor');
  await open(doctor, `/pro/patients/${oncologyPatientId}`);
  await press(doctor, 'Oncologie');
  await press(doctor, 'Ajouter une fiche');
  await press(doctor, 'Enregistrer');
  await expect(doctor.getByRole('alert')).toContainText('Remplissez les champs marqués *.');
  await fill(doctor, { 'Localisation du cancer *': 'Foie' });
  await doctor.route('**/rpc/onco_diagnosis_save', loseAnswer, { times: 1 });
  await press(doctor, 'Enregistrer');
  await expect(doctor.getByRole('alert')).toContainText('Connexion impossible');
  await press(doctor, 'Enregistrer');
  await expect(doctor.getByText('Foie', { exact: true })).toHaveCount(1);

  await enter(page, 'rachel');
  await open(page, '/oncology/record');
  await expect(page.getByText('Foie', { exact: true })).toBeVisible();
  await press(doctor, 'Modifier : Foie');
  await press(doctor, 'Saisie erronée : retirer');
  await expect(doctor.getByText('Sein gauche', { exact: true })).toBeVisible();
  await expect(doctor.getByText('Foie', { exact: true })).toBeHidden();
  await page.getByRole('button', { name: 'Actualiser' }).press('Enter');
  await expect(page.getByText('Foie', { exact: true })).toBeHidden();
});

test('a patient reads of a session that is moved, and that a treatment which was stopped has none', async ({
  page,
  sandbox,
  browser,
}) => {
  await enter(page, 'doctor');
  await open(page, `/pro/patients/${oncologyPatientId}`);
  await press(page, 'Oncologie');
  await page
    .getByRole('button', { name: /prévue/ })
    .first()
    .click();
  await press(page, /\d\d:\d\d$/);
  await fill(page, { Heure: '10:15' });
  await press(page, 'OK');
  await expect(
    page.getByText(/^Votre séance du .* à 08:30 est déplacée\. Nouvelle date\s: .* à 10:15/),
  ).toBeVisible();
  // She hears of it also where the doctor never learnt that it was moved.
  await page.route('**/rpc/onco_session_save', loseAnswer, { times: 1 });
  await press(page, 'Enregistrer');
  await expect(page.getByRole('alert')).toContainText('Connexion impossible');
  await press(page, 'Retour');
  await press(page, 'Quitter');
  await page.getByRole('button', { name: /à 10:15.*prévue/ }).click();
  await expect(page.getByText(/^Votre séance du .* à 08:30 est déplacée\. .* à 10:15/)).toBeVisible();
  await press(page, 'Enregistrer');
  await expect(page.getByText('Séance déplacée : le message est envoyé.')).toBeVisible();

  const patient = await (await anotherPhone(browser, sandbox)).newPage();
  await enter(patient, 'rachel');
  await open(patient, '/oncology/treatment');
  await expect(patient.getByText('Nouvelle date', { exact: true })).toBeVisible();
  await open(patient, '/connect');
  await press(patient, /Tshimanga Kalala Patrick/);
  await expect(patient.getByText(/^Votre séance du .* est déplacée/)).toBeVisible();

  // The same of a cancelled one.
  const last = page.getByRole('button', { name: /(prévue|annulée).*Elikya/ }).last();
  await last.click();
  await choice(page, 'Statut').selectOption('annulée');
  await page.route('**/rpc/onco_session_save', loseAnswer, { times: 1 });
  await press(page, 'Enregistrer');
  await expect(page.getByRole('alert')).toContainText('Connexion impossible');
  await press(page, 'Retour');
  await press(page, 'Quitter');
  await expect(last).toContainText('annulée');
  await last.click();
  await expect(page.getByText(/^Votre séance est annulée\s: .* à 08:30, heure de Kinshasa\.$/)).toBeVisible();
  await press(page, 'Enregistrer');
  await expect(page.getByText('Séance annulée : le message est envoyé.')).toBeVisible();

  await press(page, 'Modifier : Chimiothérapie avant chirurgie');
  await choice(page, 'Statut').selectOption('arrêté');
  const colleague = await signedInDevice(sandbox, 'divine');
  await colleague.call('onco_session_save', {
    p_plan: seedId('treatment plan Rachel CHEMOTHERAPY'),
    p_id: null,
    p: {
      scheduled_at: new Date(new Date(Date.now() + 9 * 86_400_000).setHours(13, 45)).toISOString(),
      place: '',
      notes: '',
      status: 'SCHEDULED',
    },
  });
  await press(page, 'Enregistrer');
  await expect(page.getByText('Traitement arrêté : le message est envoyé.')).toBeVisible();
  await expect(page.getByRole('button', { name: /prévue/ })).toHaveCount(0);
  await expect(
    patient.getByText(
      /est arrêté\. Ne venez plus à ces séances\s: .* à 10:15.*\s; .* à 13:45, heure de Kinshasa\.$/,
    ),
  ).toBeVisible();
  await open(patient, '/oncology/treatment');
  await expect(patient.getByText(/^annulée/)).toHaveCount(3);
});

test('what a colleague has changed meanwhile is only overwritten by who knows it', async ({
  page,
  sandbox,
}) => {
  await enter(page, 'doctor');
  await open(page, `/pro/patients/${oncologyPatientId}`);
  await press(page, 'Oncologie');
  await press(page, 'Modifier : Chirurgie du sein');
  await fill(page, { 'Intitulé *': 'Tumorectomie' });

  const colleague = await signedInDevice(sandbox, 'divine');
  const look = { p_patient: oncologyPatientId, p_purpose: 'Suivi' };
  const planned = async () => (await colleague.call('onco_record_view', look)).plans?.at(-1);
  await colleague.call('onco_plan_save', {
    p_patient: oncologyPatientId,
    p_id: (await planned())?.id ?? '',
    p: {
      modality: 'SURGERY',
      title: 'Chirurgie du sein',
      description: 'Après la quatrième séance',
      status: 'PLANNED',
      start_on: null,
      end_on: null,
    },
  });
  await press(page, 'Enregistrer');
  await expect(page.getByRole('alert')).toContainText('Un confrère a changé cette saisie entre-temps.');
  expect(await planned()).toMatchObject({ title: 'Chirurgie du sein' });
  await press(page, 'Enregistrer');
  await expect(page.getByText('Tumorectomie', { exact: true })).toBeVisible();
  expect(await planned()).toMatchObject({ title: 'Tumorectomie' });
  expect((await planned())?.description ?? null).toBeNull();
});

test('what a mother asks for her child stays about her child, also after a reload', async ({
  page,
  sandbox,
}) => {
  await enter(page, 'patient');
  await open(page, `/family/${seedId('patient Nathan')}`);
  await press(page, /^Traitement contre le cancer/);
  await press(page, 'Urgence');
  await expect(page.getByRole('switch', { name: "C'est pour moi" })).not.toBeChecked();
  await page.goBack();
  await press(page, 'Déclarer un effet');
  await fill(page, { 'Autre chose à signaler (facultatif)': 'Il ne mange plus' });
  await press(page, 'Envoyer');
  await expect(page.getByText(/Il ne mange plus$/)).toBeVisible();
  await open(page, `/oncology/support?patient=${seedId('patient Nathan')}&acting`);
  await page.getByRole('button', { name: 'Demander un accompagnement' }).first().click();
  await fill(page, { 'Téléphone où vous joindre': '+243810000000' });
  await page.getByRole('checkbox').check();
  await press(page, 'Envoyer la demande');
  await expect(page.getByText(/^Demande envoyée\./)).toBeVisible();

  const member = await signedInDevice(sandbox, 'rachel');
  const organisation = seedId('support Basi Elongo');
  const [request] = (await member.call('onco_support_inbox', { p_org: organisation })) ?? [];
  expect(request?.contact_name).toBe('Ilunga Nsimba Nathan');
  const answer = { p_id: request?.id ?? '', p_status: 'ACCEPTED', p_note: 'Nous vous appelons.' } as const;
  await member.call('onco_support_respond', answer);

  await open(page, '/notifications');
  await press(page, /demande de soutien pour Ilunga Nsimba Nathan/);
  await page.reload();
  await unlock(page);
  await expect(page.getByText('Ilunga Nsimba Nathan')).toBeVisible();
  await expect(page.getByText(/Nous vous appelons\.$/)).toBeVisible();
  await press(page, 'Retour');
  await press(page, 'Consultation spécialisée');
  await press(page, 'Oncologie médicale');
  await press(page, 'Prendre rendez-vous');
  await expect(page.getByRole('banner')).toContainText('Ilunga Nsimba Nathan');
});
