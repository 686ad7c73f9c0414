import { afterAll, beforeAll, expect, test } from 'vitest';
import { type Sandbox, startSandbox } from '../server';
import { confirmAddress, decide, newDevice } from '../test_client';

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

test('a former account opens with the new address and password, and holds what was entered meanwhile', async () => {
  const former = newDevice(sandbox);
  await former.signIn('patient@tuvela.test');
  const { patient_id: patientId, date_of_birth } = await former.call('record_overview');

  const phone = newDevice(sandbox);
  const [email, password] = ['grace@example.cd', 'malamu-2031'];
  await phone.auth.signUp({ email, password, options: { data: { account_kind: 'PATIENT' } } });
  await confirmAddress(sandbox);
  await phone.signIn(email, password);
  await phone.call('accept_current_legal_documents');
  const present = await phone.call('create_patient_profile_v2', {
    p_date_of_birth: date_of_birth ?? '',
    p_sex: 'FEMALE',
    p_last_name: 'NSIMBA',
    p_middle_name: 'MAKIESE',
    p_first_name: 'Grâce',
    p_nationality_code: 'CD',
    p_phone: '+243829990011',
    p_zone_code: null,
    p_address_detail: null,
    p_address_line: '4, avenue du Port',
    p_emergency_name: 'Ilunga',
    p_emergency_relation: null,
    p_emergency_phone: null,
    p_emergency_address: null,
  });
  const allergy = { patient_id: present, substance: 'Arachide', category: 'FOOD', reaction: null };
  await phone.rest.from('allergies').insert(allergy);
  expect(await phone.call('my_identity_overview')).toMatchObject({ possible_existing_account: true });
  await phone.call('request_account_recovery', { p_reason: 'MATCH_DETECTED', p_message: 'Ancien numéro' });
  await decide(sandbox, 'return_account', '(patient@tuvela.test)', { note: 'Bienvenue.' });

  const later = newDevice(sandbox);
  expect((await later.signIn('patient@tuvela.test')).error?.code).toBe('invalid_credentials');
  await later.signIn(email, password);
  expect((await later.register('new phone')).data).toMatchObject({ status: 'ACTIVE' });
  const record = await later.call('record_overview');
  expect(record).toMatchObject({
    patient_id: patientId,
    address_line: '4, avenue du Port',
    address_detail: null,
  });
  expect(record.allergies?.map(({ substance }) => substance)).toContain('Arachide');
  expect(await later.call('my_identity_overview')).toMatchObject({ email, status: 'VERIFIED' });
});

test('whoever has lost her mailbox gets in by another one, once an agent has spoken with her', async () => {
  const email = 'nouvelle@example.cd';
  await decide(sandbox, 'change_address', '(hospital@tuvela.test)', { email });
  const phone = newDevice(sandbox);
  expect((await phone.signIn('hospital@tuvela.test')).error?.code).toBe('invalid_credentials');
  expect((await phone.signIn(email)).error?.code).toBe('email_not_confirmed');
  await phone.auth.resetPasswordForEmail(email);
  await confirmAddress(sandbox);
  expect((await phone.signIn(email)).error).toBeNull();
});
