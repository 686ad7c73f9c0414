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
    { p_practitioner: seedId('user DOCTOR'), p_from: '2027-01-02', p_days: '21', p_mode: null },
  ],
  ['birth_info', {}],
])('%s takes nothing of another type', async (name, params) => {
  const patient = await signedInDevice(sandbox, 'patient');
  const { error, status } = await patient.anyRest.schema('app').rpc(name, params);
  expect([status, error?.code]).toEqual([400, '22P02']);
});

test('neither does a table', async () => {
  const patient = await signedInDevice(sandbox, 'patient');
  const { error, status } = await patient.anyRest
    .from('allergies')
    .insert({ patient_id: p_patient, substance: 5 });
  expect([status, error?.code]).toEqual([400, '22P02']);
});
