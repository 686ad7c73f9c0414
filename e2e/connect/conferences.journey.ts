import type { Browser, Page } from '@playwright/test';
import type { Sandbox } from '../../sandbox/server';
import { choice, fill, press } from '../filling_in';
import { anotherPhone, enter, expect, loseAnswer, open, test, unlock, untilWritten } from '../tuvela';

async function onPhoneOf(account: string, browser: Browser, sandbox: Sandbox): Promise<Page> {
  const page = await (await anotherPhone(browser, sandbox)).newPage();
  await enter(page, account);
  return page;
}

const says = (page: Page, text: string | RegExp) =>
  expect(page.getByText(text).filter({ visible: true }).first()).toBeVisible();

/** Opens what the newest notification of that text leads to. */
async function follow(page: Page, text: RegExp): Promise<void> {
  await open(page, '/notifications');
  await page.getByRole('button', { name: text }).first().click();
}

async function invite(page: Page, search: string, name: RegExp): Promise<void> {
  await fill(page, { 'Nom, spécialité…': search });
  await page.getByRole('checkbox', { name }).check();
  await press(page, 'Inviter (1)');
}

async function startConference(page: Page, subject: string): Promise<void> {
  await open(page, '/case-conferences');
  await press(page, 'Nouvelle concertation');
  await fill(page, { 'Sujet (ex. complication après une chirurgie)': subject });
  await expect(page.getByRole('button', { name: 'Créer et inviter' })).toBeDisabled();
  await press(page, 'Choisir');
  await invite(page, 'annie', /Lukusa Mwamba Annie/);
}

async function askPatient(page: Page, name: RegExp): Promise<void> {
  await press(page, 'Ajouter un patient (accord)');
  await expect(page.getByRole('button', { name: "Demander l'accord" })).toBeDisabled();
  const label = await page.getByRole('option', { name }).textContent();
  await choice(page, 'Patient').selectOption(label);
  await fill(page, { 'Pourquoi (montré au patient)': 'Maux de tête depuis un mois' });
  await press(page, "Demander l'accord");
  await says(page, 'Demande envoyée au patient.');
}

