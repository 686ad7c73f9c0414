import type { Sandbox } from '../../sandbox/server';
import { confirmAddress, decide, newDevice } from '../../sandbox/test_client';
import { field, press } from '../filling_in';
import { scanWithScanner } from '../scanner';
import { enter, expect, open, test } from '../tuvela';
import { openLaboratory, phoneOf, register, requestCode } from './laboratory_steps';

async function patientWith(sandbox: Sandbox, familyName: string, born: string): Promise<void> {
  const phone = newDevice(sandbox);
  const email = `${familyName}@example.cd`;
  await phone.auth.signUp({ email, password: 'mbote-2030', options: { data: { account_kind: 'PATIENT' } } });
  await confirmAddress(sandbox);
  await phone.signIn(email, 'mbote-2030');
  await phone.call('accept_current_legal_documents');
  await phone.call('create_patient_profile_v2', {
    p_date_of_birth: born,
    p_sex: 'FEMALE',
    p_last_name: familyName,
    p_middle_name: null,
    p_first_name: 'Merveille',
    p_nationality_code: 'CD',
    p_phone: `+24381${born.replaceAll('-', '').slice(1)}`,
    p_zone_code: 'CD-KN',
    p_address_detail: null,
    p_address_line: 'Avenue Kasa-Vubu',
    p_emergency_name: 'Kabeya Jean',
    p_emergency_relation: 'FATHER',
    p_emergency_phone: '+243998877665',
    p_emergency_address: null,
  });
}

test('four tubes of two patients with almost one name each say whose they are, to the last page', async ({
  page: bench,
  browser,
  sandbox,
}) => {
  await patientWith(sandbox, 'MWAMBA', '1988-03-04');
  await patientWith(sandbox, 'MBAYO', '1991-07-08');
  await decide(sandbox, 'order_lab_tests', 'MWAMBA Merveille', { tests: 'Kaliémie, Protéinurie' });
  await decide(sandbox, 'order_lab_tests', 'MBAYO Merveille', { tests: 'Natrémie, Protéinurie' });
  const [mwamba, mbayo] = ['MWAMBA Merveille (1988)', 'MBAYO Merveille (1991)'];

  await enter(bench, 'merveille');
  await openLaboratory(bench);
  await scanWithScanner(bench, await requestCode(sandbox, 'Kaliémie'));
  await expect(bench.getByText('Patient : MWAMBA Merveille')).toBeVisible();
  const herBlood = await register(bench, 'Sang');
  const herUrine = await register(bench, 'Urine');
  await scanWithScanner(bench, await requestCode(sandbox, 'Natrémie'));
  await expect(bench.getByText('Patient : MBAYO Merveille')).toBeVisible();
  const otherBlood = await register(bench, 'Sang');
  const otherUrine = await register(bench, 'Urine');
  const row = (code: string) => bench.getByRole('button', { name: new RegExp(`^${code}`) });

  await press(bench, 'Prélèvements');
  await expect(row(herBlood)).toContainText(mwamba);
  await expect(row(otherBlood)).toContainText(mbayo);
  await press(bench, 'Réception');
  const codeField = field(bench, 'Code du prélèvement (TV…)');
  await expect(codeField).toBeFocused();
  // One scan for each, without waiting for the one before.
  for (const code of [herBlood, herUrine, otherBlood]) await scanWithScanner(bench, code);
  await expect(bench.getByText('3 tubes reçus')).toBeVisible();
  await expect(row(herUrine)).toContainText(mwamba);
  const mistyped = `${otherUrine.slice(0, -1)}${(Number(otherUrine.at(-1)) + 1) % 10}`;
  await codeField.fill(mistyped);
  await codeField.press('Enter');
  await expect(bench.getByText('Non reçu : aucun prélèvement avec ce code')).toBeVisible();
  await bench.route('**/rpc/receive_specimen', (route) => route.abort(), { times: 1 });
  await codeField.fill(otherUrine);
  await codeField.press('Enter');
  await press(bench, `Réessayer, ${otherUrine}`);
  await expect(bench.getByText('4 tubes reçus')).toBeVisible();

  await row(otherBlood).click();
  await expect(bench.getByRole('dialog')).toContainText(mbayo);
  await press(bench, 'Non conforme : à refaire');
  await expect(bench.getByRole('dialog')).toContainText(mbayo);
  await field(bench, /^Motif/).fill('Hémolysé');
  await press(bench, 'OK');
  await expect(row(otherBlood)).toContainText('À refaire');
  // Its request is found by the tube alone, and says that no result can come from it.
  await row(otherBlood).click();
  await press(bench, 'Ouvrir la demande');
  await expect(bench.getByText('Patient : MBAYO Merveille')).toBeVisible();
  const warning = `${otherBlood} • Sang : Hémolysé`;
  await expect(bench.getByRole('alert')).toContainText(warning);
  await bench.getByRole('button', { name: 'Saisir' }).first().click();
  await expect(bench.getByRole('dialog').getByRole('alert')).toContainText(warning);
  await press(bench, 'Annuler');

  // A backend that doesn't know tubes leaves the paper.
  await bench.route('**/rpc/lab_open_order', (route) =>
    route.fulfill({ json: { available: false, status: 'NOT_FOUND' } }),
  );
  await scanWithScanner(bench, herBlood);
  await expect(bench.getByRole('alert')).toContainText(
    `Ce code est celui d'un tube (${mwamba}) : scannez la demande du patient, sur papier.`,
  );

  const doctor = await phoneOf(browser, sandbox, 'doctor');
  await open(doctor, '/pro/worklist');
  const toRetake = doctor.getByRole('button', { name: /Prélèvement à refaire.*MBAYO Merveille/ });
  await expect(toRetake).toContainText('Hémolysé');
});
