import { afterAll, beforeAll, expect, test } from 'vitest';
import { seedUserId } from '../account/seeds';
import { seedDoctorId } from '../care_team/seeds';
import { seedId } from '../engine/seed_id';
import { type Sandbox, startSandbox } from '../server';
import { confirmAddress, decide, newDevice } from '../test_client';

let sandbox: Sandbox;
beforeAll(async () => {
  sandbox = await startSandbox();
});
afterAll(() => sandbox.close());

async function signIn(account: string, device = account) {
  const phone = newDevice(sandbox);
  await phone.signIn(`${account}@tuvela.test`);
  await phone.register(device, true);
  return phone;
}

const [mother, daughter, son] = [
  seedId('patient PATIENT'),
  seedId('patient Daniella'),
  seedId('patient Nathan'),
];

test('what is withdrawn is refused at the next look, for that patient alone, and stands in the log', async () => {
  const [patient, doctor] = [await signIn('patient'), await signIn('doctor')];
  const read = (p_patient: string) =>
    doctor.call('read_patient_timeline', {
      p_patient,
      p_purpose: 'Consultation',
      p_before: null,
      p_before_id: null,
      p_limit: 1,
    });
  const rights = (p_patient: string) => doctor.call('my_access_rights', { p_patient });
  const centre = (p_patient: string | null) => patient.call('my_privacy_center', { p_patient });
  const latest = async (p_patient: string | null) =>
    (await patient.call('my_privacy_history', { p_patient, p_limit: 1 }))?.[0];

  await read(mother);
  expect(await rights(mother)).toMatchObject({ allowed_scopes: expect.arrayContaining(['MEDICAL_RECORDS']) });
  const consent = (await centre(null)).consents?.find(({ grantee }) => grantee.includes('Patrick'));
  await patient.call('revoke_consent', { p_consent: consent?.id ?? '' });
  await expect(read(mother)).rejects.toThrow('FORBIDDEN');
  expect(await rights(mother)).toMatchObject({ allowed_scopes: [], consents: [] });
  expect(await latest(null)).toMatchObject({ action: 'PRIVACY_CONSENT_REVOKED', is_me: true });
  // He still belongs to her team, but not to those who see something.
  expect((await centre(null)).professionals).not.toContainEqual(
    expect.objectContaining({ user_id: seedUserId('DOCTOR') }),
  );
  // Asked again, and willing, he is let in again.
  await patient.call('request_doctor_follow', {
    p_doctor: seedUserId('DOCTOR'),
    p_kind: 'GENERAL',
    p_message: null,
  });
  await decide(sandbox, 'accept_follow', 'Grâce');
  await read(mother);

  await read(daughter);
  await patient.call('end_professional_access', { p_patient: daughter, p_member: seedUserId('DOCTOR') });
  await expect(read(daughter)).rejects.toThrow('FORBIDDEN');
  await expect(
    doctor.call('open_care_conversation', { p_patient: daughter, p_subject: 'Suivi' }),
  ).rejects.toThrow('FORBIDDEN');
  expect(await centre(daughter)).toMatchObject({ professionals: [], consents: [{ active: false }] });
  expect(await latest(daughter)).toMatchObject({ action: 'PRIVACY_PROFESSIONAL_ACCESS_ENDED' });
  await read(son);
});

test('a consent ends on its day, and one that rests on another ground never', async () => {
  const patient = await signIn('patient');
  const consentOf = async (name: string) =>
    (await patient.call('my_privacy_center', { p_patient: null })).consents?.find(({ grantee }) =>
      grantee.includes(name),
    );
  expect(await consentOf('Joséphine')).toMatchObject({ active: true });
  await decide(sandbox, 'move_clock', '', { days: '61' });
  expect(await consentOf('Joséphine')).toMatchObject({ active: false });
  expect(await patient.call('my_privacy_history', { p_patient: null, p_limit: 1 })).toMatchObject([
    { action: 'PRIVACY_CONSENT_EXPIRED', who: 'Tuvela' },
  ]);
  await decide(sandbox, 'move_clock', '', { days: '0' });

  const kept = (await consentOf('Elikya'))?.id ?? '';
  await expect(patient.call('revoke_consent', { p_consent: kept })).rejects.toThrow('FORBIDDEN');
});

test('nobody else decides about a record, or learns what was decided', async () => {
  const [patient, doctor, nurse] = [await signIn('patient'), await signIn('doctor'), await signIn('nurse')];
  const { consents, caregivers, measurement_devices, app_devices, requests } = await patient.call(
    'my_privacy_center',
    { p_patient: null },
  );
  const idOf = (rows: { id: string }[] | null) => rows?.[0]?.id ?? '';
  for (const other of [doctor, nurse]) {
    const attempts = await Promise.allSettled([
      other.call('my_privacy_center', { p_patient: mother }),
      other.call('my_privacy_history', { p_patient: mother, p_limit: 300 }),
      other.call('revoke_consent', { p_consent: idOf(consents) }),
      other.call('end_professional_access', { p_patient: mother, p_member: seedDoctorId('Sarah') }),
      other.call('revoke_caregiver', { p_link: idOf(caregivers) }),
      other.call('revoke_patient_device', { p_device: idOf(measurement_devices) }),
      other.call('revoke_device', { p_device_id: idOf(app_devices) }),
      other.call('cancel_privacy_request', { p_request: idOf(requests) }),
    ]);
    expect(attempts.map((attempt) => `${attempt.status === 'rejected' && attempt.reason}`)).toEqual(
      attempts.map(() => 'Error: FORBIDDEN'),
    );
  }
  await expect(patient.call('my_access_rights', { p_patient: mother })).rejects.toThrow('FORBIDDEN');
});

