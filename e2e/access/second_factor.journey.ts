import { totpCode } from '../../sandbox/engine/auth/totp';
import { decide } from '../../sandbox/test_client';
import { coverPage, enter, expect, open, test, unlock } from '../tuvela';

test('a doctor confirms her sign-ins with an authenticator application', async ({ page, sandbox }) => {
  await enter(page, 'doctor');
  const toConfirm = page.getByRole('button', { name: /^Second facteur requis/ });
  await toConfirm.tap();
  const code = page.getByLabel('Code à 6 chiffres');
  const verify = page.getByRole('button', { name: 'Vérifier' });
  await expect(page.getByRole('img', { name: /Code QR/ })).toBeVisible();
  const secret = (await page.getByText(/^[A-Z2-7]{32}$/).textContent()) ?? '';

  // The authenticator application lies over this one meanwhile, and the phone drops the page.
  await page.reload();
  await unlock(page);
  await expect(page.getByText(secret)).toBeVisible();

  await code.fill('000 000');
  await verify.tap();
  await expect(page.getByRole('alert')).toHaveText('Code incorrect ou expiré.');
  await code.fill(totpCode(secret, Date.now()));
  await verify.tap();
  await expect(page.getByRole('heading', { name: 'Espace professionnel' })).toBeVisible();
  await open(page, '/');
  await expect(page.getByRole('button', { name: /Alertes de patients/ })).toBeVisible();
  await expect(toConfirm).toHaveCount(0);

  await open(page, '/mfa');
  await expect(page.getByText('Saisissez le code à 6 chiffres de votre application')).toBeVisible();
  await expect(page.getByText('Votre connexion est déjà confirmée.')).toBeVisible();
  await expect(page.getByRole('img', { name: /Code QR/ })).toBeHidden();

  // That phone was stolen.
  await page.getByRole('button', { name: "J'ai changé de téléphone" }).tap();
  await page.getByLabel('Votre message').fill('Volé lundi.');
  await page.getByRole('button', { name: 'Envoyer' }).tap();
  await expect(page.getByText('Un agent examine votre demande')).toBeVisible();
  await decide(sandbox, 'ask_recovery_details', 'Volé lundi.', { note: 'Où ?' });
  await coverPage(page, true);
  await coverPage(page, false);
  await page.getByRole('button', { name: 'Répondre' }).tap();
  await page.getByLabel('Votre réponse').fill('Au marché');
  await page.getByRole('button', { name: 'Envoyer' }).tap();
  await expect(page.getByText('Un agent examine votre demande')).toBeVisible();
  await decide(sandbox, 'approve_recovery', 'LOST_PHONE Réponse');
  // She reads the mail, and comes back.
  await coverPage(page, true);
  await coverPage(page, false);
  await expect(page.getByRole('img', { name: /Code QR/ })).toBeVisible();
});
