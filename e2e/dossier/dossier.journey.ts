import type { Page } from '@playwright/test';
import type { Sandbox } from '../../sandbox/server';
import { decide, newDevice } from '../../sandbox/test_client';
import { choice, field, fill, photographBeside, press } from '../filling_in';
import { anotherPhone, enter, expect, open, signIn, test, unlock } from '../tuvela';
import { openAccountElsewhere } from './applicants';

/** By the keyboard's road; a finger pulls the page down. */
const refresh = (page: Page) => page.getByRole('button', { name: 'Actualiser' }).press('Enter');

const degree = 'REGULATED_DIPLOMA_OR_LICENSE';

/** The nurse has renewed her degree, and the team can't read the photo. */
async function askForBetterDegree(sandbox: Sandbox): Promise<void> {
  const phone = newDevice(sandbox);
  const { data } = await phone.signIn('nurse@tuvela.test');
  const path = `${data.user?.id}/degree.jpg`;
  await phone.storage.from('compliance-documents').upload(path, new Blob(['photo'], { type: 'image/jpeg' }));
  await phone.call('submit_professional_credential', {
    p_requirement_code: degree,
    p_document_path: path,
    p_number: null,
    p_expires_on: null,
  });
  await decide(sandbox, 'correct_document', degree, { reason: 'La photo est floue.' });
}

test('a nurse reads what must be corrected, sends a better photo, and is let in again', async ({
  page,
  sandbox,
}) => {
  await askForBetterDegree(sandbox);
  await signIn(page, 'nurse');
  await unlock(page);
  await expect(page.getByText('Corrections demandées')).toBeVisible();
  await expect(page.getByText('La photo est floue.').first()).toBeVisible();
  // There is nothing to go back to until she is let in.
  await expect(page.getByRole('button', { name: 'Retour' })).toBeHidden();

  await press(page, 'Envoyer pour vérification');
  await expect(page.getByRole('alert')).toHaveText("Déposez d'abord toutes les pièces demandées ci-dessus.");
  await press(page, '1 pièce à envoyer');
  await page.getByRole('button', { name: /^Diplôme ou licence.*À corriger/ }).click();
  await photographBeside(page, 'Photo de la pièce');
  const uploads: string[] = [];
  page.on('request', (request) => {
    if (request.method() === 'POST' && request.url().includes('/object/compliance-documents/'))
      uploads.push(request.url());
  });
  await page.route('**/rpc/submit_professional_credential', (route) => route.abort(), { times: 1 });
  await press(page, 'Envoyer la pièce');
  await expect(page.getByRole('alert').last()).toContainText('Connexion impossible');
  await press(page, 'Envoyer la pièce');
  await expect(page.getByText('Déposée — en vérification')).toBeVisible();
  expect(uploads).toHaveLength(1);
  await expect(page.getByRole('alert')).toBeHidden();
  await press(page, 'Envoyer pour vérification');
  await expect(page.getByText('Dossier envoyé. Vous serez notifié de la décision.')).toBeVisible();
  const license = page.getByRole('group', { name: "Numéro d'inscription à l'ordre" });
  await expect(license).toContainText('ONI-20917');

  await decide(sandbox, 'approve_application', 'NURSE');
  // The phone had dropped the page; the way on must be there all the same.
  await page.reload();
  await unlock(page);
  await press(page, 'Commencer');
  await expect(page.getByRole('navigation').getByText('Accueil')).toBeVisible();
});

/** Everything that an imaging centre needs to be checked, but for the manager's signature. */
async function fileAsImagingCentre(sandbox: Sandbox, email: string) {
  await openAccountElsewhere(sandbox, email, { account_kind: 'LABORATORY', full_name: 'Imagerie Salama' });
  const phone = newDevice(sandbox);
  await phone.signIn(email);
  await phone.call('accept_current_legal_documents');
  const { org_id: p_org } = await phone.call('save_organization_application', {
    p_org: null,
    p_type: 'IMAGING_CENTER',
    p_legal_name: 'Imagerie Salama',
    p_zone_code: 'CD-KN-LIM',
    p_address: null,
    p_phone: null,
    p_registration_number: null,
    p_details: {
      authorization_number: '77',
      authorization_authority: 'Ministère de la Santé publique',
      acronym: 'IMS',
      analyses: ['Scanner'],
      agreement: 'Hôpital Elikya',
    },
  });
  const readApplications = async () => (await phone.call('my_organization_applications')) ?? [];
  const [application] = await readApplications();
  for (const { code, has_expiry } of application?.documents ?? []) {
    const path = `${p_org}/${code}.jpg`;
    await phone.storage.from('compliance-documents').upload(path, new Blob(['p'], { type: 'image/jpeg' }));
    await phone.call('submit_facility_license', {
      p_org_id: p_org,
      p_requirement_code: code,
      p_document_path: path,
      p_number: null,
      p_expires_on: has_expiry ? '2099-01-01' : null,
    });
  }
  return readApplications;
}

