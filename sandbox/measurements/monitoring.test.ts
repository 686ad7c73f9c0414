import { afterAll, beforeAll, expect, test } from 'vitest';
import { seedDoctorId } from '../care_team/seeds';
import { type Sandbox, startSandbox } from '../server';
import { signedInDevice } from '../test_client';
import { monitoredPatientId as joseph } from './monitored_patient';

let sandbox: Sandbox;
beforeAll(async () => {
  sandbox = await startSandbox();
});
afterAll(() => sandbox.close());

const signedIn = (account: string) => signedInDevice(sandbox, account);

const dayLength = 86_400_000;
const lastDays = (days: number) => ({
  p_patient: joseph,
  p_from: new Date(Date.now() - days * dayLength).toISOString(),
  p_to: new Date().toISOString(),
});

test('a doctor reads how a patient is doing, and leaves one line of it in his log', async () => {
  const doctor = await signedIn('doctor');
  const summary = (days: number) =>
    doctor.call('measurement_summary', { ...lastDays(days), p_type: 'BLOOD_PRESSURE' });
  expect(await summary(30)).toMatchObject({ count: 6, min: 152, avg: 163.3, max: 184, open_alerts: 1 });
  expect(await summary(5)).toMatchObject({ count: 2, min: 168 });
  const alerts = await doctor.call('patient_measurement_alerts', { p_patient: joseph });
  expect(alerts?.map(({ severity }) => severity)).toEqual(['URGENT', 'WARNING']);
  const log = await doctor.call('monitoring_notification_log', { p_patient: joseph, p_days: 14 });
  expect(log.missed).toMatchObject([{ status: 'ESCALATED' }, { status: 'EXPIRED', reminders_sent: 2 }]);
  expect(log.notifications).toHaveLength(3);

  await doctor.call('generate_monitoring_report', lastDays(30));
  const patient = await signedIn('joseph');
  const read = { p_purpose: 'Test', p_before: null, p_limit: 1, p_before_id: null };
  expect(await patient.call('read_patient_timeline', { p_patient: joseph, ...read })).toMatchObject([
    { entry_type: 'DOCUMENT', label: 'Rapport de surveillance (30 jours)', source: 'CLINICIAN' },
  ]);
  const looks = await patient.call('item_access_history', { p_patient: joseph, p_limit: 50 });
  expect(looks?.filter(({ action }) => action === 'MONITORING_READ')).toHaveLength(1);
});

test('nobody else reads it, and the patient hears of the attempt', async () => {
  const stranger = await signedIn('midwife');
  for (const name of ['patient_measurement_alerts', 'adherence_summary'] as const) {
    await expect(stranger.call(name, lastDays(30))).rejects.toThrow('FORBIDDEN');
  }
  await expect(stranger.call('generate_monitoring_report', lastDays(30))).rejects.toThrow('FORBIDDEN');
  const patient = await signedIn('joseph');
  const [look] = (await patient.call('item_access_history', { p_patient: joseph, p_limit: 1 })) ?? [];
  expect(look).toMatchObject({ action: 'MONITORING_READ', outcome: 'DENIED' });
});

test('a referral reaches the specialist with who sent it, and once only', async () => {
  const doctor = await signedIn('doctor');
  const refer = (p_mission: string) =>
    doctor.call('refer_to_specialist', { p_patient: joseph, p_specialist: seedDoctorId('Sarah'), p_mission });
  await expect(refer('Avis')).rejects.toThrow('REASON_REQUIRED');
  await refer('Tension qui résiste au traitement');
  // The answer was lost, and she sends it again.
  await refer('Tension qui résiste au traitement');
  const requests = await (await signedIn('sarah')).call('incoming_follow_requests');
  expect(requests).toMatchObject([{ referred_by: 'Tshimanga Kalala Patrick', status: 'PENDING' }]);
  const told = await (await signedIn('joseph')).rest.from('notifications').select('title_key');
  expect(told.data).toContainEqual({ title_key: 'notifReferredToSpecialist' });
});
