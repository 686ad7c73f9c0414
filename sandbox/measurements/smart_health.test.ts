/*
 * Runs the monitoring procedures end to end for one monitored patient, seen by the patient and by
 * a doctor: where readings come from, how repeated step counts merge, what the observations count,
 * and how the report file is delivered. The tests share one sandbox and run in order. Later ones
 * count readings that earlier ones recorded, so moving or skipping a test changes the expected
 * numbers.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import type { MeasurementItem } from '../../contract/measurements/readings';
import { seedId } from '../engine/seed_id';
import { type Sandbox, startSandbox } from '../server';
import { signedInDevice } from '../test_client';
import { monitoredPatientId as joseph } from './monitored_patient';

type Device = Awaited<ReturnType<typeof signedInDevice>>;

let sandbox: Sandbox;
let patient: Device;
let doctor: Device;
beforeAll(async () => {
  sandbox = await startSandbox();
  patient = await signedInDevice(sandbox, 'joseph');
  doctor = await signedInDevice(sandbox, 'doctor');
});
afterAll(() => sandbox.close());

const minutesAgo = (minutes: number) => new Date(Date.now() - minutes * 60_000).toISOString();
/**
 * Worked out once when the file loads. The end lies a minute ahead, so that readings taken while
 * the tests run still fall inside.
 */
const month = { p_patient: joseph, p_from: minutesAgo(30 * 1440), p_to: minutesAgo(-1) };

/**
 * Records for the same patient whichever device sends. An item overrides any default, so `{}`
 * would be a pulse of 72 taken now, and a refused item fails the calling test here.
 */
async function record(device: Device, ...items: Partial<MeasurementItem>[]) {
  const taken = items.map((item) => ({
    client_id: crypto.randomUUID(),
    type: 'HEART_RATE',
    value: 72,
    unit: 'bpm',
    measured_at: minutesAgo(0),
    quality: 'GOOD' as const,
    ...item,
  }));
  const answers = await device.call('record_measurements', { p_patient: joseph, p_items: taken });
  expect(answers.map(({ status }) => status)).toEqual(taken.map(() => 'RECORDED'));
}

test('each reading says where it comes from, who vouches for it, and how good its signal was', async () => {
  // The session is recorded before the reading that names it, because signal quality and algorithm
  // version are looked up there and not in the reading.
  const session = seedId('a pulse by camera');
  await patient.call('record_health_session', {
    p_patient: joseph,
    p_session: {
      id: session,
      client_id: session,
      kind: 'PPG_HEART',
      category: 'C_ESTIMATE',
      started_at: minutesAgo(1),
      ended_at: minutesAgo(0),
      method: 'CAMERA_PPG',
      algorithm_version: 'tuvela-ppg-ac-1.0',
      signal_quality: 0.6,
      status: 'VALID',
      metrics: {},
    },
  });
  await record(
    patient,
    { context: { method: 'CAMERA_PPG', session_id: session } },
    { type: 'BODY_TEMPERATURE', unit: '°C', value: 36.8, context: { method: 'THERMOMETER_READING' } },
    {
      type: 'SPO2',
      unit: '%',
      value: 97,
      context: { method: 'HEALTH_CONNECT', import_origin: 'Health Connect · Montre' },
    },
  );
  await record(doctor, { type: 'BODY_WEIGHT', unit: 'kg', value: 71 });
  const { latest, open_alerts } = await patient.call('smart_health_overview', { p_patient: joseph });
  // Rows come in the fixed order of types, not in the order of recording. The blood pressure was
  // not recorded here; it was in the sandbox before.
  const facts = (latest ?? []).map((row) => [row.type, row.category, row.validation, row.signal_quality]);
  expect(facts).toEqual([
    ['BLOOD_PRESSURE', 'A_DEVICE', 'VALIDATED_MEDICAL_DEVICE', null],
    ['HEART_RATE', 'C_ESTIMATE', 'ESTIMATE_NOT_VALIDATED', 0.6],
    ['BODY_TEMPERATURE', 'E_MANUAL', 'PATIENT_REPORTED', null],
    ['SPO2', 'D_IMPORTED', 'IMPORTED_UNVERIFIED', null],
    ['BODY_WEIGHT', 'E_MANUAL', 'PROFESSIONAL_ENTRY', null],
  ]);
  expect(open_alerts).toBe(2);
  const { rows } = await doctor.call('measurement_report_rows', {
    ...month,
    p_types: ['SPO2', 'HEART_RATE'],
  });
  // Asking for SPO2 first puts it first, although the usual order has the pulse before it.
  expect(rows?.[0]).toMatchObject({ type: 'SPO2', device: 'Health Connect · Montre' });
  expect(rows?.[1]).toMatchObject({ algorithm_version: 'tuvela-ppg-ac-1.0', method: 'CAMERA_PPG' });
});

