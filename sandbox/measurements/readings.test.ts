import { afterAll, beforeAll, expect, test } from 'vitest';
import type { MeasurementItem } from '../../contract/measurements/readings';
import { seedId } from '../engine/seed_id';
import { type Sandbox, startSandbox } from '../server';
import { signedInDevice } from '../test_client';
import { monitoredPatientId as joseph } from './monitored_patient';

let sandbox: Sandbox;
let nurse: Awaited<ReturnType<typeof signedInDevice>>;
let ahead = 0;
beforeAll(async () => {
  sandbox = await startSandbox({ now: () => Date.now() + ahead });
  nurse = await signedInDevice(sandbox, 'nurse');
});
afterAll(() => sandbox.close());

type Typed = Pick<MeasurementItem, 'type' | 'value' | 'unit'> & Partial<MeasurementItem>;

const item = (typed: Typed): MeasurementItem => ({
  client_id: crypto.randomUUID(),
  measured_at: new Date(Date.now() + ahead).toISOString(),
  quality: 'GOOD',
  ...typed,
});

const glucose = { type: 'BLOOD_GLUCOSE' };
const pressure = { type: 'BLOOD_PRESSURE', unit: 'mmHg' };
const pain = { type: 'PAIN_SCORE', unit: '/10' };
const estimate = true as const;
const monitor = seedId('device blood pressure');

test.each([
  [{ ...glucose, value: 110, unit: 'mmol/L' }, 'VALUE_OUT_OF_PLAUSIBLE_RANGE'],
  [{ ...glucose, value: 110, unit: 'mg/dL' }, null],
  [{ ...glucose, value: 5.5, unit: 'mg/dL' }, 'VALUE_OUT_OF_PLAUSIBLE_RANGE'],
  [{ ...glucose, value: 5.5, unit: '%' }, 'UNIT_NOT_ALLOWED_FOR_TYPE'],
  [{ ...pressure, value: 120, value_secondary: null }, null],
  [{ ...pressure, value: 80, value_secondary: 120 }, 'SECONDARY_VALUE_INVALID'],
  [{ ...pain, value: 7.5 }, 'VALUE_OUT_OF_PLAUSIBLE_RANGE'],
  [{ ...pain, value: 0 }, null],
  [{ ...pressure, value: 120, estimate }, 'PHONE_CANNOT_MEASURE_BLOOD_PRESSURE'],
  [{ type: 'SPO2', unit: '%', value: 97, estimate }, 'PHONE_ESTIMATE_NOT_ALLOWED_FOR_TYPE'],
  [{ type: 'HEART_RATE', unit: 'bpm', value: 70, estimate }, null],
  [{ ...pressure, value: 120, device_id: monitor }, 'DEVICE_NOT_REGISTERED_FOR_PATIENT'],
  [{ ...pain, value: 1, measured_at: '1912-01-01T00:00:00.000Z' }, 'MEASURED_AT_OUT_OF_RANGE'],
])('%j is refused because of %s', async (typed, reason) => {
  const [verdict] = await nurse.call('record_measurements', { p_patient: joseph, p_items: [item(typed)] });
  expect(verdict).toMatchObject({ status: reason ? 'REJECTED' : 'RECORDED', reason });
});

const minute = 60_000;
const mother = seedId('patient PATIENT');

const saturation = (value: number, more: Partial<MeasurementItem> = {}) =>
  item({ type: 'SPO2', unit: '%', value, ...more });
const imported = { context: { method: 'HEALTH_CONNECT' } };
const pulse = (value: number) => item({ type: 'HEART_RATE', unit: 'bpm', value });

/** Records what was measured some minutes later, and answers what it means. */
async function later(minutes: number, p_patient: string, ...p_items: MeasurementItem[]) {
  ahead += minutes * minute;
  if (minutes >= 60) nurse = await signedInDevice(sandbox, 'nurse');
  const items = p_items.map((each) => ({ ...each, measured_at: new Date(Date.now() + ahead).toISOString() }));
  const verdicts = await nurse.call('record_measurements', { p_patient, p_items: items });
  return verdicts.map(({ evaluation }) => evaluation);
}

const alertsOf = async (p_patient: string, type: string) =>
  ((await nurse.call('patient_measurement_alerts', { p_patient })) ?? [])
    .filter((alert) => alert.type === type)
    .map(({ severity, value }) => [severity, value]);

const acknowledge = (professional: typeof nurse, p_alert = '') =>
  professional.call('acknowledge_measurement_alert', { p_alert, p_note: '', p_resolve: false });

