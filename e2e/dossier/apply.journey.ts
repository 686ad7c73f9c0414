import type { BrowserContext, Page } from '@playwright/test';
import type { Sandbox } from '../../sandbox/server';
import { decide, newDevice } from '../../sandbox/test_client';
import { choice, field, fill, part, photograph, photographBeside, press } from '../filling_in';
import { readStoredFiles } from '../platform/stored_files';
import { coverPage, expect, loseAnswer, open, signIn, test, unlock, untilWritten } from '../tuvela';
import {
  addDocuments,
  addExpiryDates,
  answerAsHospital,
  answerAsInsurer,
  answerAsNurse,
  createAccount,
  enterAccount,
  openAccountElsewhere,
  openMailedLink,
} from './applicants';

/** Whole applications take a while to type. */
test.describe.configure({ timeout: 180_000 });

/** What the operator's page offers for a decision: one line for each row of the backend. */
async function subjects(sandbox: Sandbox, decision: string, label: string): Promise<string[]> {
  const reply = await fetch(`${sandbox.url}/operator/${decision}`);
  const all: { label: string }[] = await reply.json();
  return all.map((each) => each.label).filter((each) => each.includes(label));
}

const stopped = (page: Page) => page.getByRole('alert');
const noNetwork = 'Connexion impossible. Vérifiez votre réseau puis réessayez.';
const isAt = (page: Page, location: string) =>
  expect.poll(() => new URL(page.url()).hash).toBe(`#${location}`);

async function signOut(page: Page): Promise<void> {
  const menu = page.getByRole('button', { name: 'Menu' });
  const button = page.getByRole('button', { name: 'Se déconnecter' });
  await expect(menu.or(button)).toBeVisible();
  if (await menu.isVisible()) await menu.click();
  await button.click();
  await expect(page.getByRole('button', { name: 'Commencer' })).toBeVisible();
}

/** Once the team has said yes, the application opens at home. */
async function startWorking(context: BrowserContext, sandbox: Sandbox, name: string): Promise<Page> {
  await decide(sandbox, 'approve_application', name);
  const page = await context.newPage();
  await open(page, '/');
  await unlock(page);
  await expect(page.getByRole('navigation').getByText('Accueil')).toBeVisible();
  return page;
}

test('a nurse applies across a cut network and a restart, sends a better photo, and is let in', async ({
  page,
  context,
  sandbox,
}) => {
  // She had chosen the wrong kind of account first.
  const taken = 'furaha@tuvela.test';
  await openAccountElsewhere(sandbox, taken, { account_kind: 'HOSPITAL', full_name: 'Furaha' });
  await open(page, '/sign-up/form?kind=NURSE');
  await answerAsNurse(page);
  await enterAccount(page, taken);
  await expect(stopped(page)).toContainText("Un compte d'un autre type");
  await createAccount(page, 'esperance@tuvela.test');

  const stored: string[] = [];
  context.on('response', (response) => {
    if (response.ok() && response.request().method() === 'POST' && response.url().includes('/storage/v1/'))
      stored.push(response.url());
  });
  const registration = '**/compliance-documents/**registration*';
  await context.route(registration, (route) => route.abort());
  await openMailedLink(page, sandbox);
  await unlock(page);
  await expect(stopped(page)).toHaveText(noNetwork);
  await page.close();

  await context.unroute(registration);
  const later = await context.newPage();
  await open(later, '/');
  await unlock(later);
  // The application passes by that page before it goes on sending.
  await expect.poll(() => stored).toHaveLength(3);
  await isAt(later, '/application');
  expect(await subjects(sandbox, 'accept_document', 'FURAHA')).toHaveLength(2);

  await decide(sandbox, 'correct_document', 'REGULATED_DIPLOMA', { reason: 'La photo est floue.' });
  await later.reload();
  await unlock(later);
  await later.getByRole('button', { name: /La photo est floue/ }).click();
  await photographBeside(later, 'Photo de la pièce');
  await press(later, 'Envoyer la pièce');
  await press(later, 'Envoyer pour vérification');
  const sent = later.getByText('Dossier envoyé. Vous serez notifié de la décision.');
  await expect(sent).toBeVisible();
  const elsewhere = newDevice(sandbox);
  await elsewhere.signIn('esperance@tuvela.test');
  await expect.poll(() => elsewhere.call('unread_notification_count')).toBe(0);
  await decide(sandbox, 'refuse_application', 'FURAHA', {
    reason: 'Ce diplôme est celui de quelqu’un d’autre.',
  });
  await press(later, 'Actualiser');
  await expect(later.getByText('Ce diplôme est celui')).toBeVisible();
  await expect(sent).toBeHidden();

  const working = await startWorking(context, sandbox, 'FURAHA');
  await press(working, 'Mes patients');
  await expect(working.getByText(/Ruzizi doit encore confirmer que vous y travaillez/)).toBeVisible();
  await decide(sandbox, 'suspend_application', 'FURAHA', { reason: 'Plainte en cours d’examen.' });
  await coverPage(working, true);
  await coverPage(working, false);
  await expect(working.getByText('Plainte en cours')).toBeVisible();
});

