import type { Page } from '@playwright/test';
import { seedDeclarationId } from '../../sandbox/facility/staff/seeds';
import { signedInDevice } from '../../sandbox/test_client';
import { seedHospitalId, seedWardId } from '../../sandbox/workspace/ward_seeds';
import { fill, press } from '../filling_in';
import { anotherPhone, enter, expect, loseAnswer, open, test, unlock, untilWritten } from '../tuvela';

// Several people work on phones of their own.
test.describe.configure({ timeout: 180_000 });
test.use({ actionTimeout: 20_000 });

/** Hands in the first paper that is still missing. */
async function handIn(page: Page): Promise<void> {
  await page.getByRole('button', { name: 'Déposer' }).first().click();
  const chooser = page.waitForEvent('filechooser');
  await press(page, 'Fichier PDF ou image');
  const scan = { name: 'Scan.PDF', mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.4\n') };
  await (await chooser).setFiles(scan);
  await page.getByRole('dialog').getByRole('button', { name: 'Déposer' }).click();
  await expect(page.getByRole('dialog')).toBeHidden();
}

test('a nurse is declared, handed her papers in, approved, and finds her ward until she is suspended', async ({
  page: manager,
  sandbox,
  browser,
}) => {
  await enter(manager, 'hospital');
  await open(manager, '/facility?tab=staff');
  await press(manager, 'Déclarer');
  await press(manager, 'Enregistrer');
  await expect(manager.getByText('Nom et prénom obligatoires.')).toHaveCount(2);
  await fill(manager, { Nom: 'tshibola', 'Post-nom': 'kanku', Prénom: 'solange', Téléphone: '812' });
  await press(manager, 'Enregistrer');
  await expect(manager.getByRole('alert')).toContainText('Numéro de téléphone invalide');
  await fill(manager, { Téléphone: '' });
  await manager.getByLabel('Catégorie professionnelle').selectOption('Infirmier / infirmière');
  await manager.getByLabel('Service de rattachement').selectOption('Médecine interne');
  await manager.route('**/rpc/save_staff_declaration', loseAnswer, { times: 1 });
  await press(manager, 'Enregistrer');
  await expect(manager.getByRole('alert')).toContainText('Connexion impossible');
  await press(manager, 'Enregistrer');
  await expect(manager.getByRole('heading', { name: 'TSHIBOLA KANKU Solange' })).toBeVisible();

  await press(manager, 'Soumettre');
  const refusal = manager.getByRole('dialog', { name: 'Soumission impossible' });
  await expect(refusal).toContainText("Pièce d'identité, Diplôme, Inscription à l'ordre professionnel");
  await press(manager, "Compléter d'abord");
  const missing = manager.getByText(/^Manquant/);
  await missing.first().waitFor();
  const expected = await missing.count();
  for (let papers = 1; papers <= 3; papers++) {
    await handIn(manager);
    await expect(missing).toHaveCount(expected - papers);
  }
  await press(manager, 'Soumettre');
  await expect(manager.getByText('3 pièces à vérifier')).toBeVisible();
  await press(manager, 'Approuver');
  await expect(manager.getByText(/^Approbation interne de l'établissement/)).toBeVisible();
  const invitation = (await manager.getByText(/^Code d'invitation\s: /).textContent()) ?? '';

  const nurse = await (await anotherPhone(browser, sandbox)).newPage();
  await enter(nurse, 'solange');
  await open(nurse, '/my-staff-declarations');
  await fill(nurse, { "Code d'invitation": invitation.split(': ')[1] ?? '' });
  await press(nurse, 'Valider');
  await expect(nurse.getByText('Déclaration rejointe : Hôpital Elikya')).toBeVisible();
  await nurse.getByRole('button', { name: /^Hôpital Elikya/ }).click();
  await expect(nurse.getByText('Accès au service actif')).toBeVisible();
  await expect(nurse.getByRole('button', { name: 'Suspendre' })).toBeHidden();
  await open(nurse, '/pro');
  const ward = nurse.getByText('Médecine interne');
  await expect(ward).toBeVisible();
  await open(nurse, `/pro/department/${seedWardId}`);
  const patient = nurse.getByText('Lelo Mavungu Irène');
  await expect(patient).toBeVisible();

  const setStatus = async (action: string) => {
    await press(manager, action);
    await fill(manager, { 'Motif (les accès professionnels sont adaptés automatiquement)': 'Enquête' });
    await press(manager, 'OK');
    await expect(manager.getByRole('dialog')).toBeHidden();
  };
  await setStatus('Suspendre');
  await nurse.reload();
  await unlock(nurse);
  await expect(nurse.getByText(/^Ce service ne vous est plus ouvert/)).toBeVisible();
  await expect(nurse.getByRole('button', { name: /^Second facteur requis/ })).toBeVisible();
  await expect(patient).toBeHidden();
  await open(nurse, '/pro');
  await expect(nurse.getByRole('button', { name: /^Mes tâches/ })).toBeVisible();
  await expect(ward).toBeHidden();
  await setStatus('Réactiver');
  await open(nurse, `/pro/department/${seedWardId}`);
  await expect(patient).toBeVisible();
});

test('a facility asks for a paper of its own, moves a colleague, and closes a traineeship', async ({
  page,
}) => {
  await enter(page, 'hospital');
  await open(page, '/facility?tab=settings');
  await press(page, 'Ajouter une règle interne');
  const dialog = page.getByRole('dialog');
  await fill(dialog, { Intitulé: 'Ra' });
  await press(page, 'Enregistrer');
  await expect(dialog).toContainText('Écrivez au moins 3 caractères.');
  await fill(dialog, { Intitulé: 'Radio des poumons' });
  await dialog.getByRole('checkbox', { name: 'Infirmier / infirmière' }).check();
  await press(page, 'Enregistrer');
  await page.getByRole('button', { name: /^Radio des poumons \*/ }).click();
  await dialog.getByRole('checkbox', { name: 'Active' }).uncheck();
  await press(page, 'Enregistrer');
  await expect(page.getByRole('button', { name: /^Radio des poumons .*désactivée/ })).toBeVisible();

  // A figure opens the people whom it counts.
  await page.getByRole('tab', { name: "Vue d'ensemble" }).click();
  const tile = page.getByRole('button', { name: 'Personnel approuvé' }).first();
  const count = Number.parseInt((await tile.textContent()) ?? '', 10);
  await tile.click();
  await expect(page.getByRole('radio', { name: 'Approuvé' })).toBeChecked();
  await expect(page.getByRole('tabpanel', { name: 'Personnel' }).getByRole('listitem')).toHaveCount(count);
  // Whom the facility has only confirmed is listed too, and once alone after she was declared.
  await page.getByRole('radio', { name: 'Tous' }).check({ force: true });
  const colleague = page.getByRole('button', { name: /^Zola Nlandu Florence/i });
  await colleague.click();
  // Without it she would lose her ward once she is approved.
  await expect(page.getByLabel('Service de rattachement')).toHaveValue(seedWardId);
  await press(page, 'Enregistrer');
  await expect(page.getByRole('heading', { name: 'ZOLA NLANDU Florence' })).toBeVisible();
  await press(page, 'Retour');
  await expect(colleague).toHaveCount(1);
  await expect(colleague).toContainText('ZOLA');
  await page.getByRole('radio', { name: 'Approuvé' }).check({ force: true });
  await fill(page, { 'Nom, référence, numéro professionnel': 'onic-20418' });
  await page.getByRole('button', { name: /^KABONGO MUTOMBO Clarisse/ }).click();
  await press(page, 'Mouvement');
  await press(page, 'OK');
  await expect(dialog).toContainText('Ce champ est obligatoire.');
  await page.getByLabel('Nouveau service').selectOption('Urgences');
  await press(page, 'OK');
  await press(page, 'Départ / fin');
  await fill(dialog, { 'Motif (les accès professionnels sont adaptés automatiquement)': 'Fin de contrat' });
  await press(page, 'OK');
  await expect(page.getByText(/ • ENDED • .*Fin de contrat/)).toBeVisible();
  const moved = page.getByText(/ • TRANSFER • Urgences/);
  await expect(moved).toBeVisible();
  await untilWritten(page, 'onic-20418');
  await page.reload();
  await unlock(page);
  await expect(moved).toBeVisible();
  await press(page, 'Retour');
  await expect(page.getByRole('radio', { name: 'Approuvé' })).toBeChecked();
  await expect(page.getByLabel('Nom, référence, numéro professionnel')).toHaveValue('onic-20418');

  await page.getByRole('tab', { name: 'Stagiaires' }).click();
  await page.getByRole('button', { name: /^MAKELA/ }).click();
  await press(page, 'Clôturer le stage');
  await expect(dialog).toContainText("L'attestation peut être délivrée une fois la période terminée.");
  await fill(dialog, { 'Évaluation administrative': 'Assidue' });
  await dialog.getByRole('checkbox').check();
  await press(page, 'Clôturer');
  await expect(dialog.getByRole('alert')).toContainText("L'attestation peut être délivrée");
  await dialog.getByRole('checkbox').uncheck();
  await press(page, 'Clôturer');
  await expect(page.getByText('Évaluation : Assidue')).toBeVisible();
  await press(page, 'Retour');
  await press(page, 'Déclarer un stagiaire');
  await expect(page.getByLabel('Superviseur responsable *')).toBeVisible();
  await page.getByRole('group', { name: 'Fin *' }).getByLabel('Jour').fill('1');
  await page.getByRole('group', { name: 'Fin *' }).getByLabel('Mois').selectOption('janvier');
  await page.getByRole('group', { name: 'Fin *' }).getByLabel('Année').fill('2020');
  await expect(page.getByText('La fin précède le début.')).toBeVisible();
});

test('a manager reads before she approves that somebody else has used the code of an invitation', async ({
  page,
  sandbox,
}) => {
  const manager = await signedInDevice(sandbox, 'pascaline');
  const p_declaration = seedDeclarationId('Odette');
  const { invite_code } = await manager.call('staff_declaration_detail', { p_declaration });
  const somebodyElse = await signedInDevice(sandbox, 'solange');
  await somebodyElse.call('claim_staff_invitation', { p_code: invite_code ?? '' });
  await enter(page, 'hospital');
  await open(page, `/facility/staff/${p_declaration}`);
  const warning = 'Le compte relié porte un autre nom : Tshibola Kanku Solange.';
  await expect(page.getByText(warning).first()).toBeVisible();
  // Beside the button, wherever the page is scrolled to.
  const approval = page.getByRole('contentinfo').filter({ hasText: 'Approuver' });
  await expect(approval).toContainText(warning);
});

test('a nurse takes a hospital off her profile, and her work there ends once that is saved', async ({
  page,
  sandbox,
}) => {
  const manager = await signedInDevice(sandbox, 'pascaline');
  const worksThere = async () =>
    (await manager.call('org_staff', { p_org: seedHospitalId })).some(({ full_name }) =>
      full_name?.endsWith('Clarisse'),
    );
  await enter(page, 'clarisse');
  await open(page, '/application');
  await press(page, /^Spécialités, formation/);
  await page.getByRole('button', { name: 'Ajouter un autre établissement' }).click();
  await page.getByLabel(/^Nom de l'établissement/).fill('Mwinda');
  await page.getByRole('button', { name: /^Hôpital général Mwinda/ }).click();
  await page
    .getByRole('button', { name: /^Retirer/ })
    .first()
    .click();
  expect(await worksThere()).toBe(true);
  await press(page, 'Enregistrer');
  await expect(page.getByText('Profil professionnel enregistré.')).toBeVisible();
  expect(await worksThere()).toBe(false);
});
