import { readFile } from 'node:fs/promises';
import { seedId } from '../../sandbox/engine/seed_id';
import { newDevice } from '../../sandbox/test_client';
import { field, press } from '../filling_in';
import { enter, expect, loseAnswer, open, test } from '../tuvela';

test("a mother copies her child's vaccination card, and gives out the record", async ({ page, sandbox }) => {
  await page.addInitScript(() => Object.assign(navigator, { canShare: () => false }));
  const child = seedId('patient Daniella');
  await enter(page, 'patient');
  await open(page, `/family/${child}`);
  await page.getByRole('button', { name: 'Calendrier vaccinal' }).click();

  /** The whole row of a dose, around its title. */
  const dose = (name: string) => page.getByText(name, { exact: true }).locator('xpath=ancestor::div[2]');
  const declare = async (name: string) => {
    await dose(name).getByRole('button', { name: 'Déclarer (carnet de vaccination)' }).click();
    await field(page, 'Centre de vaccination').fill('Maternité Elikya');
    await press(page, 'Enregistrer');
  };

  // The answer to the first try is lost on the way; the second one must not be told that the dose exists.
  await page.route('**/rpc/record_vaccination', loseAnswer, { times: 1 });
  await declare('Polio injectable (VPI) — dose 1');
  await expect(page.getByRole('alert')).toContainText('Connexion impossible');
  await press(page, 'Enregistrer');
  await expect(page.getByRole('dialog')).toBeHidden();
  await expect(dose('Polio injectable (VPI) — dose 1')).toContainText('Maternité Elikya (déclaré)');

  const doctor = newDevice(sandbox);
  await doctor.signIn('doctor@tuvela.test');
  await doctor.register('doctor');
  await doctor.call('record_vaccination', {
    p_patient: child,
    p_vaccine_code: 'YF',
    p_dose_number: 1,
    p_administered_on: new Date().toISOString().slice(0, 10),
    p_lot: null,
    p_center: 'Hôpital Mwinda',
    p_administered_by_name: null,
  });
  await declare('Fièvre jaune (VAA) — dose 1');
  await expect(page.getByRole('alert')).toHaveText('Cette dose est déjà enregistrée.');
  await press(page, 'Fermer');
  await press(page, 'Quitter');
  await expect(dose('Fièvre jaune (VAA) — dose 1')).toContainText('Hôpital Mwinda');

  const download = page.waitForEvent('download');
  await press(page, 'Fiche vaccinale PDF');
  const file = await download;
  expect(file.suggestedFilename()).toMatch(/^tuvela-fiche-vaccinale-.*daniella.*-\d{4}-\d\d-\d\d\.pdf$/);
  expect(await readFile(await file.path(), 'latin1')).toContain('/Title (Fiche vaccinale)');
});