test('a case conference, from the invitation to the patient’s no', async ({
  page: doctor,
  browser,
  sandbox,
}) => {
  await enter(doctor, 'doctor');
  await startConference(doctor, 'Céphalées rebelles');
  await untilWritten(doctor, 'Céphalées rebelles');
  await doctor.reload();
  await unlock(doctor);
  await press(doctor, 'Nouvelle concertation');
  await expect(doctor.getByRole('checkbox', { name: /Annie/ })).toBeChecked();
  await doctor.route('**/rpc/create_case_conference', loseAnswer, { times: 1 });
  await press(doctor, 'Créer et inviter');
  await expect(doctor.getByRole('alert')).toContainText('Connexion impossible');
  await press(doctor, 'Créer et inviter');
  await expect(doctor).toHaveURL(/#\/connect\/[\w-]+$/);
  await press(doctor, 'Retour');
  await expect(doctor.getByRole('heading', { name: 'Céphalées rebelles' })).toHaveCount(1);
  await askPatient(doctor, /Grâce/);

  const colleague = await onPhoneOf('annie', browser, sandbox);
  await follow(colleague, /invitent à discuter/);
  await expect(colleague.getByRole('heading', { name: 'Céphalées rebelles' })).toBeVisible();
  await expect(colleague.getByRole('button', { name: 'Clôturer' })).toHaveCount(0);
  await press(colleague, 'Dossiers présentés');
  await says(colleague, "En attente de l'accord du patient");

  const patient = await onPhoneOf('patient', browser, sandbox);
  await follow(patient, /montrer votre dossier à des confrères/);
  await says(patient, 'Maux de tête depuis un mois');
  const [no, yes] = await Promise.all(
    ['Refuser', "J'accepte"].map((name) => patient.getByRole('button', { name }).boundingBox()),
  );
  expect([no?.width, no?.height, no?.y]).toEqual([yes?.width, yes?.height, yes?.y]);
  await press(patient, 'Refuser');
  await says(patient, 'Refusé');

  await press(colleague, 'Retour');
  await press(colleague, 'Dossiers présentés');
  await says(colleague, 'Refusé par le patient');
  await follow(doctor, /Le patient refuse de montrer/);
  await expect(doctor.getByRole('heading', { name: 'Céphalées rebelles' })).toBeVisible();
});

// Four phones take their time on a machine that does other things too.
test.describe.configure({ timeout: 180_000 });

test('a yes, the record read, taken back and refused; and nobody else gets near it', async ({
  page: doctor,
  browser,
  sandbox,
}) => {
  await enter(doctor, 'doctor');
  await startConference(doctor, 'Avis neurologique');
  await press(doctor, 'Créer et inviter');
  await expect(doctor).toHaveURL(/#\/connect\/[\w-]+$/);
  const discussion = new URL(doctor.url()).hash.slice(1);
  await press(doctor, 'Retour');
  await askPatient(doctor, /Grâce/);

  const patient = await onPhoneOf('patient', browser, sandbox);
  await follow(patient, /montrer votre dossier à des confrères/);
  await press(patient, "J'accepte");
  await says(patient, 'Accepté');

  const colleague = await onPhoneOf('annie', browser, sandbox);
  let reads = 0;
  colleague.on('request', (request) => {
    if (request.method() === 'POST' && request.url().endsWith('/conference_patient_records')) reads += 1;
  });
  await open(colleague, '/case-conferences');
  await press(colleague, 'Dossiers présentés');
  await says(colleague, /^Nsimba .* Grâce · 34 ans · F · O\+$/);
  await colleague.reload();
  await unlock(colleague);
  await expect(colleague.getByText(/34 ans/)).toHaveCount(0);
  expect(reads).toBe(1);

  await press(colleague, 'Dossiers présentés');
  await says(colleague, /34 ans/);
  await open(patient, '/records/privacy');
  await press(patient, 'Mes accords pour une concertation');
  await press(patient, 'Retirer mon accord');
  await says(patient, 'Refusé');
  // He comes back to the record that he has left open.
  await colleague.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await says(colleague, 'Accord retiré');
  await expect(colleague.getByText(/34 ans/)).toHaveCount(0);

  await open(patient, '/records/consultations');
  await press(patient, 'Qui a consulté quoi');
  await expect(patient.getByText('Lukusa Mwamba Annie — a lu le dossier en concertation')).toHaveCount(2);
  await expect(patient.getByText('refusé', { exact: true })).toHaveCount(1);

  const stranger = await onPhoneOf('nurse', browser, sandbox);
  await open(stranger, '/case-conferences');
  await says(stranger, "Aucune concertation pour l'instant.");
  await open(stranger, '/conference-consents');
  await says(stranger, 'Aucune demande.');
  await open(stranger, discussion as '/connect');
  await says(stranger, /^Vous n'avez plus accès à cette conversation/);

  await press(doctor, 'Clôturer');
  await fill(doctor, { 'Conclusion (facultatif)': 'IRM demandée.' });
  await press(doctor, 'Continuer');
  await says(doctor, 'Clôturée');
  await expect(doctor.getByRole('button', { name: 'Inviter' })).toHaveCount(0);
  await press(doctor, 'Discussion');
  await says(doctor, 'Conclusion : IRM demandée.');
});

test('two people meet by video, and more are told that it can’t be done', async ({ page: doctor }) => {
  await enter(doctor, 'doctor');
  await startConference(doctor, 'Réunion');
  await press(doctor, 'Créer et inviter');
  // As long as it is being sent the form holds its page.
  await expect(doctor).toHaveURL(/#\/connect\/[\w-]+$/);
  await press(doctor, 'Retour');
  await press(doctor, 'Lancer la visioconférence');
  await expect(doctor).toHaveURL(/#\/call\/[\w-]+\?video=1$/);
  await press(doctor, 'Raccrocher');
  await press(doctor, 'Inviter');
  await invite(doctor, 'félicien', /Félicien/);
  await expect(doctor.getByRole('listitem').filter({ hasText: 'Félicien' }).last()).toBeVisible();
  await press(doctor, 'Lancer la visioconférence');
  await says(doctor, "Cette opération n'a pas pu être effectuée. Veuillez réessayer.");
});

test('the sheet in which colleagues are found is pulled as high as one needs it', async ({ page }) => {
  await enter(page, 'doctor');
  await open(page, '/case-conferences');
  await press(page, 'Nouvelle concertation');
  await press(page, 'Choisir');
  await expect(page.getByRole('checkbox').first()).toBeVisible();
  const phone = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: { x: number; y: number }[]) =>
    phone.send('Input.dispatchTouchEvent', { type, touchPoints });
  const pull = async (from: number, to: number) => {
    await touch('touchStart', { x: 180, y: from });
    for (let step = 1; step <= 10; step += 1) {
      await touch('touchMove', { x: 180, y: from + ((to - from) * step) / 10 });
    }
    await touch('touchEnd');
  };
  const heights = async () => Math.round((await page.getByRole('dialog').boundingBox())?.height ?? 0);
  const screen = page.viewportSize()?.height ?? 0;
  expect(await heights()).toBe(Math.round(screen * 0.85));
  await pull(400, 100);
  await expect.poll(heights).toBe(screen - 48);
  await pull(70, screen - 10);
  await expect.poll(heights).toBe(Math.round(screen * 0.25));
});
