import { readFile } from 'node:fs/promises';
import { seedId } from '../../sandbox/engine/seed_id';
import { decide, signedInDevice } from '../../sandbox/test_client';
import { dayFrom, formatDateText } from '../../src/core/text/dates';
import { field, fill, press } from '../filling_in';
import { anotherPhone, enter, expect, loseAnswer, open, test, unlock, untilWritten } from '../tuvela';

test("a mother copies her child's vaccination card, a doctor confirms it, and she gives out the record", async ({
  page,
  sandbox,
  browser,
}) => {
  test.slow();
  await page.addInitScript(() => Object.assign(navigator, { canShare: () => false }));
  const child = seedId('patient Daniella');
  await enter(page, 'patient');
  await open(page, `/family/${child}`);
  // What she was told is late stands there by name.
  await press(page, /^Vaccins à faire.*\(en retard\)/);

  /** The whole row of a dose, around its title. */
  const dose = (name: string, on = page) =>
    on.getByText(name, { exact: true }).locator('xpath=ancestor::div[2]');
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

  const doctor = await (await anotherPhone(browser, sandbox)).newPage();
  await enter(doctor, 'doctor');
  await open(doctor, `/pro/patients/${child}`);
  await press(doctor, /^Naissance/);
  await expect(doctor.getByRole('dialog')).toContainText('Daniella');
  await press(doctor, 'Fermer');
  await press(doctor, 'Vaccination');
  const declared = dose('Polio injectable (VPI) — dose 1', doctor);
  await declared.getByRole('button', { name: 'Confirmer' }).click();
  await expect(doctor.getByRole('dialog')).toContainText(/Daniella.*Maternité Elikya/);
  // Only the answer is lost: what she has confirmed counts.
  await doctor.route('**/rpc/record_vaccination', loseAnswer, { times: 1 });
  await press(doctor.getByRole('dialog'), 'Confirmer');
  await expect(doctor.getByRole('dialog')).toBeHidden();
  await expect(declared).not.toContainText('déclaré');
  await dose('Fièvre jaune (VAA) — dose 1', doctor)
    .getByRole('button', { name: 'Enregistrer la vaccination' })
    .click();
  await field(doctor, 'Centre de vaccination').fill('Hôpital Mwinda');
  await press(doctor, 'Enregistrer');
  await expect(doctor.getByRole('dialog')).toBeHidden();

  const deferred = dose('Rougeole-Rubéole (RR) — dose 2', doctor);
  await deferred.getByRole('button', { name: 'Report / contre-indication' }).click();
  await fill(doctor, { Motif: 'Fièvre' });
  await press(doctor, 'Enregistrer');
  await expect(doctor.getByRole('dialog')).toBeHidden();
  const inAMonth = formatDateText('fr', dayFrom(new Date(), 30));
  await expect(deferred).toContainText(`Report : Fièvre (jusqu'au ${inAMonth})`);

  await declare('Fièvre jaune (VAA) — dose 1');
  await expect(page.getByRole('alert')).toHaveText('Cette dose est déjà enregistrée.');
  await press(page, 'Fermer');
  await press(page, 'Quitter');
  await expect(dose('Fièvre jaune (VAA) — dose 1')).toContainText('Hôpital Mwinda');
  // He may have written it down for the wrong twin.
  await dose('Fièvre jaune (VAA) — dose 1').getByRole('button', { name: 'Corriger' }).click();
  await press(page, 'Envoyer la demande');
  await expect(page.getByRole('dialog')).toBeHidden();
  await decide(sandbox, 'refuse_record_entry', 'Daniella: Fièvre jaune');
  await page.getByRole('button', { name: 'Actualiser' }).press('Enter');
  await expect(dose('Fièvre jaune (VAA) — dose 1')).toContainText('À faire maintenant');

  const download = page.waitForEvent('download');
  await press(page, 'Fiche vaccinale PDF');
  const file = await download;
  expect(file.suggestedFilename()).toBe('tuvela-fiche-vaccinale.pdf');
  expect(await readFile(await file.path(), 'latin1')).toContain('/Title (Fiche vaccinale)');
});

test('two parents who copy the same health booklet keep what the other has entered', async ({
  page,
  sandbox,
}) => {
  const nathan = seedId('patient Nathan');
  const father = await signedInDevice(sandbox, 'christian');
  await enter(page, 'patient');
  await open(page, `/family/${nathan}`);
  await press(page, /^Naissance/);
  await field(page, 'Poids (g)').fill('3200');
  await untilWritten(page, '3200');
  const entered = { birth_weight_g: 3100, birth_length_cm: 49.5, neonatal_history: 'Jaunisse' };
  const unsaid = {
    gestational_age_days: null,
    birth_head_circ_cm: null,
    apgar_1: null,
    apgar_5: null,
    apgar_10: null,
  };
  await father.call('save_birth_record', { p_patient: nathan, p_data: { ...unsaid, ...entered } });
  // A call may take the page in between.
  await page.reload();
  await unlock(page);
  await press(page, /^Naissance/);
  await expect(field(page, 'Poids (g)')).toHaveValue('3200');
  await press(page, 'Enregistrer');
  await expect(page.getByRole('alert')).toContainText("Quelqu'un d'autre a changé « Poids (g) »");
  await expect(page.getByRole('alert')).toContainText('« 3100 »');
  await press(page, 'Enregistrer');
  await expect(page.getByRole('dialog')).toBeHidden();
  expect(await father.call('birth_info', { p_patient: nathan })).toMatchObject({
    birth_weight_g: 3200,
    birth_length_cm: 49.5,
    neonatal_history: 'Jaunisse',
  });
});
