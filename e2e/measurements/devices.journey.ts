import { field, press } from '../filling_in';
import { enter, expect, open, test, unlock, untilWritten } from '../tuvela';

test('a monitor is registered and read, and what it has sent is looked at before it leaves', async ({
  page,
}) => {
  test.slow();
  await enter(page, 'patient');
  const near = (name: string) =>
    page.evaluate((device) => localStorage.setItem('tuvela.simulated_bluetooth', device), name);
  await near('Bras M3');
  await open(page, '/measurements/devices');
  await press(page, 'Ajouter un appareil');
  await page.getByRole('button', { name: /Mwinda Santé Bras M3/ }).click();

  await page.getByRole('button', { name: /^Bras M3/ }).click();
  await expect(page.getByText('Tension artérielle · 124/81 mmHg')).toBeVisible({ timeout: 60_000 });
  await expect(page.getByText(/Ce modèle n'est pas reconnu/)).toHaveCount(1);
  // The monitor has forgotten by now what it has sent.
  await untilWritten(page, 'BLOOD_PRESSURE');
  await near('');
  await page.reload();
  await unlock(page);
  await page.getByRole('button', { name: /^Bras M3/ }).click();
  await expect(page.getByText('Tension artérielle · 124/81 mmHg')).toBeVisible();
  // Its clock says 2021.
  const send = page.getByRole('button', { name: 'Envoyer les mesures sélectionnées' });
  await expect(send).toBeDisabled();
  await page.getByRole('radio', { name: 'Maintenant' }).check({ force: true });
  await page.route('**/rpc/record_measurements', async (route) => {
    const response = await route.fetch();
    const [verdict] = await response.json();
    await route.fulfill({ response, json: [{ ...verdict, evaluation: 'URGENT_VALUE' }] });
  });
  await send.click();
  await expect(page.getByText(/^Mesures préoccupantes/)).toBeVisible();
  await expect(page.getByText('Mesure enregistrée.')).toBeVisible();
  await open(page, '/measurements');
  await expect(page.getByText('124/81 mmHg')).toBeVisible();
});

test("a preterm child's growth is shown by both ages, and reported", async ({ page }) => {
  await enter(page, 'patient');
  await open(page, '/family');
  await page.getByRole('button', { name: /Daniella \d/ }).click();
  await press(page, /^Signes vitaux et mesures/);
  await press(page, 'Ajouter une mesure');
  await page.getByRole('combobox', { name: 'Type de mesure' }).selectOption('Poids');
  await field(page, 'Valeur').fill('8,1');
  await press(page, 'Enregistrer');
  await expect(page.getByText('Mesure enregistrée.')).toBeVisible();
  await page.reload();
  await unlock(page);
  await expect(page.getByText('Daniella')).toBeVisible();

  await open(page, '/family');
  await page.getByRole('button', { name: /Daniella \d/ }).click();
  await press(page, /^Courbes de croissance/);
  await expect(page.getByText('8.1 kg')).toBeVisible();
  await expect(page.getByText(/^Âge corrigé 8 mois\s: Z/).first()).toBeVisible();
  const download = page.waitForEvent('download');
  await press(page, 'Rapport PDF');
  expect((await download).suggestedFilename()).toMatch(/^tuvela-croissance-.*daniella/);
  await press(page, 'Ajouter une mesure');
  await expect(page.getByRole('banner')).toContainText('Daniella');
});
