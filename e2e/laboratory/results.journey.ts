import { seedId } from '../../sandbox/engine/seed_id';
import { field, fill, press } from '../filling_in';
import { scanWithScanner } from '../scanner';
import { coverPage, enter, expect, loseAnswer, open, test } from '../tuvela';
import { hold, openLaboratory, phoneOf, requestCode, requestField, testCard } from './laboratory_steps';

test('from the request to the result that saves: a critical value reaches the patient and her doctor', async ({
  page: bench,
  browser,
  sandbox,
}) => {
  test.slow();
  await enter(bench, 'laboratory');
  await openLaboratory(bench);
  await scanWithScanner(bench, await requestCode(sandbox, 'Potassium'));
  await expect(bench.getByText('Patient : Nsimba Makiese Grâce (né(e) en ')).toBeVisible();
  await expect(bench.getByText('Crampes et fatigue sous diurétique')).toBeVisible();

  await press(bench, 'Enregistrer le prélèvement (code + étiquette)');
  const dialog = bench.getByRole('dialog');
  await expect(dialog).toContainText('Nsimba Makiese Grâce');
  await fill(bench, { 'Type (sang EDTA, urine, selles…)': 'Sang, tube sec' });
  // The specimen has its code, and nobody has heard of it: the next try finds it.
  await bench.route('**/rpc/register_specimen', loseAnswer, { times: 1 });
  await press(bench, 'Enregistrer');
  await expect(dialog.getByRole('alert')).toContainText('Connexion impossible');
  await press(bench, 'Enregistrer');
  await expect(bench.getByText("Prélèvement enregistré. Imprimer l'étiquette ?")).toBeVisible();
  const code = (await dialog.getByRole('heading').textContent()) ?? '';
  expect(code).toMatch(/^TV\d{8}$/);
  const label = bench.waitForEvent('download');
  await press(bench, 'Étiquette');
  expect((await label).suggestedFilename()).toBe(`etiquette-${code}.pdf`);

  await press(bench, 'Prélèvements');
  const specimen = bench.getByRole('button', { name: /^TV.*Potassium/ });
  await expect(specimen).toHaveCount(1);
  await expect(field(bench, 'Code du prélèvement (TV…)')).toBeFocused();
  await scanWithScanner(bench, code);
  await press(bench, 'Réception au laboratoire');
  await expect(specimen).toBeHidden();
  // The next one is typed by hand.
  await expect(field(bench, 'Code du prélèvement (TV…)')).toBeFocused();
  await bench.keyboard.type('TV1', { delay: 200 });
  await expect(field(bench, 'Code du prélèvement (TV…)')).toHaveValue('TV1');
  await press(bench, 'Retour');

  // Somebody has begun with the next code: the values are still entered for the request on the screen.
  await requestField(bench).fill('AAAA');
  await testCard(bench, 'Potassium').getByRole('button', { name: 'Saisir' }).click();
  await expect(dialog).toContainText('Nsimba Makiese Grâce');
  const value = field(bench, 'Valeur numérique');
  await value.fill('6,8,');
  await press(bench, 'Enregistrer');
  await expect(dialog).toContainText('Écrivez un nombre');
  await value.fill('6,8');
  await fill(bench, { Unité: 'mmol/L', 'Réf. basse': '5,1', 'Réf. haute': '3,5', 'Critique haut': '6,2' });
  await press(bench, 'Enregistrer');
  await expect(dialog.getByRole('alert')).toContainText('Une limite basse dépasse la limite haute');
  await fill(bench, { 'Réf. basse': '3,5', 'Réf. haute': '5,1' });
  await bench.route('**/rpc/record_lab_result', loseAnswer, { times: 1 });
  await press(bench, 'Enregistrer');
  await expect(dialog.getByRole('alert')).toContainText('Connexion impossible');
  await press(bench, 'Enregistrer');
  await expect(testCard(bench, 'Potassium')).toContainText('Préliminaire : 6.8 mmol/L (HIGH) — à valider');

  const patient = await phoneOf(browser, sandbox, 'patient');
  await open(patient, '/results');
  await expect(patient.getByText(/^En attente/)).toBeVisible();
  await expect(patient.getByText('mmol/L', { exact: false }).filter({ hasText: '6.8' })).toHaveCount(0);
  await press(bench, 'Valider');
  await expect(bench.getByText('Résultat validé et transmis.')).toBeVisible();
  await expect(testCard(bench, 'Potassium')).toContainText('Déjà validé : 6.8 mmol/L');
  await open(patient, '/');
  await press(patient, /^Résultat d'analyse urgent/);
  await expect(patient.getByText('6.8 mmol/L')).toBeVisible();
  await expect(patient.getByText('réf. 3.5–5.1 · valeur critique : votre médecin est prévenu')).toBeVisible();
  await expect(patient.getByText(/^Parlez maintenant à un médecin, même la nuit/)).toBeVisible();
  await press(patient, 'Urgence');
  await expect(patient).toHaveURL(/\/emergency/);

  const doctor = await phoneOf(browser, sandbox, 'doctor');
  await open(doctor, '/notifications');
  await doctor
    .getByRole('button', {
      name: /^Un résultat critique attend toujours une réponse pour Nsimba Makiese Grâce/,
    })
    .click();
  await press(doctor, /^Pris en compte.*Potassium/);
  // What she is about to act on is corrected while she writes.
  await testCard(bench, 'Potassium').getByRole('button', { name: 'Saisir' }).click();
  await value.fill('4,2');
  await press(bench, 'Enregistrer');
  await press(testCard(bench, 'Potassium'), 'Valider');
  await expect(doctor.getByRole('dialog').getByRole('alert')).toContainText(
    'Potassium : 4,2 mmol/L (corrigé, avant : 6,8 mmol/L)',
  );
  await press(doctor, 'Annuler');
  // With her record open before him, he doesn't read the earlier value below the alert of the next one.
  await open(doctor, `/pro/patients/${seedId('patient PATIENT')}`);
  await expect(doctor.getByText('Potassium : 4,2 mmol/L', { exact: true })).toBeVisible();
  await testCard(bench, 'Potassium').getByRole('button', { name: 'Saisir' }).click();
  await value.fill('7,1');
  await press(bench, 'Enregistrer');
  await press(testCard(bench, 'Potassium'), 'Valider');
  await expect(testCard(bench, 'Potassium')).toContainText('Déjà validé : 7.1');
  await coverPage(doctor, false);
  await expect(doctor.getByText(/^Potassium : 7,1 mmol\/L \(critique\)/)).toBeVisible();
  // Her results aren't his.
  await open(doctor, '/results');
  await expect(doctor.getByText('Aucun examen.')).toBeVisible();
});

test('a result that was validated is corrected, and the patient reads that it was', async ({
  page: bench,
  browser,
  sandbox,
}) => {
  await enter(bench, 'laboratory');
  await openLaboratory(bench);
  await scanWithScanner(bench, await requestCode(sandbox, 'Hémoglobine glyquée'));
  const card = testCard(bench, 'Créatinine');
  await expect(card).toContainText('Déjà validé');
  await card.getByRole('button', { name: 'Saisir' }).click();
  await fill(bench, { 'Valeur numérique': '790', Unité: 'µmol/L' });
  await press(bench, 'Enregistrer');
  await expect(bench.getByRole('dialog')).toContainText('Écrivez une limite critique, ou cochez cette case.');
  await fill(bench, { 'Critique haut': '450' });
  await press(bench, 'Enregistrer');
  await expect(card).toContainText('faites-la valider maintenant');
  // Mistyped, it never reaches the patient; its limits hold for what she corrects.
  await press(card, 'Corriger la saisie');
  await expect(bench.getByRole('dialog')).toContainText('À corriger : 790 µmol/L');
  await expect(bench.getByRole('dialog')).toContainText('limites reprises de votre dernière saisie');
  await expect(field(bench, 'Critique haut')).toHaveValue('450');
  await fill(bench, { 'Valeur numérique': '79' });
  await press(bench, 'Enregistrer');
  await expect(card).toContainText('Préliminaire : 79 µmol/L (NOT_APPLICABLE)');

  // The next patient is there already: her request is on its way when the validation is answered.
  const [validation, opening] = [
    await hold(bench, 'validate_lab_result'),
    await hold(bench, 'lab_open_order'),
  ];
  await card.getByRole('button', { name: 'Valider' }).click();
  await scanWithScanner(bench, await requestCode(sandbox, 'Numération'));
  validation.release();
  await expect(bench.getByText('Résultat validé et transmis.')).toBeVisible();
  opening.release();
  await expect(bench.getByText('Patient : Kapinga Mbombo Astrid')).toBeVisible();

  const patient = await phoneOf(browser, sandbox, 'patient');
  await patient.route('**/lab_orders*', (route) => route.abort());
  await open(patient, '/results');
  await expect(patient.getByRole('alert')).toContainText('Connexion impossible');
  await expect(patient.getByText('Aucun examen.')).toBeHidden();
  await patient.unroute('**/lab_orders*');
  await press(patient, 'Réessayer');
  await expect(patient.getByText(/^Ilunga Nsimba Nathan — Laboratoire · /)).toBeVisible();
  await expect(patient.getByText('Positive', { exact: true })).toBeVisible();
  await expect(patient.getByText('79 µmol/L')).toBeVisible();
  await expect(patient.getByText('corrigé par le laboratoire')).toBeVisible();

  // Where the requests don't say whose they are, her child's mustn't pass for hers.
  await patient.route('**/lab_orders*', (route) =>
    route.request().url().includes('patient_id')
      ? route.fulfill({ status: 400, json: { code: '42703', message: 'column does not exist' } })
      : route.continue(),
  );
  await press(patient, 'Actualiser');
  await expect(patient.getByText(/ses résultats peuvent être parmi ceux-ci/)).toBeVisible();
  await expect(patient.getByText('79 µmol/L')).toBeVisible();
});
