import { choice, field, press } from '../filling_in';
import { enter, expect, open, test } from '../tuvela';

test('what was entered stays until it is saved, and is never thrown away unasked', async ({ page }) => {
  await enter(page, 'midwife');
  await open(page, '/application');
  await press(page, 'Déclarer un établissement');
  await choice(page, 'Rechercher la structure (nom)').fill('elikya');
  await page.getByRole('option', { name: /Hôpital Elikya/ }).tap();
  await field(page, 'Service').fill('Maternité');

  await page.route('**/rpc/declare_affiliation', (route) => route.abort(), { times: 1 });
  await press(page, 'Envoyer la demande');
  await expect(page.getByRole('alert')).toContainText('Connexion impossible');
  await page.goBack();
  await press(page, 'Rester');
  await expect(field(page, 'Service')).toHaveValue('Maternité');

  let answer = () => {};
  const asked = new Promise<void>((resolve) => {
    answer = resolve;
  });
  await page.route('**/rpc/declare_affiliation', async (route) => {
    await asked;
    await route.continue();
  });
  await press(page, 'Envoyer la demande');
  await page.goBack();
  await expect(field(page, 'Service')).toBeVisible();
  answer();
  await expect(field(page, 'Service')).toBeHidden();
  await expect(page.getByText(/Maternité/).first()).toBeVisible();
});