test('a hospital names its director, answers what comes back, and is let in', async ({
  page,
  context,
  sandbox,
}) => {
  await open(page, '/sign-up/form?kind=HOSPITAL');
  await answerAsHospital(page);
  await expect(stopped(page)).toContainText('Complétez les champs obligatoires');
  await fill(part(page, 'Directeur médical'), { Nom: 'paluku', Prénom: 'joël' });
  await press(page, 'Suivant');
  for (const label of ['Preuve d', 'Mandat', 'Justificatif', 'Autorisation']) await photograph(page, label);
  await press(page, 'Suivant');
  await expect(field(page, 'Jour')).toBeFocused();
  await addExpiryDates(page);
  await press(page, 'Suivant');
  await field(page, 'Nom complet du gérant (signature)').fill('Kavira Aimee');
  await choice(page, 'Fonction').selectOption('Gérant');
  await page.getByRole('checkbox', { name: /^Je certifie/ }).check();
  await createAccount(page, 'tumaini@tuvela.test');
  const verdict = { ok: false, reason: 'FIELDS_MISSING', missing: ['medical_director'] };
  const submission = '**/rpc/submit_organization_application';
  await page.route(submission, (route) => route.fulfill({ json: verdict }), { times: 1 });
  await openMailedLink(page, sandbox);
  await unlock(page);
  await expect(stopped(page)).toHaveText('À compléter : Directeur médical');

  await page.reload();
  await unlock(page);
  await expect(stopped(page)).toHaveText('À compléter : Directeur médical');
  await press(page, 'Modifier le formulaire');
  for (let step = 0; step < 4; step += 1) await press(page, 'Suivant');
  await fill(part(page, 'Directeur médical'), { Postnom: 'kambale' });
  await press(page, 'Suivant');
  await press(page, 'Suivant');
  await page.route('**/rpc/submit_organization_application', loseAnswer, { times: 1 });
  await press(page, 'Envoyer pour vérification');
  await expect(stopped(page)).toHaveText(noNetwork);
  await press(page, 'Réessayer');
  await isAt(page, '/application');
  expect(await subjects(sandbox, 'accept_document', 'Tumaini')).toHaveLength(4);
  const working = await startWorking(context, sandbox, 'Maternité Tumaini');
  await press(working, 'Déclarez vos services Pour commencer');
  await expect(working.getByRole('button', { name: 'Déclarer un service' })).toBeVisible();
});

