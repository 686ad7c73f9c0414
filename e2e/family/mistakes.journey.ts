import { seedId } from '../../sandbox/engine/seed_id';
import { decide } from '../../sandbox/test_client';
import { field, press } from '../filling_in';
import { enter, expect, open, test } from '../tuvela';

test('what a mother has noted for the wrong child is taken back, and the alarm with it', async ({
  page,
  sandbox,
}) => {
  const child = seedId('patient Daniella');
  const dialog = page.getByRole('dialog');
  await enter(page, 'patient');
  await open(page, '/measurements/add');
  await expect(page.getByRole('banner')).toContainText('Pour vous');
  await open(page, `/measurements/add?patient=${child}&acting&type=BODY_TEMPERATURE`);
  await field(page, 'Valeur').fill('39,8');
  await press(page, 'Enregistrer');
  await expect(page.getByText(/^Mesures préoccupantes/)).toBeVisible();
  await expect(page.getByText('Mesure enregistrée.')).toBeVisible();
  await open(page, `/family/${child}`);
  const alarm = page.getByText('Critique — Température');
  await expect(alarm).toBeVisible();
  await open(page, '/');
  const atHome = page.getByRole('button', { name: /^Mesure préoccupante : .*Daniella/ });
  await expect(atHome).toBeVisible();

  await open(page, `/measurements/history/BODY_TEMPERATURE?patient=${child}&acting`);
  await press(page, 'Corriger');
  await expect(dialog).toContainText('Daniella');
  await expect(dialog.getByLabel(/^Ce qui est faux/)).toHaveValue(/Température, 39.8/);
  await press(dialog, 'Envoyer la demande');
  await expect(dialog).toBeHidden();
  await decide(sandbox, 'refuse_reading', 'Daniella: BODY_TEMPERATURE 39.8');
  await decide(sandbox, 'complete_privacy_request', 'Daniella: RECTIFY', { response: 'Mesure retirée.' });
  await open(page, '/');
  await page.getByRole('button', { name: 'Actualiser' }).press('Enter');
  await expect(atHome).toBeHidden();

  await open(page, `/family/${child}`);
  await press(page, 'Ajouter');
  await field(page, 'Substance ou médicament').fill('Arachide');
  await press(dialog, 'Enregistrer');
  // It stays in sight, though the button with which she began is gone.
  await expect(page.getByRole('heading', { name: 'Allergies' })).toBeFocused();
  await press(page, /^Ajouter/);
  await field(page, 'Substance ou médicament').fill('Latex');
  await press(dialog, 'Enregistrer');
  await expect(page.getByRole('region', { name: 'Allergies' })).toContainText('Latex');
  await press(page, /^Corriger/);
  await press(dialog, 'Arachide');
  await expect(dialog.getByLabel(/^Ce qui est faux/)).toHaveValue(/allergie \(Arachide\)$/);
  await press(dialog, 'Fermer');
  await press(page, /^Vaccins à faire/);
  await expect(alarm).toBeHidden();
  const dose = page
    .getByText('Fièvre jaune (VAA) — dose 1', { exact: true })
    .locator('xpath=ancestor::div[2]');
  await dose.getByRole('button', { name: /^Déclarer/ }).click();
  await expect(dialog).toContainText('Daniella');
  await press(dialog, 'Enregistrer');
  await dose.getByRole('button', { name: 'Corriger' }).click();
  await expect(dialog.getByLabel(/^Ce qui est faux/)).toHaveValue(/Fièvre jaune/);
});
