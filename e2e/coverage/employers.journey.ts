import { decide, signedInDevice } from '../../sandbox/test_client';
import { field, press } from '../filling_in';
import { enter, expect, loseAnswer, open, test, unlock } from '../tuvela';

test('a company’s manager adds an employee once, and overwrites no colleague', async ({ page, sandbox }) => {
  await enter(page, 'doctor');
  await open(page, '/employer');
  await press(page, /^Transports Mbila/);
  await expect(page.getByText('Employés : 2')).toBeVisible();
  await page.reload();
  await unlock(page);
  await press(page, 'Employé');
  await press(page, 'Enregistrer');
  await expect(page.getByText('Ce champ est obligatoire.')).toHaveCount(2);
  await field(page, 'Matricule').fill('mb-014');
  await field(page, 'Nom complet').fill('Ilunga Mwamba Christian');
  await press(page, 'Enregistrer');
  await expect(page.getByText('Ce matricule existe déjà.')).toBeVisible();

  await field(page, 'Matricule').fill('MB-040');
  await page.route('**/rpc/upsert_program_employee', loseAnswer, { times: 1 });
  await press(page, 'Enregistrer');
  await expect(page.getByRole('alert')).toContainText('Connexion impossible');
  await press(page, 'Enregistrer');
  await expect(page.getByText('Employés : 3')).toBeVisible();
  await expect(page.getByRole('button', { name: / • MB-014/ })).toHaveText(/^Nsimba Makiese Grâce/);

  await press(page, /^Ilunga Mwamba Christian • MB-040/);
  const insurer = await signedInDevice(sandbox, 'insurance');
  await insurer.call('upsert_program_employee', {
    p_program: /employer\/([^?]+)/.exec(page.url())?.[1] ?? '',
    p: { employee_ref: 'MB-040', full_name: 'Ilunga Mwamba Christian', dependants: 2 },
  });
  await page.getByRole('checkbox', { name: "A quitté l'entreprise" }).check();
  await press(page, 'Enregistrer');
  await expect(page.getByRole('button', { name: /MB-040.*2 à charge/ })).toBeVisible();
  await expect(page.getByText('Employés : 2')).toBeVisible();
  await press(page, /^Ilunga Mwamba Christian • MB-040/);
  // A correction brings nobody back.
  await expect(page.getByRole('checkbox', { name: "A quitté l'entreprise" })).not.toBeChecked();
  await field(page, 'Nom complet').fill('Ilunga Mwamba Chris');
  await press(page, 'Enregistrer');
  await expect(page.getByRole('button', { name: /^Ilunga Mwamba Chris • MB-040\s*LEFT/ })).toBeVisible();
});

test('a payment given back lowers what a doctor is owed on every page', async ({ page, sandbox }) => {
  await enter(page, 'doctor');
  await open(page, '/payments/balance');
  const held = page.getByRole('region', { name: 'Solde disponible' });
  await expect(held.getByText('25.00 USD', { exact: true })).toBeVisible();
  await decide(sandbox, 'refund_payment', 'Kambale');
  await page.getByRole('button', { name: 'Actualiser' }).press('Enter');
  await expect(held.getByText('0.00 USD', { exact: true })).toBeVisible();
  await expect(page.getByText('remboursé')).toBeVisible();
  await press(page, 'Mon dossier Kelapo');
  const received = page.getByRole('region', { name: "Entrées d'argent" });
  await expect(received.getByText('Total reçu : 25.00 USD')).toBeVisible();
  await expect(received.getByText('remboursé')).toBeVisible();
  await open(page, '/billing');
  await expect(page.getByText(/^Dû par Tuvela \(aucune commission\)0,00\sUSD$/)).toBeVisible();
});
