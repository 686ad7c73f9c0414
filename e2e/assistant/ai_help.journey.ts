import { seedPassword } from '../../sandbox/account/seeds';
import { seedId } from '../../sandbox/engine/seed_id';
import { press } from '../filling_in';
import { trialPage } from '../trial_page';
import { test as base, expect } from '../tuvela';

const test = base.extend<object, { results: string }>({
  results: trialPage('e2e/assistant/help_trial'),
  appFolder: async ({ results }, use) => use(results),
});

test('results are explained once the patient agrees, and opening the sheet again asks for nothing', async ({
  page,
}) => {
  let requests = 0;
  page.on('request', (request) => {
    if (request.method() === 'POST' && request.url().endsWith('/request_ai_assistance')) requests += 1;
  });
  const given = {
    email: 'nurse@tuvela.test',
    password: seedPassword,
    patient: seedId('patient NURSE'),
    results: 'Fer <b>bas</b>. Fièvre',
  };
  await page.goto(`/?${new URLSearchParams(given)}`);
  await press(page, 'Expliquer mes résultats');
  await press(page, "Demander à l'IA");
  await press(page, 'Annuler');
  await expect(page.getByRole('alert')).toBeHidden();
  await press(page, "Demander à l'IA");
  await press(page, 'Autoriser');

  const ask = page.getByRole('button', { name: "Demander à l'IA" });
  await expect(page.getByText("L'IA prépare sa réponse…")).toBeVisible();
  await expect(ask).toBeDisabled();
  await press(page, 'Fermer');
  await press(page, 'Expliquer mes résultats');
  await expect(ask).toBeDisabled();
  // A read that fails in between ends nothing.
  await page.route('**/rpc/my_ai_assist', (route) => route.abort(), { times: 2 });

  await expect(page.getByText('SIMULATION (serveur de test)')).toBeVisible({ timeout: 15_000 });
  await expect(page.getByText('Fer <b>bas</b>')).toBeVisible();
  await expect(page.getByText('Consultez un médecin rapidement')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Nouvelle analyse' })).toBeEnabled();
  expect(requests).toBe(3);
});
