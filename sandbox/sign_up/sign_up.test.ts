import { afterAll, beforeAll, expect, test } from 'vitest';
import type { PatientProfileParams } from '../../contract/sign_up';
import { type Sandbox, startSandbox } from '../server';
import { confirmAddress, decide, newDevice } from '../test_client';

let sandbox: Sandbox;
beforeAll(async () => {
  sandbox = await startSandbox();
});
afterAll(() => sandbox.close());

const profile: PatientProfileParams = {
  p_date_of_birth: '1990-05-17',
  p_sex: 'FEMALE',
  p_last_name: 'KABEYA',
  p_middle_name: null,
  p_first_name: 'Aline',
  p_nationality_code: 'CD',
  p_phone: '+243812345678',
  p_zone_code: 'CD-KN',
  p_address_detail: null,
  p_address_line: '12, avenue Kasa-Vubu',
  p_emergency_name: 'Kabeya Jean',
  p_emergency_relation: 'FATHER',
  p_emergency_phone: '+243998877665',
  p_emergency_address: null,
};

test('a confirmed account gets one patient record, once its holder agrees to the terms', async () => {
  const phone = newDevice(sandbox);
  const email = 'aline@example.cd';
  await phone.auth.signUp({ email, password: 'mbote-2030', options: { data: { account_kind: 'PATIENT' } } });
  await confirmAddress(sandbox);
  await phone.signIn(email);

  await expect(phone.call('create_patient_profile_v2', profile)).rejects.toThrow('TERMS_NOT_ACCEPTED');
  await phone.call('accept_current_legal_documents');
  const child = { ...profile, p_date_of_birth: `${new Date().getFullYear() - 9}-01-01` };
  await expect(phone.call('create_patient_profile_v2', child)).rejects.toThrow('MINOR_MUST_BE_DECLARED');

  const patientId = await phone.call('create_patient_profile_v2', profile);
  expect(await phone.call('my_onboarding_state')).toMatchObject({
    patient_id: patientId,
    identity_status: 'NOT_SUBMITTED',
  });
  expect(await phone.call('my_home_summary')).toMatchObject({ full_name: 'KABEYA Aline', sex: 'FEMALE' });
  const { data } = await phone.rest.from('profiles').select('first_name, email');
  expect(data).toEqual([{ first_name: 'Aline', email }]);
  await expect(phone.call('create_patient_profile_v2', profile)).rejects.toThrow('ALREADY_EXISTS');
});

test('an organisation keeps its name when whoever runs it becomes a patient, and has to prove another number', async () => {
  const phone = newDevice(sandbox);
  await phone.signIn('hospital@tuvela.test');
  expect(await phone.call('my_identity_overview')).toMatchObject({ phone_verified: true });
  await phone.call('accept_current_legal_documents');
  await phone.call('create_patient_profile_v2', profile);
  expect(await phone.call('my_identity_overview')).toMatchObject({ phone_verified: false });

  const name = { p_last: 'KABEYA', p_middle: 'NGALULA', p_first: 'Aline' };
  await phone.call('request_name_change', { ...name, p_reason: 'Postnom' });
  await decide(sandbox, 'accept_name_change', 'KABEYA NGALULA');
  const { data } = await phone.rest.from('profiles').select('last_name, middle_name, first_name');
  expect(data).toEqual([{ last_name: 'KABEYA', middle_name: 'NGALULA', first_name: 'Aline' }]);
  expect(await phone.call('my_home_summary')).toMatchObject({ full_name: 'Hôpital Elikya' });
});