test('an imaging centre beside a laboratory keeps its own file, and its manager signs it', async ({
  page,
  sandbox,
}) => {
  const readApplications = await fileAsImagingCentre(sandbox, 'imagerie@tuvela.test');
  await signIn(page, 'imagerie');
  await unlock(page);
  await expect(page.getByRole('radio', { name: "Centre d'imagerie" })).toBeChecked();
  await field(page, 'Sigle').fill('');
  await press(page, 'Enregistrer');
  await expect(page.getByRole('alert')).toHaveText('À compléter : Statut, Gérant');
  await expect(choice(page, 'Statut')).toBeFocused();
  await choice(page, 'Statut').selectOption('Privé');
  await press(page, 'Enregistrer');
  await expect(page.getByRole('alert')).toHaveText('À compléter : Gérant');
  await press(page, 'Indiquer les responsables');
  const manager = page.getByRole('region', { name: 'Gérant' });
  await fill(manager, { Nom: 'salama', Prénom: 'ruth', 'Numéro de téléphone': '0991234569' });
  await press(page, 'Enregistrer');
  await press(page, 'Modifier les responsables');
  await expect(field(manager, 'Nom')).toHaveValue('SALAMA');
  await fill(manager, { Postnom: 'mbuyi' });
  await press(page, 'Retour');
  await press(page, 'Rester');
  await press(page, 'Enregistrer');
  await expect(page.getByText('SALAMA MBUYI Ruth')).toBeVisible();

  const [saved, ...others] = await readApplications();
  expect(others).toEqual([]);
  expect(saved).toMatchObject({
    type: 'IMAGING_CENTER',
    details: { agreement: 'Hôpital Elikya', analyses: ['Scanner'] },
  });
  await page.reload();
  await unlock(page);
  await expect(field(page, 'Nom officiel')).toHaveValue('Imagerie Salama');
  // Nothing that was told once goes by being erased, and nobody is left to believe it.
  await field(page, 'Sigle').fill('');
  await press(page, 'Enregistrer');
  await expect(page.getByText('Ce que vous avez effacé est resté')).toBeVisible();
  await expect(field(page, 'Sigle')).toHaveValue('IMS');

  await press(page, 'Envoyer pour vérification');
  await field(page, 'Nom complet du gérant (signature)').fill('Salama Ruth');
  await expect(page.getByRole('button', { name: 'Signer' })).toBeDisabled();
  await page.getByRole('checkbox', { name: /^Je certifie/ }).check();
  await press(page, 'Signer');
  await expect(page.getByText('Dossier envoyé. Vous serez notifié de la décision.')).toBeVisible();
  // Nobody changes what is being checked, and reads that it was saved.
  await expect(page.getByRole('group', { name: 'Type de structure' })).toContainText("Centre d'imagerie");
  await expect(page.getByRole('radio', { name: "Centre d'imagerie" })).toBeHidden();
  await expect(page.getByText('Envoyé — en attente de vérification')).toBeAttached();
});

test('a hospital declares a midwife, who confirms on her own phone', async ({ page, browser, sandbox }) => {
  await enter(page, 'hospital');
  await open(page, '/application');
  await press(page, 'Déclarer un membre du personnel');
  await choice(page, 'Profession').selectOption('Sage-femme');
  await field(page, "Numéro d'inscription à l'ordre").last().fill('SF-KC-0000');
  await press(page, 'Envoyer la demande');
  await expect(page.getByRole('alert')).toContainText('Aucun professionnel validé');
  await field(page, "Numéro d'inscription à l'ordre").last().fill('SF-KC-0356');
  await press(page, 'Envoyer la demande');
  await expect(page.getByText(/SF-KC-0356.*En attente du professionnel/)).toBeVisible();

  const hers = await (await anotherPhone(browser, sandbox)).newPage();
  await enter(hers, 'midwife');
  await open(hers, '/application');
  await press(hers, 'À confirmer par vous : 1');
  await press(hers, 'Accepter');
  await expect(hers.getByRole('button', { name: /^À confirmer par vous/ })).toBeHidden();
  await refresh(page);
  await expect(page.getByText(/SF-KC-0356.*Confirmé/)).toBeVisible();
});

const readsOf = (page: Page, procedure: string) => ({
  fail: () => page.route(`**/rpc/${procedure}`, (route) => route.abort()),
  succeed: () => page.unroute(`**/rpc/${procedure}`),
});

test('a file that cannot be read is never shown as an empty one', async ({ page }) => {
  await enter(page, 'doctor');
  const application = readsOf(page, 'my_professional_application');
  const workplaces = readsOf(page, 'my_affiliations');
  await application.fail();
  await workplaces.fail();
  await open(page, '/application');
  await expect(page.getByRole('alert')).toContainText('Connexion impossible');
  await application.succeed();
  await press(page, 'Réessayer');
  await expect(page.getByText('CNOM-11482')).toBeVisible();

  await expect(page.getByRole('alert')).toContainText('Connexion impossible');
  await expect(page.getByText('Aucun établissement inscrit sur Tuvela.')).toBeHidden();
  await workplaces.succeed();
  await press(page, 'Réessayer');
  await expect(page.getByText('Hôpital Elikya')).toBeVisible();
});

test('a doctor whom nobody has asked for yet is led to the times that she has left open', async ({
  page,
}) => {
  await enter(page, 'emmanuel');
  await open(page, '/pro/agenda');
  await press(page, 'Ouvrir mon dossier');
  await expect(page.getByRole('checkbox', { name: 'Au cabinet' })).toBeFocused();
});
