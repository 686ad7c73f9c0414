import type { Page } from '@playwright/test';
import { seedId } from '../../sandbox/engine/seed_id';
import { decide, signedInDevice } from '../../sandbox/test_client';
import { longestPause } from '../../src/core/ui/fields/scanned_code';
import { field, fill, press } from '../filling_in';
import { scanWithScanner } from '../scanner';
import { enter, expect, loseAnswer, open, test, unlock, untilWritten } from '../tuvela';
import {
  hold,
  laboratoryId,
  openLaboratory,
  phoneOf,
  register,
  requestCode,
  testCard,
} from './laboratory_steps';

const notOpened = /^Ce code n'a pas été ouvert/;

test('the tubes of two patients are never mixed up, wherever they are scanned', async ({
  page: bench,
  sandbox,
}) => {
  const [grace, astrid] = [await requestCode(sandbox, 'Potassium'), await requestCode(sandbox, 'Numération')];
  await enter(bench, 'merveille');
  await openLaboratory(bench);
  await scanWithScanner(bench, await requestCode(sandbox, 'toxoplasmose'));
  await expect(bench.getByRole('alert')).toContainText('Demande indisponible (EXPIRED).');
  await expect(bench.getByText('La demande est trop ancienne.')).toBeVisible();
  await scanWithScanner(bench, grace, { ends: false, stalls: true });
  await expect(bench.getByText('Patient : Nsimba Makiese Grâce')).toBeVisible();
  const tube = await register(bench, 'Sang, tube sec');

  // The answer for the first patient comes when the second one's request is there already.
  const opening = await hold(bench, 'lab_open_order');
  await scanWithScanner(bench, grace);
  await expect(testCard(bench, 'Potassium').getByRole('button', { name: 'Saisir' })).toBeDisabled();
  await scanWithScanner(bench, astrid);
  await expect(bench.getByText('Patient : Kapinga Mbombo Astrid')).toBeVisible();
  const late = bench.waitForResponse(/lab_results/);
  opening.release();
  await late;
  const other = await register(bench, 'Sang EDTA');
  await expect(bench.getByText('Patient : Kapinga Mbombo Astrid')).toBeVisible();

  await testCard(bench, 'Goutte épaisse').getByRole('button', { name: 'Saisir' }).click();
  const value = field(bench, 'Valeur numérique');
  await expect(value).toBeFocused();
  await value.fill('12');
  await scanWithScanner(bench, tube);
  await expect(bench.getByText(notOpened)).toBeVisible();
  await expect(value).toHaveValue('12');
  await expect(bench.getByRole('dialog')).toContainText('Kapinga Mbombo Astrid');
  await value.fill('');
  await value.pressSequentially('<5');
  await expect(field(bench, 'Résultat ou compte rendu (texte)')).toHaveValue('<5');
  await untilWritten(bench, '<5');
  // A call in between has taken the page: the same request is open again, with what was typed.
  await bench.reload();
  // What is scanned while the computer is locked is no attempt to open it, and the PIN is no code.
  const typed = bench.getByText(/ chiffres? sur 6/);
  await expect(typed).toHaveText('0 chiffres sur 6');
  await scanWithScanner(bench, tube);
  await expect(typed).toHaveText('0 chiffres sur 6');
  await bench.waitForTimeout(2 * longestPause);
  await unlock(bench);
  await expect(bench.getByText('Patient : Kapinga Mbombo Astrid')).toBeVisible();
  await testCard(bench, 'Goutte épaisse').getByRole('button', { name: 'Saisir' }).click();
  await expect(field(bench, 'Résultat ou compte rendu (texte)')).toHaveValue('<5');
  await press(bench, 'Enregistrer');
  await expect(testCard(bench, 'Goutte épaisse')).toContainText('Préliminaire : <5');

  await press(bench, 'Prélèvements');
  const codeField = field(bench, 'Code du prélèvement (TV…)');
  await expect(codeField).toBeFocused();
  // The scanner presses the keys of another keyboard than the computer's.
  const onFrenchKeyboard = (code: string) =>
    code.replace(/\d/g, (digit) => 'à&é"\'(-è_ç'[Number(digit)] ?? '');
  await scanWithScanner(bench, tube, { typed: onFrenchKeyboard(tube) });
  const sheet = bench.getByRole('dialog', { name: tube });
  await expect(sheet).toContainText('Potassium, Sodium');
  await scanWithScanner(bench, other, { ends: false });
  await expect(bench.getByText(notOpened)).toBeVisible();
  await expect(sheet).toContainText('Prélevé, à recevoir');
  await press(bench, 'Non conforme : à refaire');
  await field(bench, /^Motif/).fill('x');
  await expect(bench.getByRole('button', { name: 'OK' })).toBeDisabled();
  await field(bench, /^Motif/).fill('Hémolysé');
  await bench.getByRole('button', { name: 'OK' }).click();
  await expect(bench.getByRole('dialog')).toHaveCount(0);
  await bench.getByRole('radio', { name: 'À refaire' }).check({ force: true });
  await expect(bench.getByRole('button', { name: new RegExp(`^${tube}.*Hémolysé`) })).toBeVisible();
});