test('a dangerous value alerts everybody once, a worse one again, and stays until somebody has acted', async () => {
  const doctor = await signedInDevice(sandbox, 'doctor');
  const patient = await signedInDevice(sandbox, 'patient');
  const toldOf = async (device: typeof nurse, key: string) =>
    (await device.rest.from('notifications').select('title_key').throwOnError()).data.filter(
      ({ title_key }) => title_key === key,
    ).length;
  const told = async () => [
    await toldOf(doctor, 'notifMeasurementAlertCareTeam'),
    (await toldOf(patient, 'notifMeasurementUrgent')) - before,
  ];
  const before = await toldOf(patient, 'notifMeasurementUrgent');
  const unseen = async () =>
    ((await doctor.call('my_alert_center')) ?? []).filter(({ patient_id }) => patient_id === mother);

  const first = saturation(77);
  expect(await later(1, mother, first)).toEqual(['URGENT_VALUE']);
  // The answer was lost.
  expect(await later(0, mother, first)).toEqual(['URGENT_VALUE']);
  expect(await told()).toEqual([1, 1]);
  const [alert] = await unseen();
  expect(alert?.why).toBe('Saturation en oxygène hors des limites : 77\u00a0%');
  await acknowledge(doctor, alert?.id);

  expect(await later(5, mother, saturation(84))).toEqual(['URGENT_VALUE']);
  expect([await unseen(), await told()]).toEqual([[], [1, 1]]);
  expect(await later(5, mother, saturation(70))).toEqual(['URGENT_VALUE']);
  expect([(await unseen()).length, await told()]).toEqual([1, [2, 2]]);
  expect(await alertsOf(mother, 'SPO2')).toEqual([['URGENT', 70]]);

  // What another application has sent, or what was measured before, changes nothing.
  expect(await later(5, mother, saturation(97, imported))).toEqual([null]);
  const old = saturation(97, { measured_at: new Date(Date.now() - 60 * minute).toISOString() });
  await nurse.call('record_measurements', { p_patient: mother, p_items: [old] });
  expect(await alertsOf(mother, 'SPO2')).toEqual([['URGENT', 70]]);
  expect(await later(5, mother, saturation(92))).toEqual(['ISOLATED_BREACH_REMEASURE']);
  expect(await alertsOf(mother, 'SPO2'), 'nobody has seen it').toEqual([['URGENT', 70]]);
  await acknowledge(doctor, (await unseen())[0]?.id);
  expect(await alertsOf(mother, 'SPO2')).toEqual([]);
  expect(await later(5, mother, saturation(80, imported))).toEqual(['ISOLATED_BREACH_REMEASURE']);
  expect(await alertsOf(mother, 'SPO2')).toEqual([]);

  // She no longer looks at the answer to what was sent later.
  const asked = await toldOf(patient, 'notifMeasurementRemeasure');
  const sentLater = saturation(80, imported);
  ahead += 30 * minute;
  await nurse.call('record_measurements', { p_patient: mother, p_items: [sentLater] });
  expect((await toldOf(patient, 'notifMeasurementRemeasure')) - asked).toBe(1);
});

test('what a plan asks for is measured again first, and is an alert when it comes back within a day', async () => {
  const day = 24 * 60;
  expect(await alertsOf(joseph, 'HEART_RATE')).toEqual([['WARNING', 104]]);
  expect(await later(day, joseph, pulse(80))).toEqual([null]);
  const center = (await nurse.call('my_alert_center')) ?? [];
  await acknowledge(nurse, center.find(({ why }) => why === 'Pouls trop rapide : 104\u00a0bpm')?.id);
  expect(await alertsOf(joseph, 'HEART_RATE')).toEqual([]);
  expect(await later(5, joseph, pulse(110))).toEqual(['ISOLATED_BREACH_REMEASURE']);
  expect(await later(day + 1, joseph, pulse(110))).toEqual(['ISOLATED_BREACH_REMEASURE']);
  expect(await alertsOf(joseph, 'HEART_RATE')).toEqual([]);
  expect(await later(60, joseph, pulse(108))).toEqual(['ALERT_RAISED']);
  expect(await alertsOf(joseph, 'HEART_RATE')).toEqual([['WARNING', 108]]);
  // Nobody has asked for hers, so that nobody is called.
  expect(await later(1, mother, pulse(110))).toEqual(['ISOLATED_BREACH_REMEASURE']);
  expect(await later(1, mother, pulse(110))).toEqual([null]);
  expect(await alertsOf(mother, 'HEART_RATE')).toEqual([]);
});

test('a value that is too high hides none that was too low, nor the other way round', async () => {
  for (const value of [35, 104, 110]) await later(5, joseph, pulse(value));
  expect(await alertsOf(joseph, 'HEART_RATE')).toEqual([
    ['URGENT', 35],
    ['WARNING', 110],
  ]);
  await later(5, joseph, pulse(190));
  expect(await alertsOf(joseph, 'HEART_RATE')).toEqual([
    ['URGENT', 190],
    ['URGENT', 35],
  ]);
});

