import { afterAll, beforeAll, expect, test } from 'vitest';
import { seedUserId } from '../account/seeds';
import { seedId } from '../engine/seed_id';
import { type Sandbox, startSandbox } from '../server';
import { decide, type newDevice, newestMessage, signedInDevice } from '../test_client';
import { seedWardId, wardPatientId } from './ward_seeds';

type Device = ReturnType<typeof newDevice>;

let sandbox: Sandbox;
let doctor: Device;
let nurse: Device;
let patient: Device;

const signedIn = (account: string) => signedInDevice(sandbox, account);

beforeAll(async () => {
  sandbox = await startSandbox();
  doctor = await signedIn('florence');
  nurse = await signedIn('nurse');
  patient = await signedIn('therese');
});
afterAll(() => sandbox.close());

const newsOf = async (device: Device) =>
  ((await device.rest.from('notifications').select('title_key')).data ?? []).map(
    ({ title_key }) => title_key,
  );

const onWard = async (device: Device, firstName: string) =>
  (await device.call('department_board', { p_department: seedWardId })).find(({ label }) =>
    label.includes(firstName),
  );

test('a patient who is taken over lies on the ward, and her record opens to who takes her in charge', async () => {
  const p_transfer = seedId('transfer Thérèse');
  const accept = { p_transfer, p_accept: true, p_department: seedWardId, p_note: null };
  const p_patient = wardPatientId('Thérèse');
  const readRecord = (device: Device) => device.call('patient_handoffs', { p_patient });

  expect(await doctor.call('transfer_brief', { p_transfer })).toEqual({
    reason: 'Hépatite aiguë, besoin de surveillance',
    patient_age_years: 39,
    patient_sex: 'FEMALE',
  });
  await expect((await signedIn('midwife')).call('decide_transfer', accept)).rejects.toThrow('FORBIDDEN');
  const elsewhere = seedId(`department ${seedId('organisation Centre de santé de Tshikula')} MATERNITY`);
  await expect(doctor.call('decide_transfer', { ...accept, p_department: elsewhere })).rejects.toThrow(
    'FORBIDDEN',
  );
  await nurse.call('report_department_capacity', { p_department: seedWardId, p_total: 20, p_available: 7 });
  const openAbout = async (device: Device) =>
    (await device.call('my_alert_center'))?.filter(({ patient_id }) => patient_id === p_patient).length;
  await decide(sandbox, 'raise_clinical_alert', 'Thérèse');
  expect([await openAbout(doctor), await newsOf(doctor)]).toEqual([0, []]);
  await doctor.call('decide_transfer', accept);
  expect(await openAbout(doctor), 'who takes her in hears what is dangerous').toBe(1);
  expect(await newsOf(doctor)).toEqual(['notifClinicalAlert']);
  // The first answer may have been lost, and a colleague may come too late.
  await doctor.call('decide_transfer', accept);
  const otherWard = seedId(`department ${seedId('organisation HOSPITAL')} EMERGENCY`);
  await expect(nurse.call('decide_transfer', { ...accept, p_department: otherWard })).rejects.toThrow(
    'ALREADY_DECIDED',
  );
  const refuse = { ...accept, p_accept: false, p_department: null, p_note: 'Plus de lit' };
  await expect(nurse.call('decide_transfer', refuse)).rejects.toThrow('ALREADY_DECIDED');
  expect(await newsOf(patient)).toContain('notifHospitalAdmission');

  const stay = await onWard(nurse, 'Thérèse');
  expect(stay).toMatchObject({ i_have_access: false, age_years: 39 });
  const p_admission = stay?.admission_id ?? '';
  const discharge = { p_admission, p_status: 'DISCHARGED', p_note: 'Retour à domicile' } as const;
  await expect(readRecord(nurse)).rejects.toThrow('FORBIDDEN');
  await expect(nurse.call('discharge_patient', discharge)).rejects.toThrow('FORBIDDEN');
  await nurse.call('join_admission_care', { p_admission });
  expect(await onWard(nurse, 'Thérèse')).toMatchObject({ i_have_access: true });
  expect(await readRecord(nurse)).toEqual([]);

  await patient.call('end_professional_access', { p_patient: null, p_member: seedUserId('NURSE') });
  expect(await onWard(nurse, 'Thérèse')).toMatchObject({ i_have_access: false });
  await nurse.call('join_admission_care', { p_admission });
  expect(await newestMessage(sandbox)).toMatchObject({
    to: 'therese@tuvela.test',
    text: expect.stringContaining('Béatrice'),
  });

  const reading = {
    type: 'SPO2',
    unit: '%',
    quality: 'GOOD' as const,
    measured_at: new Date().toISOString(),
  };
  const record = (who: typeof nurse, value = 97) =>
    who.call('record_measurements', {
      p_patient,
      p_items: [{ ...reading, value, client_id: crypto.randomUUID() }],
    });
  expect(await record(nurse, 80)).toMatchObject([{ evaluation: 'URGENT_VALUE' }]);
  expect(await newsOf(patient), 'the nurse stands at her bed').not.toContain('notifMeasurementUrgent');

  await expect(nurse.call('discharge_patient', { ...discharge, p_note: ' ok ' })).rejects.toThrow(
    'REASON_REQUIRED',
  );
  await nurse.call('discharge_patient', discharge);
  await nurse.call('discharge_patient', discharge);
  expect(await onWard(nurse, 'Thérèse')).toBeUndefined();
  await expect(nurse.call('handoff_prefill', { p_patient, p_hours: 12 })).rejects.toThrow('FORBIDDEN');

  // What she has measured and written at the bed still arrives; what a stranger sends doesn't.
  expect(await record(nurse)).toMatchObject([{ status: 'RECORDED' }]);
  await expect(record(await signedIn('midwife'))).rejects.toThrow('FORBIDDEN');
  const texts = { state: 'Calme', vitals: '', care_done: '', meds_given: '', incidents: '', todo: '' };
  const handoff = { p_id: null, p_patient, p_content: texts, p_hours: 12, p_ai: false };
  await nurse.call('save_handoff', { ...handoff, p_validate: true });
  expect(await nurse.call('patient_handoffs', { p_patient })).toMatchObject([{ content: texts }]);
  expect(await newsOf(patient)).toContain('notifHospitalDischarge');
  expect((await patient.rest.from('hospitalizations').select('reason, discharged_at')).data).toEqual([
    { reason: 'Hépatite aiguë, besoin de surveillance', discharged_at: expect.any(String) },
  ]);
  const beds = await doctor.call('facility_capacity');
  expect(beds?.find(({ department }) => department === 'Médecine interne')).toMatchObject({
    beds_available: 7,
  });
});

