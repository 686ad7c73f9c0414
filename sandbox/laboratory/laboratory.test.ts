import { afterAll, beforeAll, expect, test } from 'vitest';
import { seedId } from '../engine/seed_id';
import { type Sandbox, startSandbox } from '../server';
import { decide, newDevice } from '../test_client';

let sandbox: Sandbox;
beforeAll(async () => {
  sandbox = await startSandbox();
});
afterAll(() => sandbox.close());

async function signIn(account: string) {
  const phone = newDevice(sandbox);
  await phone.signIn(`${account}@tuvela.test`);
  await phone.register(account);
  const orders = async () =>
    (
      await phone.rest
        .from('lab_orders')
        .select('patient_id, status, lab_order_items(test_name, lab_results(version, flag, is_critical))')
        .throwOnError()
    ).data;
  return {
    ...phone,
    orders,
    testNamed: async (name: string) =>
      (await orders())
        .flatMap(({ lab_order_items }) => lab_order_items)
        .find((item) => item.test_name === name),
  };
}

test('a result is seen once it is validated, and a critical one by whoever ordered it too', async () => {
  const [patient, doctor] = [await signIn('patient'), await signIn('doctor')];
  const criticalItems = async () =>
    (await doctor.call('professional_worklist')).filter(({ kind }) => kind === 'CRITICAL_LAB_RESULT');
  expect(await patient.testNamed('Potassium')).toMatchObject({ lab_results: [] });
  expect(await criticalItems()).toEqual([]);

  await decide(sandbox, 'release_lab_result', 'Potassium');
  expect(await patient.testNamed('Potassium')).toMatchObject({
    lab_results: [{ version: 1, flag: 'HIGH', is_critical: true }],
  });
  expect(await criticalItems()).toMatchObject([{ patient_label: 'Nsimba Makiese Grâce' }]);

  const correction = { value: '4,2', reason: 'Tube inversé' };
  await decide(sandbox, 'correct_lab_result', 'Potassium', correction);
  expect((await patient.testNamed('Potassium'))?.lab_results).toContainEqual({
    version: 2,
    flag: 'NORMAL',
    is_critical: false,
  });
  expect(await criticalItems()).toEqual([]);
});

test('nobody finds the results of others, not even of her patients', async () => {
  const patientsOf = async (account: string) =>
    new Set((await (await signIn(account)).orders()).map(({ patient_id }) => patient_id));
  expect(await patientsOf('patient')).toEqual(new Set([seedId('patient PATIENT'), seedId('patient Nathan')]));
  expect(await patientsOf('nurse')).toEqual(new Set([seedId('patient NURSE')]));
  expect(await patientsOf('doctor')).toEqual(new Set());
});