test('what was typed without a network is judged in the order of its times, however it comes', async () => {
  const at = (minutesAgo: number, value: number, value_secondary: number) =>
    item({
      ...pressure,
      value,
      value_secondary,
      measured_at: new Date(Date.now() + ahead - minutesAgo * minute).toISOString(),
    });
  const p_items = [at(5, 178, 108), at(60, 190, 125)];
  const verdicts = await nurse.call('record_measurements', { p_patient: joseph, p_items });
  expect(verdicts.map(({ evaluation }) => evaluation)).toEqual(['ALERT_RAISED', 'URGENT_VALUE']);
  expect(await alertsOf(joseph, 'BLOOD_PRESSURE')).toEqual([['URGENT', 190]]);
  const old = {
    ...at(0, 200, 120),
    measured_at: new Date(Date.now() + ahead - 8 * 24 * 60 * minute).toISOString(),
  };
  await nurse.call('record_measurements', { p_patient: joseph, p_items: [old] });
  expect(await alertsOf(joseph, 'BLOOD_PRESSURE'), 'a week later it calls nobody').toEqual([['URGENT', 190]]);

  const unseen = async () =>
    ((await nurse.call('my_alert_center')) ?? []).filter(
      ({ patient_id, why }) => patient_id === joseph && why?.startsWith('Tension'),
    );
  const stillHigh = () => item({ ...pressure, value: 188, value_secondary: 120 });
  await later(1, joseph, stillHigh());
  await acknowledge(nurse, (await unseen())[0]?.id);
  await later(60, joseph, stillHigh());
  expect(await unseen(), 'somebody knows').toEqual([]);
  await later(24 * 60, joseph, stillHigh());
  expect(await unseen(), 'and it goes on the next day').toHaveLength(1);
});

test('where nobody follows a patient, a danger has passed with a usual value', async () => {
  const alone = await signedInDevice(sandbox, 'christian');
  const p_patient = (await alone.call('my_onboarding_state'))?.patient_id ?? '';
  const afterwards = async (value: number) => {
    ahead += minute;
    const p_items = [typed('BLOOD_PRESSURE', 'mmHg', value)];
    const [verdict] = await alone.call('record_measurements', { p_patient, p_items });
    const open = await alone.call('patient_measurement_alerts', { p_patient });
    return [verdict?.evaluation, open?.length];
  };
  expect(await afterwards(190)).toEqual(['URGENT_VALUE', 1]);
  expect(await afterwards(170)).toEqual(['ISOLATED_BREACH_REMEASURE', 1]);
  expect(await afterwards(130)).toEqual([null, 0]);
});

const typed = (type: string, unit: string, value: number, value_secondary: number | null = null) =>
  item({ type, unit, value, value_secondary });

const astrid = seedId('patient Astrid');
const carers = new Map([
  [mother, 'nurse'],
  [astrid, 'midwife'],
]);

test.each([
  ['a lower number that is too high', mother, typed('BLOOD_PRESSURE', 'mmHg', 150, 115), 'URGENT_VALUE'],
  [
    'what others bear, and a pregnant woman not',
    astrid,
    typed('BLOOD_PRESSURE', 'mmHg', 165, 100),
    'URGENT_VALUE',
  ],
  [
    'the same number of somebody else',
    mother,
    typed('BLOOD_PRESSURE', 'mmHg', 165, 100),
    'ISOLATED_BREACH_REMEASURE',
  ],
  ['a shock', mother, typed('BLOOD_PRESSURE', 'mmHg', 70), 'URGENT_VALUE'],
  ['too little sugar, in milligrams', mother, typed('BLOOD_GLUCOSE', 'mg/dL', 45), 'URGENT_VALUE'],
  ['the same number in the other unit', mother, typed('BLOOD_GLUCOSE', 'mmol/L', 4.5), null],
  ['a breathing that is fast for a grown-up', mother, typed('RESPIRATORY_RATE', '/min', 42), 'URGENT_VALUE'],
  ['and usual for her baby', seedId('patient Daniella'), typed('RESPIRATORY_RATE', '/min', 42), null],
])('%s', async (_what, patientId, reading, evaluation) => {
  const recorder = await signedInDevice(sandbox, carers.get(patientId) ?? 'doctor');
  const [verdict] = await recorder.call('record_measurements', { p_patient: patientId, p_items: [reading] });
  expect(verdict).toMatchObject({ status: 'RECORDED', evaluation });
});

test('a device sends what its model measures, and what it is says how far to trust it', async () => {
  const patient = await signedInDevice(sandbox, 'patient');
  const own = { device_id: monitor };
  const p_items = [
    item({ ...pressure, ...own, value: 118, value_secondary: 76 }),
    item({ type: 'HEART_RATE', unit: 'bpm', ...own, value: 70 }),
  ];
  const verdicts = await patient.call('record_measurements', { p_patient: mother, p_items });
  expect(verdicts.map(({ reason }) => reason)).toEqual([null, 'DEVICE_DOES_NOT_MEASURE_THIS_TYPE']);
  const { data } = await patient.rest
    .from('measurements')
    .select('source')
    .eq('id', p_items[0]?.client_id ?? '');
  expect(data).toEqual([{ source: 'VALIDATED_MEDICAL_DEVICE' }]);
});