test('the worklist has every kind of item, and an alert seen in one list has left the other', async () => {
  await decide(sandbox, 'alert_responder', 'Florence');
  const kindsOf = async () => (await doctor.call('professional_worklist')).map(({ kind }) => kind);
  expect(new Set(await kindsOf())).toEqual(
    new Set([
      'EMERGENCY',
      'EMERGENCY_IN_PROGRESS',
      'CRITICAL_LAB_RESULT',
      'SPECIMEN_RECOLLECT',
      'MEASUREMENT_ALERT',
      'ADHERENCE_ALERT',
      'ADVERSE_EVENT',
      'SUBSTITUTION_REQUEST',
      'TRANSFER_REQUEST',
    ]),
  );
  const alerts = async () => (await doctor.call('my_alert_center')) ?? [];
  expect((await alerts()).map(({ kind }) => kind).sort()).toEqual([
    'ADHERENCE',
    'CLINICAL_RULE',
    'CRITICAL_RESULT',
    'MEASUREMENT',
  ]);
  const idOf = async (kind: string) => (await alerts()).find((alert) => alert.kind === kind)?.id ?? '';

  const seen = { p_note: '' };
  const p_alert = await idOf('CRITICAL_RESULT');
  await expect(nurse.call('acknowledge_critical_result', { p_alert, ...seen })).rejects.toThrow('FORBIDDEN');
  await doctor.call('acknowledge_critical_result', { p_alert, ...seen });
  await doctor.call('acknowledge_adherence_alert', { p_alert: await idOf('ADHERENCE'), ...seen });
  const measured = { p_alert: await idOf('MEASUREMENT'), p_resolve: false, ...seen };
  const ofPatient = { p_patient: wardPatientId('Jean-Bosco') };
  expect(await doctor.call('patient_measurement_alerts', ofPatient)).toHaveLength(1);
  await doctor.call('acknowledge_measurement_alert', measured);
  expect(await doctor.call('patient_measurement_alerts', ofPatient)).toHaveLength(1);
  const reading = { type: 'SPO2', value: 95, unit: '%', quality: 'GOOD' } as const;
  const p_items = [{ ...reading, client_id: crypto.randomUUID(), measured_at: new Date().toISOString() }];
  await doctor.call('record_measurements', { ...ofPatient, p_items });
  expect(await doctor.call('patient_measurement_alerts', ofPatient)).toEqual([]);
  const ruled = { p_alert: await idOf('CLINICAL_RULE'), p_resolve: false, ...seen };
  await doctor.call('acknowledge_clinical_alert', ruled);
  expect(await alerts()).toEqual([]);
  expect((await kindsOf()).sort()).toEqual([
    'ADVERSE_EVENT',
    'EMERGENCY',
    'EMERGENCY_IN_PROGRESS',
    'SPECIMEN_RECOLLECT',
    'SUBSTITUTION_REQUEST',
    'TRANSFER_REQUEST',
  ]);

  const p_report = seedId('adverse event Hubert');
  await expect(doctor.call('review_adverse_event', { p_report, p_note: 'ok' })).rejects.toThrow(
    'REASON_REQUIRED',
  );
  await doctor.call('review_adverse_event', { p_report, p_note: 'Dose réduite' });
  expect(await kindsOf()).not.toContain('ADVERSE_EVENT');

  await decide(sandbox, 'raise_clinical_alert', 'Albertine');
  expect(await newsOf(doctor)).toContain('notifClinicalAlert');
});