test('a rejected specimen waits for the doctor until it was taken again', async ({ page, sandbox }) => {
  const bench = await signedInDevice(sandbox, 'merveille');
  const p_org = laboratoryId;
  const p_token = await requestCode(sandbox, 'Potassium');
  const p_order = (await bench.call('lab_open_order', { p_token, p_org }))?.lab_order_id ?? '';
  const p = { specimen_type: 'Sang', container: '', collected_by_me: true, collector_name: '' };
  const p_specimen = (await bench.call('register_specimen', { p_order, p_org, p }))?.id ?? '';
  await bench.call('reject_specimen', { p_specimen, p_org, p_reason: 'Hémolysé', p_recollect: true });

  await enter(page, 'doctor');
  await open(page, '/notifications');
  await page.getByRole('button', { name: /^Prélèvement refusé par le laboratoire/ }).click();
  const toRetake = page.getByRole('button', { name: /Prélèvement à refaire/ });
  await expect(toRetake).toContainText('Nsimba Makiese Grâce');
  await expect(toRetake).toContainText('Potassium, Sodium : Hémolysé');
  await toRetake.click();
  await expect(page.getByRole('heading', { name: 'Nsimba Makiese Grâce' })).toBeVisible();
  await press(page, 'Retour');
  await bench.call('register_specimen', { p_order, p_org, p });
  await page.getByRole('button', { name: 'Actualiser' }).press('Enter');
  await expect(toRetake).toBeHidden();
});

test('a critical result that the prescriber leaves is acknowledged by a colleague', async ({
  page,
  browser,
  sandbox,
}) => {
  const bench = await signedInDevice(sandbox, 'laboratory');
  const p_org = laboratoryId;
  const p_token = await requestCode(sandbox, 'Potassium');
  const item = (await bench.call('lab_open_order', { p_token, p_org }))?.items?.[0];
  await bench.call('record_lab_result', {
    p_item: item?.item_id ?? '',
    p_org,
    p_value_numeric: 6.8,
    p_value_text: null,
    p_unit: 'mmol/L',
    p_reference_low: 3.5,
    p_reference_high: 5.1,
    p_critical_low: 2.8,
    p_critical_high: 6.2,
  });
  const { data } = await bench.rest
    .from('lab_results')
    .select('id')
    .in('order_item_id', [item?.item_id ?? ''])
    .throwOnError();
  await bench.call('validate_lab_result', { p_result: data[0]?.id ?? '', p_org });

  const critical = (phone: Page) => phone.getByRole('button', { name: /Résultat critique à acquitter/ });
  const doctor = await phoneOf(browser, sandbox, 'doctor');
  await open(doctor, '/pro/worklist');
  await expect(critical(doctor)).toBeVisible();
  await enter(page, 'sarah');
  await open(page, '/pro/worklist');
  await expect(page.getByText('Rien en attente.')).toBeVisible();

  await decide(sandbox, 'move_clock', 'clock', { days: '0.05' });
  await page.getByRole('button', { name: 'Actualiser' }).press('Enter');
  await expect(critical(page)).toBeVisible();
  await open(page, '/notifications');
  await page.getByRole('button', { name: /^Résultat critique resté sans réponse/ }).click();
  await press(page, /^Pris en compte.*Potassium/);
  await expect(page.getByRole('dialog')).toContainText('Nsimba Makiese Grâce : Potassium : 6,8 mmol/L');
  await press(page, 'OK');
  await press(page, 'Retour');
  await expect(critical(page)).toBeHidden();
  await doctor.getByRole('button', { name: 'Actualiser' }).press('Enter');
  await expect(critical(doctor)).toBeHidden();
});

test('a control that has failed is logged with what was done about it', async ({ page }) => {
  await enter(page, 'laboratory');
  await openLaboratory(page);
  await page.route('**/rpc/lab_qc_list', (route) => route.abort());
  await press(page, 'Contrôle qualité');
  await expect(page.getByRole('alert')).toContainText('Connexion impossible');
  await page.unroute('**/rpc/lab_qc_list');
  await press(page, 'Réessayer');
  await press(page, 'Nouveau contrôle');
  await fill(page, { 'Analyse contrôlée': 'Glucose', 'Équipement / automate': 'Automate 2' });
  await fill(page, { 'Valeur attendue (fournisseur)': '5,5', 'Valeur mesurée': '7,1', Unité: 'mmol/L' });
  await page.getByRole('radio', { name: 'Non conforme' }).check({ force: true });
  await fill(page, { 'Anomalie constatée *': 'Dérive', 'Action corrective': 'Réactif changé' });
  await page.route('**/rpc/add_qc_record', loseAnswer, { times: 1 });
  await press(page, 'Enregistrer');
  await expect(page.getByRole('dialog').getByRole('alert')).toContainText('Connexion impossible');
  await press(page, 'Enregistrer');
  await expect(page.getByRole('dialog')).toBeHidden();
  await expect(page.getByText('Glucose • Automate 2')).toHaveCount(1);
  await expect(page.getByText('attendu 5,5 / mesuré 7,1 mmol/L')).toBeVisible();
  await expect(page.getByText('action : Réactif changé')).toBeVisible();
});

test('whoever runs a suspended laboratory beside her own work is led to what she can do', async ({
  page,
  sandbox,
}) => {
  await decide(sandbox, 'suspend_application', 'Nuru', { reason: 'Autorisation expirée' });
  await enter(page, 'gloire');
  await open(page, `/pro/lab/${seedId('organisation Centre d’imagerie Nuru')}`);
  await press(page, 'Que faire ?');
  await expect(page.getByRole('button', { name: /Suspendu.*Contactez le support/ })).toBeVisible();
});
