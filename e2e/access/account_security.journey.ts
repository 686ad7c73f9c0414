import { decide, newestMessage } from '../../sandbox/test_client';
import { field, press, pressInMenu } from '../filling_in';
import { enter, expect, loseAnswer, open, signIn, test, unlock } from '../tuvela';

test('a new number is proven by the code of an SMS', async ({ page, sandbox }) => {
  await enter(page, 'patient');
  await open(page, '/identity/account');
  await page.getByRole('button', { name: 'Changer de numéro' }).tap();
  await page.getByLabel('Numéro de téléphone').fill('082 000 11 22');
  await page.getByRole('button', { name: 'Recevoir un code par SMS' }).tap();
  await expect(page.getByText('Code envoyé au numéro se terminant par 122.')).toBeVisible();
  const { code } = await newestMessage(sandbox);
  // She has read it in another application, and the phone has dropped the page.
  await page.reload();
  await unlock(page);
  await page.getByRole('button', { name: 'Changer de numéro' }).tap();
  // The message takes its time; asking again too soon doesn't make its code worthless.
  await page.getByRole('button', { name: 'Changer de numéro ou renvoyer' }).tap();
  await page.getByRole('button', { name: 'Recevoir un code par SMS' }).tap();
  await expect(page.getByRole('alert')).toHaveText('Patientez une minute avant de demander un nouveau code.');
  const typed = page.getByLabel('Code à 6 chiffres');
  await typed.fill(code === '000000' ? '111111' : '000000');
  await page.getByRole('button', { name: 'Valider' }).tap();
  await expect(page.getByRole('alert')).toHaveText('Code incorrect. Essais restants : 4.');
  await typed.fill(code);
  await page.route('**/rpc/verify_phone_otp', loseAnswer, { times: 1 });
  await page.getByRole('button', { name: 'Valider' }).tap();
  await expect(page.getByText('+243820001122')).toBeVisible();
});

test('a lost number is a case for an agent, who asks back and is answered', async ({ page, sandbox }) => {
  await enter(page, 'patient');
  await open(page, '/identity/account');
  const lost = page.getByRole('button', { name: "J'ai perdu l'accès à mon ancien numéro" });
  await lost.tap();
  await page.getByRole('textbox', { name: 'Votre message' }).fill('Ancien numéro : 081 000 44 55');
  const send = page.getByRole('button', { name: 'Envoyer' });
  await page.route('**/rpc/request_account_recovery', loseAnswer, { times: 1 });
  await send.tap();
  await expect(page.getByRole('alert')).toContainText('Connexion impossible');
  await send.tap();
  await expect(page.getByText("Demande en cours d'examen")).toBeVisible();
  await expect(lost).toBeDisabled();

  await decide(sandbox, 'ask_recovery_details', '081 000 44 55', { note: 'Où vous êtes-vous inscrite ?' });
  await page.getByRole('button', { name: 'Actualiser' }).press('Enter');
  await page.getByRole('button', { name: 'Répondre' }).tap();
  await expect(page.getByRole('dialog')).toContainText('Où vous êtes-vous inscrite ?');
  await page.getByLabel('Votre réponse').fill('À Goma');
  await page.route('**/rpc/cancel_account_recovery', loseAnswer, { times: 1 });
  await send.tap();
  await expect(page.getByRole('alert')).toContainText('Connexion impossible');
  await send.tap();
  await expect(page.getByText("Demande en cours d'examen")).toBeVisible();
  await expect(page.getByRole('button', { name: 'Répondre' })).toBeHidden();
  await decide(sandbox, 'ask_recovery_details', 'À Goma');

  await page.getByRole('button', { name: 'Annuler' }).tap();
  await expect(page.getByText('Demande annulée')).toHaveCount(2);
  await lost.tap();
  await send.tap();
  await expect(lost).toBeDisabled();
  await decide(sandbox, 'ask_recovery_details', '');
  await page.getByRole('button', { name: 'Actualiser' }).press('Enter');
  await page.getByRole('button', { name: 'Répondre' }).tap();
  await page.getByLabel('Votre réponse').fill('En 2026');
  await decide(sandbox, 'approve_recovery', '');
  await send.tap();
  await expect(page.getByRole('alert')).toContainText('Un agent a décidé entre-temps');
});

test('how the check of an identity and a change of name have ended is told where no notification does', async ({
  page,
  sandbox,
}) => {
  await enter(page, 'doctor');
  await open(page, '/identity');
  await expect(page.getByRole('button', { name: 'Continuer' })).toBeVisible();
  await open(page, '/personal-info');
  await page.getByRole('button', { name: 'Demander une modification du nom' }).tap();
  await page.getByRole('dialog').getByLabel(/^Nom/).fill('Tshimanga Neuf');
  await page.getByLabel('Motif de la demande').fill('Mariage');
  await page.getByRole('button', { name: 'Envoyer la demande' }).tap();
  await expect(page.getByText('en cours de vérification')).toBeVisible();
  await decide(sandbox, 'refuse_name_change', 'Tshimanga');
  await decide(sandbox, 'expire_identity', 'Tshimanga');
  await page.reload();
  await unlock(page);
  const refused = page.getByText("« TSHIMANGA NEUF KALALA Patrick » n'a pas été accepté");
  await expect(refused).toBeVisible();
  await page.getByRole('button', { name: "J'ai compris" }).tap();
  await expect(refused).toBeHidden();

  await open(page, '/');
  await page.getByRole('button', { name: 'Mon identité : Expiré' }).tap();
  await expect(page.getByText("Votre pièce d'identité a expiré.")).toBeVisible();
  await page.goBack();
  await expect(page.getByRole('button', { name: 'Mon identité' })).toBeHidden();
});

test('a doctor whose file was sent back because of her name asks for the right one', async ({
  page,
  sandbox,
}) => {
  const reason = 'Le nom diffère de celui du diplôme.';
  await decide(sandbox, 'correct_application', 'Mukendi Ilunga Sarah', { reason });
  await signIn(page, 'sarah');
  await unlock(page);
  await expect(page.getByText(reason)).toBeVisible();
  await pressInMenu(page, 'Informations personnelles');
  await press(page, 'Demander une modification du nom');
  await field(page.getByRole('dialog'), 'Nom').fill('Mukendi Kanku');
  await field(page, 'Motif de la demande').fill('Comme sur mon diplôme');
  await press(page, 'Envoyer la demande');
  await expect(page.getByText('en cours de vérification')).toBeVisible();
  await decide(sandbox, 'accept_name_change', 'MUKENDI KANKU');
  await page.reload();
  await unlock(page);
  await expect(page.getByText('Votre nouveau nom a été accepté.')).toBeVisible();
});

test('a name that was accepted stands at home and in the profile at once', async ({ page, sandbox }) => {
  await enter(page, 'patient');
  await open(page, '/personal-info');
  await press(page, 'Demander une modification du nom');
  await field(page, 'Prénom').fill('Gracia');
  await field(page, 'Motif de la demande').fill('Comme sur ma carte');
  await press(page, 'Envoyer la demande');
  await expect(page.getByText('en cours de vérification')).toBeVisible();
  await open(page, '/profile');
  await expect(page.getByRole('heading', { name: 'Nsimba Makiese Grâce' })).toBeVisible();
  await decide(sandbox, 'accept_name_change', 'Gracia');
  await open(page, '/');
  await expect(page.getByText('NSIMBA MAKIESE Gracia').filter({ visible: true })).toBeVisible();
  await open(page, '/profile');
  await expect(page.getByRole('heading', { name: 'NSIMBA MAKIESE Gracia' })).toBeVisible();
});
