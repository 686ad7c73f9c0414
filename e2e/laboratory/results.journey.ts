import { decide } from '../../sandbox/test_client';
import { press } from '../filling_in';
import { anotherPhone, enter, expect, open, test } from '../tuvela';

test('a critical result stands open before the patient, and her doctor knows of it', async ({
  page,
  browser,
  sandbox,
}) => {
  await enter(page, 'patient');
  await page.route('**/lab_orders*', (route) => route.abort());
  await open(page, '/results');
  await expect(page.getByRole('alert')).toContainText('Connexion impossible');
  await expect(page.getByText('Aucun examen.')).toBeHidden();
  await page.unroute('**/lab_orders*');
  await press(page, 'Réessayer');
  await expect(page.getByText('En attente')).toBeVisible();
  await expect(page.getByText('Potassium')).toBeHidden();
  await expect(page.getByText('Ilunga Nsimba Nathan · Résultats complets')).toBeVisible();

  await decide(sandbox, 'release_lab_result', 'Potassium');
  await open(page, '/notifications');
  await page
    .getByRole('button', { name: /^Résultats d'analyses disponibles/ })
    .first()
    .click();
  await expect(
    page.getByText('6.8 mmol/L · réf. 3.5–5.1 · valeur critique : votre médecin est prévenu'),
  ).toBeVisible();

  const doctor = await (await anotherPhone(browser, sandbox)).newPage();
  await enter(doctor, 'doctor');
  await open(doctor, '/notifications');
  await expect(doctor.getByText('Résultat critique non acquitté : ouvrez-le maintenant.')).toBeVisible();
  // Her results aren't his.
  await open(doctor, '/results');
  await expect(doctor.getByText('Aucun examen.')).toBeVisible();

  await decide(sandbox, 'correct_lab_result', 'Potassium', { value: '4.2', reason: 'Tube inversé' });
  await page.getByRole('button', { name: 'Actualiser' }).press('Enter');
  await expect(page.getByText('4.2 mmol/L · réf. 3.5–5.1 · corrigé par le laboratoire')).toBeVisible();
  await expect(page.getByText(/valeur critique/)).toBeHidden();
});