test('a task for a department belongs to who takes it, and its author hears how it ended', async () => {
  const colleague = await signedIn('clarisse');
  const task = {
    patient_id: wardPatientId('Albertine'),
    title: ' Peser la patiente ',
    details: '',
    category: 'VITALS',
    priority: 'ROUTINE',
    priority_basis: '',
    due_at: null,
    assigned_user_id: null,
    assigned_department_id: seedWardId,
  } as const;
  await expect(nurse.call('create_care_task', { p: task })).rejects.toThrow('FORBIDDEN');
  // Whoever works elsewhere hears of no patient by a task.
  const toStranger = { ...task, assigned_user_id: seedUserId('MIDWIFE'), assigned_department_id: null };
  await expect(doctor.call('create_care_task', { p: toStranger })).rejects.toThrow('FORBIDDEN');
  await doctor.call('create_care_task', { p: task });
  const rowOf = async (device: Device, p_scope: 'MINE' | 'CREATED') =>
    (await device.call('my_task_board', { p_scope }))?.find(({ title }) => title === 'Peser la patiente');
  const { id: p_task = '' } = (await rowOf(nurse, 'MINE')) ?? {};
  expect(await newsOf(colleague)).toContain('notifTaskAssigned');

  const start = { p_task, p_status: 'IN_PROGRESS', p_note: null } as const;
  await nurse.call('set_care_task_status', start);
  await nurse.call('set_care_task_status', start);
  expect(await rowOf(colleague, 'MINE')).toMatchObject({
    status: 'IN_PROGRESS',
    mine: false,
    assigned_to: 'Ngalula Mbuyi Béatrice',
  });
  await expect(colleague.call('set_care_task_status', start)).rejects.toThrow('ALREADY_DECIDED');

  const p_due = new Date(Date.now() - 3 * 3_600_000).toISOString();
  await doctor.call('reassign_care_task', { p_task, p_user: null, p_due, p_note: null });
  expect(await rowOf(doctor, 'CREATED')).toMatchObject({ overdue: true });
  expect(await newsOf(doctor)).toContain('notifTaskEscalated');
  const cancel = { p_task, p_status: 'CANCELLED', p_note: 'Plus nécessaire' } as const;
  await expect(nurse.call('set_care_task_status', cancel)).rejects.toThrow('FORBIDDEN');
  await nurse.call('set_care_task_status', { p_task, p_status: 'DONE', p_note: '' });
  expect(await newsOf(doctor)).toContain('notifTaskDone');
  expect(await rowOf(nurse, 'MINE')).toBeUndefined();
  const history = await doctor.call('care_task_history', { p_task });
  expect(history.events?.map(({ action, to }) => to ?? action)).toEqual([
    'CREATED',
    'IN_PROGRESS',
    'RESCHEDULED',
    'OVERDUE_NOTIFIED',
    'ESCALATED',
    'DONE',
  ]);
  expect((await nurse.call('task_assignees'))?.map(({ id }) => id)).not.toContain(seedUserId('NURSE'));
});
