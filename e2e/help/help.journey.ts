import { decide } from '../../sandbox/test_client';
import { enter, expect, open, test } from '../tuvela';

test('a visitor reads what she will agree to, once the network lets her', async ({ page }) => {
  await page.route('**/legal_documents?*', (route) => route.abort());
  await open(page, '/legal');
  const retry = page.getByRole('button', { name: 'Réessayer' });
  await expect(retry).toBeVisible();
  await page.unroute('**/legal_documents?*');
  await retry.click();
  for (const name of ["Conditions d'utilisation", 'Politique de confidentialité']) {
    await expect(page.getByRole('heading', { name })).toBeVisible();
  }
});

test('a question to support survives a lost network, and its answer leads back to it', async ({
  page,
  context,
  sandbox,
}) => {
  await enter(page, 'patient');
  await open(page, '/support');
  const payment = page.getByRole('button', { name: 'Paiement' });
  await expect(payment).toBeEnabled();
  await context.setOffline(true);
  await payment.click();
  await expect(page.getByText('Connexion impossible. Vérifiez votre réseau puis réessayez.')).toBeVisible();
  await context.setOffline(false);
  await payment.click();
  await expect(page).toHaveURL(/#\/connect\/[\w-]+$/);
  const conversation = page.url();

  await decide(sandbox, 'answer_question', 'Nsimba', { answer: 'Votre paiement est bien arrivé.' });
  await open(page, '/notifications');
  await page
    .getByRole('button', { name: /^Nouveau message dans Tuvela Connect/ })
    .first()
    .click();
  await expect(page).toHaveURL(conversation);
});
