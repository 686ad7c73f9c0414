import { afterAll, beforeAll, expect, test } from 'vitest';
import { seedId } from '../engine/seed_id';
import { type Sandbox, startSandbox } from '../server';
import { decide, signedInDevice } from '../test_client';
import { seedWardId } from '../workspace/ward_seeds';

let sandbox: Sandbox;
/** A morning in Kinshasa, some days from now. */
let now = Math.ceil(Date.now() / 86_400_000) * 86_400_000 + 5 * 3_600_000;
beforeAll(async () => {
  sandbox = await startSandbox({ now: () => now });
});
afterAll(() => sandbox.close());

const mother = seedId('patient PATIENT');
const hours = (count: number) => {
  now += count * 3_600_000;
};
const reading = () => ({
  client_id: crypto.randomUUID(),
  type: 'SPO2',
  value: 97,
  unit: '%',
  measured_at: new Date(now).toISOString(),
  quality: 'UNKNOWN' as const,
});

test('what a plan asks for is counted, reminded of when it is missed, and told to the doctor in the end', async () => {
  const doctor = () => signedInDevice(sandbox, 'doctor');
  const patient = () => signedInDevice(sandbox, 'patient');
  const measure = async () =>
    (await patient()).call('record_measurements', { p_patient: mother, p_items: [reading()] });
  const missed = async () => {
    const log = await (await doctor()).call('monitoring_notification_log', { p_patient: mother, p_days: 14 });
    return log.missed?.map(({ status, reminders_sent }) => [status, reminders_sent]);
  };
  const plan = async (...times: string[]) =>
    (await doctor()).call('create_monitoring_plan', {
      p_patient: mother,
      p_program: 'HYPERTENSION',
      p_title: 'Saturation',
      p_items: [{ type: 'SPO2', per_day: 1, times }],
      p_instructions: null,
    });
  await expect(plan('24:30')).rejects.toThrow('FIELDS_MISSING');
  // She corrects the hours: only the new one counts and reminds.
  await plan('06:00', '18:00');
  const p_plan = await plan('08:00', '20:00');
  await (await doctor()).call('configure_monitoring_reminders', {
    p_plan,
    p_items: null,
    p_tolerance_minutes: 60,
    p_max_reminders: 2,
    p_interval_minutes: 60,
    p_notify_patient: true,
    p_notify_representatives: false,
    p_notify_care_team: false,
    p_escalate_after: 2,
  });

  const escalations = async () => {
    const { data } = await (await doctor()).rest.from('notifications').select('title_key');
    return data?.filter(({ title_key }) => title_key === 'notifMeasurementEscalation').length ?? 0;
  };
  await missed();
  const toldBefore = await escalations();

  // At half past seven, before the hour.
  hours(1.5);
  await measure();
  const plans = (await (await patient()).call('monitoring_plan_status', { p_patient: mother })) ?? [];
  const [status, ...others] = plans.filter(({ title }) => title === 'Saturation');
  expect(others).toEqual([]);
  expect(status?.items).toEqual([{ type: 'SPO2', per_day: 2, per_week: null, done: 1 }]);
  hours(3);
  expect(await missed()).toEqual([]);

  // At half past nine in the evening, and two hours later.
  hours(11);
  expect(await missed()).toEqual([['OPEN', 1]]);
  hours(2);
  expect(await missed()).toEqual([['OPEN', 2]]);
  await measure();
  expect(await missed()).toEqual([['COMPLETED', 2]]);

  // Two in a row.
  hours(24);
  expect(await missed()).toEqual([
    ['ESCALATED', 2],
    ['EXPIRED', 2],
    ['COMPLETED', 2],
  ]);
  expect(await escalations()).toBe(toldBefore + 1);
  const alerts = await (await doctor()).call('my_alert_center');
  expect(alerts?.filter(({ patient_id }) => patient_id === mother).map(({ why }) => why)).toContain(
    'Mesures oubliées : Saturation en oxygène',
  );

  // In a hospital the nurses measure her.
  const before = await missed();
  await decide(sandbox, 'request_transfer', 'Nsimba Makiese Grâce');
  const ward = await signedInDevice(sandbox, 'florence');
  for (const { kind, item_id: p_transfer } of await ward.call('professional_worklist')) {
    const answer = { p_accept: true, p_department: seedWardId, p_note: null };
    if (kind === 'TRANSFER_REQUEST') await ward.call('decide_transfer', { p_transfer, ...answer });
  }
  hours(24);
  expect(await missed()).toEqual(before);
});