test('an insurer signs, is opened once although an answer is lost, and corrects its file', async ({
  page,
  context,
  sandbox,
}) => {
  await openAccountElsewhere(sandbox, 'bondeko@tuvela.test', {
    account_kind: 'INSURANCE',
    full_name: 'Assurances Bondeko',
  });
  await signIn(page, 'bondeko');
  await unlock(page);
  await answerAsInsurer(page);
  await addDocuments(page, ['Preuve d', 'Preuve d', 'Mandat', 'Justificatif', 'Statut légal']);
  await expect.poll(async () => (await readStoredFiles(page)).length).toBe(4);
  await press(page, 'Suivant');
  await field(page, 'Nom complet du gérant (signature)').fill('Odette Kalala');
  await choice(page, 'Fonction').selectOption('Gérant');
  for (const box of await page.getByRole('checkbox').all()) await box.check();
  await press(page, 'Envoyer pour vérification');
  await expect(stopped(page)).toContainText('La signature doit être celle du gérant déclaré');
  await field(page, 'Nom complet du gérant (signature)').fill('KALALA  odette');

  await page.route('**/rpc/save_organization_application', loseAnswer, { times: 1 });
  await press(page, 'Envoyer pour vérification');
  await expect(stopped(page)).toHaveText(noNetwork);
  await context.setOffline(true);
  await context.setOffline(false);
  await isAt(page, '/application');
  expect(await subjects(sandbox, 'approve_application', 'Bondeko')).toHaveLength(1);

  const reason = "Le numéro d'autorisation est incomplet.";
  await decide(sandbox, 'correct_application', 'Bondeko', { reason });
  await page.reload();
  await unlock(page);
  await expect(page.getByText(reason)).toBeVisible();
  await field(page, "N° d'autorisation / agrément").fill('ARCA-77-2025');
  await press(page, 'Envoyer pour vérification');
  await expect(page.getByText('Dossier envoyé. Vous serez notifié de la décision.')).toBeVisible();
  await startWorking(context, sandbox, 'Assurances Bondeko');
});

/** A midwife saves her application with another phone. */
async function beginElsewhere(sandbox: Sandbox, email: string): Promise<void> {
  const phone = newDevice(sandbox);
  await phone.signIn(email);
  await phone.call('accept_current_legal_documents');
  await phone.call('save_professional_application', {
    p_profession: 'MIDWIFE',
    p_license_number: 'SF-1',
    p_licensing_body: null,
    p_specialty: null,
    p_zone_code: null,
    p_languages: ['fr'],
    p_details: {},
  });
}

test('two professionals on one phone: each finds her own application, and it is sent as hers', async ({
  page,
  sandbox,
}) => {
  await open(page, '/sign-up/form?kind=NURSE');
  await answerAsNurse(page);
  await createAccount(page, 'esperance@tuvela.test');
  await page.route('**/rpc/save_professional_extras', (route) => route.abort(), { times: 1 });
  await openMailedLink(page, sandbox);
  await unlock(page);
  await expect(stopped(page)).toHaveText(noNetwork);
  await signOut(page);

  await openAccountElsewhere(sandbox, 'blandine@tuvela.test', {
    account_kind: 'MIDWIFE',
    full_name: 'Blandine',
  });
  await signIn(page, 'blandine');
  await unlock(page);
  await expect(field(page, 'Nom')).toHaveValue('');
  await fill(page, { Nom: 'ngoy' });
  await untilWritten(page, 'ngoy');
  await signOut(page);
  expect(await subjects(sandbox, 'accept_document', 'FURAHA')).toHaveLength(0);

  await signIn(page, 'esperance');
  await unlock(page);
  await isAt(page, '/application');
  expect(await subjects(sandbox, 'accept_document', 'FURAHA')).toHaveLength(2);
  await signOut(page);
  await signIn(page, 'blandine');
  await unlock(page);
  await expect(field(page, 'Nom')).toHaveValue('NGOY');

  await beginElsewhere(sandbox, 'blandine@tuvela.test');
  await page.reload();
  await unlock(page);
  await expect(field(page, "Numéro d'inscription à l'ordre")).toHaveValue('SF-1');
});
