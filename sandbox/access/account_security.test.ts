import { afterAll, beforeAll, expect, test } from 'vitest';
import { type Sandbox, startSandbox } from '../server';
import { decide, newDevice } from '../test_client';

let sandbox: Sandbox;
beforeAll(async () => {
  sandbox = await startSandbox();
});
afterAll(() => sandbox.close());

test('one recovery at a time, answered by an agent and out of reach of anybody else', async () => {
  const patient = newDevice(sandbox);
  await patient.signIn('patient@tuvela.test');
  const ask = () => patient.call('request_account_recovery', { p_reason: 'LOST_PHONE', p_message: '' });
  const requests = async () => (await patient.call('my_identity_overview')).recovery_requests ?? [];
  await ask();
  await expect(ask()).rejects.toThrow('RECOVERY_ALREADY_REQUESTED');

  await decide(sandbox, 'ask_recovery_details', 'Nsimba', { note: 'Quel était votre ancien numéro ?' });
  const [request] = await requests();
  expect(request).toMatchObject({ status: 'INFO_REQUESTED', user_note: 'Quel était votre ancien numéro ?' });

  const nurse = newDevice(sandbox);
  await nurse.signIn('nurse@tuvela.test');
  const cancelled = { p_id: request?.id ?? '' };
  await expect(nurse.call('cancel_account_recovery', cancelled)).rejects.toThrow('FORBIDDEN');
  await patient.call('cancel_account_recovery', cancelled);
  expect(await requests()).toMatchObject([{ status: 'CANCELLED' }]);
  await ask();
  expect(await requests()).toHaveLength(2);
});