test("a day's steps that were imported again in the evening count once", async () => {
  const steps = { type: 'STEPS', unit: 'pas/j', context: { method: 'HEALTH_CONNECT' } };
  // Kept in a constant so that both imports carry the very same time.
  const yesterday = minutesAgo(1440);
  await record(
    patient,
    { ...steps, value: 3100, measured_at: yesterday },
    { ...steps, value: 8200, measured_at: yesterday },
    { ...steps, value: 5000, measured_at: minutesAgo(2880) },
  );
  const { rows } = await patient.call('measurement_report_rows', { ...month, p_types: ['STEPS'] });
  // Yesterday's 3100 gives way to 8200, and the newer day comes first. The average is (8200 +
  // 5000) / 2 = 6600.
  expect(rows?.map(({ value }) => value)).toEqual([8200, 5000]);
  const summary = await doctor.call('measurement_summary', { ...month, p_type: 'STEPS' });
  expect(summary).toMatchObject({ count: 2, avg: 6600 });
});

test('what stands out is counted, and an unusual last value told', async () => {
  const look = (p_days: number) => patient.call('measurement_observations', { p_patient: joseph, p_days });
  const before = await look(30);
  expect(before).toMatchObject({ urgent_alerts: 1, medical_alerts: 1, missing: 3 });
  expect(before.data_quality).toMatchObject({ low_quality_estimates: 1 });
  const saturation = { type: 'SPO2', unit: '%' };
  // Taken 600 to 596 minutes ago, one minute apart, so all five are older than the 91 that
  // follows. With the 97 from the first test that makes the 7 readings expected below.
  const usual = [97, 98, 97, 98, 97].map((value, index) => ({
    ...saturation,
    value,
    measured_at: minutesAgo(600 - index),
  }));
  await record(patient, ...usual, { ...saturation, value: 91 });
  const { statistics } = await look(7);
  expect(statistics?.find(({ type }) => type === 'SPO2')).toMatchObject({
    count: 7,
    min: 91,
    first: 97,
    last: 91,
    unusual_last_value: true,
  });
  // Falling from 97 to 91 is not yet inconsistent, but 55 moments after 91 is.
  expect((await look(7)).data_quality?.inconsistent_pairs).toBe(0);
  await record(patient, { ...saturation, value: 55 });
  expect((await look(7)).data_quality?.inconsistent_pairs).toBe(1);
});

test('the report is a document that the care team opens, and nobody else', async () => {
  await patient.call('generate_monitoring_report', month);
  const [report] = (await doctor.call('my_medical_documents', { p_patient: joseph })) ?? [];
  expect(report).toMatchObject({ type: 'REPORT', title: 'Rapport de surveillance (30 jours)' });
  const open = (device: Device) => device.storage.from('medical-documents').download(report?.path ?? '');
  // The call answers before the file is stored, so the download is repeated until it has a
  // plausible size.
  await expect.poll(async () => (await open(doctor)).data?.size).toBeGreaterThan(1500);
  const { data } = await open(doctor);
  // Every PDF begins with these five characters.
  expect(await data?.slice(0, 5).text()).toBe('%PDF-');
  expect((await open(await signedInDevice(sandbox, 'midwife'))).data).toBeNull();
});