test('a request is answered in writing, and a refusal says on what it rests', async () => {
  const patient = await signIn('patient');
  const kind = { p_kind: 'DELETE_DATA', p_target_type: null, p_target_id: null, p_details: null } as const;
  await patient.call('submit_privacy_request', { ...kind, p_patient: son });
  const request = async () =>
    (await patient.call('my_privacy_center', { p_patient: son })).requests?.[0] ?? { id: '' };
  const response = 'Les soins reçus doivent être conservés.';
  await expect(decide(sandbox, 'refuse_privacy_request', 'Nathan', { response })).rejects.toThrow(
    'REASON_REQUIRED',
  );
  await decide(sandbox, 'review_privacy_request', 'Nathan');
  await expect(patient.call('cancel_privacy_request', { p_request: (await request()).id })).rejects.toThrow(
    'FORBIDDEN',
  );
  await decide(sandbox, 'refuse_privacy_request', 'Nathan', {
    response,
    legal_basis: 'MEDICAL_RECORD_KEEPING',
  });
  expect(await request()).toMatchObject({
    status: 'REJECTED',
    response,
    legal_basis: 'MEDICAL_RECORD_KEEPING',
  });

  await patient.call('submit_privacy_request', { ...kind, p_kind: 'RECTIFY', p_patient: son });
  const correct = (date_of_birth: string) =>
    decide(sandbox, 'complete_privacy_request', 'Nathan: RECTIFY', { response: 'Corrigé.', date_of_birth });
  await expect(correct('08/03/2019')).rejects.toThrow('FIELDS_MISSING');
  await correct('2019-03-08');
  expect(await patient.call('my_represented_patients')).toContainEqual(
    expect.objectContaining({ patient_id: son, date_of_birth: '2019-03-08' }),
  );
});

test('a phone that its owner has disconnected is signed out, and takes her back when she signs in', async () => {
  const lost = await signIn('patient', 'first phone');
  const { app_devices } = await lost.call('my_privacy_center', { p_patient: null });
  await lost.call('revoke_device', { p_device_id: app_devices?.at(-1)?.id ?? '' });
  await expect(lost.call('my_home_summary')).rejects.toThrow('AUTH_REQUIRED');
  expect((await lost.register('first phone')).data).toEqual({ status: 'DEVICE_REVOKED' });
  const back = newDevice(sandbox);
  await back.signIn('patient@tuvela.test');
  expect((await back.register('first phone')).data).toMatchObject({ status: 'ACTIVE' });
  expect((await lost.register('first phone')).data).toBeNull();
});

test('an organisation has data too, and an answer to what it asks', async () => {
  const pharmacy = await signIn('pharmacy');
  const kind = { p_kind: 'ACCESS_COPY', p_target_type: null, p_target_id: null, p_details: null } as const;
  await pharmacy.call('submit_privacy_request', { ...kind, p_patient: null });
  await decide(sandbox, 'complete_privacy_request', 'Pharmacie Bomoyi', { response: 'Envoyée par e-mail.' });
  expect(await pharmacy.call('my_privacy_center', { p_patient: null })).toMatchObject({
    app_devices: [{ platform: 'android' }],
    consents: [],
    requests: [{ status: 'COMPLETED', response: 'Envoyée par e-mail.' }],
  });
});

test('an account is closed as its holder has asked, and her address opens a new one', async () => {
  const patient = await signIn('patient');
  const details = { p_kind: 'DELETE_DATA', p_target_type: null, p_target_id: null, p_patient: null } as const;
  await patient.call('submit_privacy_request', { ...details, p_details: 'Fermez mon compte.' });
  const close = (closed_address: string) =>
    decide(sandbox, 'complete_privacy_request', 'Grâce: DELETE', { response: 'Adieu.', closed_address });
  await expect(close('doctor@tuvela.test')).rejects.toThrow('FIELDS_MISSING');
  await close('patient@tuvela.test');

  await expect(patient.call('my_home_summary')).rejects.toThrow('AUTH_REQUIRED');
  const doctor = await signIn('doctor');
  expect(await doctor.call('my_access_rights', { p_patient: mother })).toMatchObject({ consents: [] });
  const phone = newDevice(sandbox);
  const again = { email: 'patient@tuvela.test', password: 'mbote-2030' };
  expect((await phone.auth.signInWithPassword(again)).error?.code).toBe('invalid_credentials');
  const options = { data: { account_kind: 'PATIENT' } };
  expect((await phone.auth.signUp({ ...again, options })).error).toBeNull();
  await confirmAddress(sandbox);
  expect((await phone.auth.signInWithPassword(again)).error).toBeNull();
});
