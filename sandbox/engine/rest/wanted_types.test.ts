import { afterAll, beforeAll, expect, test } from 'vitest';
import { type Sandbox, startSandbox } from '../../server';
import { signedInDevice } from '../../test_client';
import { seedId } from '../seed_id';

let sandbox: Sandbox;
beforeAll(async () => {
  sandbox = await startSandbox();
});
afterAll(() => sandbox.close());

const p_patient = seedId('patient PATIENT');

test.each([
  ['request_ai_assistance', { p_patient, p_task: 'SYMPTOM_STRUCTURING', p_purpose: 'Aide', p_user_input: 5 }],
  ['start_care_conversation', { p_patient, p_professional: seedId('user NURSE'), p_subject: 5 }],
  ['record_measurements', { p_patient, p_items: [5] }],
  [
    'available_days',
    { p_practitioner: seedId('user DOCTOR'), p_from: '2027-01-02', p_days: '21', p_mode: 'VIDEO' },
  ],
  ['birth_info', {}],
])('%s takes nothing of another type', async (name, params) => {
  const patient = await signedInDevice(sandbox, 'patient');
  const { error, status } = await patient.anyRest.schema('app').rpc(name, params);
  expect([status, error?.code]).toEqual([400, '22P02']);
});

test('neither does a table, nor a request, and nothing of it remains', async () => {
  const { anyRest, request } = await signedInDevice(sandbox, 'patient');
  const allergies = async () => (await anyRest.from('allergies').select().eq('patient_id', p_patient)).data;
  const before = await allergies();
  const rows = ['Iode', 5].map((substance) => ({ patient_id: p_patient, substance }));
  const { error, status } = await anyRest.from('allergies').insert(rows);
  expect([status, error?.code]).toEqual([400, '22P02']);
  expect((await request('/identity/phone/otp', { phone: 5 })).status).toBe(400);
  expect(await allergies()).toEqual(before);
});

test.each([
  ['available_days', { p_practitioner: seedId('user DOCTOR'), p_from: '', p_days: 3, p_mode: 'VIDEO' }],
  ['available_slots', { p_practitioner: seedId('user DOCTOR'), p_day: '2027-13-45', p_mode: 'VIDEO' }],
  ['cycle_report', { p_months: 1e15 }],
])('%s answers that no such day exists', async (name, params) => {
  const { anyRest } = await signedInDevice(sandbox, 'patient');
  const { error, status } = await anyRest.schema('app').rpc(name, params);
  expect([status, error?.code]).toEqual([400, '22008']);
});
