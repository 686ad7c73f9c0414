import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { seedId } from '../../../../sandbox/engine/seed_id';
import { type Sandbox, startSandbox } from '../../../../sandbox/server';
import { signedInDevice } from '../../../../sandbox/test_client';
import { phone } from '../../../core/offline/phone_of_tests';
import { phoneClock } from '../../../core/state/server_clock';
import { BedsideOutbox, buildMeasurementEntry, untoldAnswers } from './measurement_outbox';

const backend = vi.hoisted(() => ({
  call: async (_name: string, _params: object): Promise<unknown> => null,
}));
vi.mock('../../../core/platform/secure_storage', () => import('../../../core/offline/phone_of_tests'));
vi.mock('../../../core/platform/change_secure', () => import('../../../core/offline/phone_of_tests'));
vi.mock('../../../core/platform/network', () => import('../../../core/offline/phone_of_tests'));
vi.mock('../../../core/platform/one_at_a_time', () => import('../../../core/offline/phone_of_tests'));
vi.mock('../../../core/backend/stored_session', () => import('../../../core/offline/phone_of_tests'));
vi.mock('../../../core/state/preferences', () => import('../../../core/offline/phone_of_tests'));
vi.mock('../../../core/backend/backend', () => ({
  readBackendClient: async () => ({ accessToken: async () => 'token' }),
  callAppRpc: (name: string, params: object) => backend.call(name, params),
}));

const patient = seedId('patient PATIENT');
const day = 86_400_000;
const begin = Date.parse('2027-03-01T08:00:00Z');
/** By the clock of the backend. */
let now = begin;
let sandbox: Sandbox;
let nurse: Awaited<ReturnType<typeof signedInDevice>>;

beforeAll(async () => {
  vi.useFakeTimers({ now, toFake: ['Date'] });
  sandbox = await startSandbox({ now: () => now });
});
afterAll(async () => {
  vi.useRealTimers();
  await sandbox.close();
});
beforeEach(async () => {
  phone.stored.clear();
  phone.isOffline = true;
  phoneClock.setState({ behind: null });
  vi.setSystemTime(now);
  nurse = await signedInDevice(sandbox, 'nurse');
  phone.token = `.${btoa(JSON.stringify({ iat: now / 1000 }))}.`;
});

/** The phone is in a network again, and its clock has mended itself. */
async function sendAll() {
  vi.setSystemTime(now);
  nurse = await signedInDevice(sandbox, 'nurse');
  phone.isOffline = false;
  backend.call = async (name, params) => {
    phoneClock.setState({ behind: 0 });
    return name === 'record_measurements' ? nurse.call(name, params as never) : null;
  };
  await BedsideOutbox.flush();
  const { data } = await nurse.rest
    .from('measurements')
    .select('value_primary, measured_at, context')
    .eq('patient_id', patient)
    .eq('measurement_type', 'BODY_TEMPERATURE')
    .order('value_primary')
    .throwOnError();
  return data;
}

test('five rounds on five days without a network arrive as five, each with its time where anybody can know it', async () => {
  const [dayBehind, emptyBattery] = [-day - 3_600_000, Date.parse('2020-01-01') - begin];
  const errors = [0, 0, dayBehind, emptyBattery, 0];
  for (const [index, error] of errors.entries()) {
    now = begin + index * day;
    vi.setSystemTime(now + error);
    const temperature = { type: 'BODY_TEMPERATURE', value: 40 + index / 10, unit: '°C' };
    await BedsideOutbox.addAll([{ ...buildMeasurementEntry(patient, temperature), _label: 'Nsimba' }]);
  }
  now += 3_600_000;
  const arrived = (await sendAll()).filter(({ value_primary: value }) => value >= 40);
  const when = (at: string) => (Date.parse(at) - begin) / day;
  expect(arrived.map(({ measured_at, context }) => [when(measured_at), context?.time ?? null])).toEqual([
    [0, null],
    [1, null],
    [4 + 1 / 24, 'UNKNOWN'],
    [4 + 1 / 24, 'UNKNOWN'],
    [4, null],
  ]);
  expect(await BedsideOutbox.read()).toEqual([]);
  // What they mean still has to be told.
  expect((await untoldAnswers.read()).map(({ value, evaluation }) => [value, evaluation])).toEqual(
    [40, 40.1, 40.2, 40.3, 40.4].map((value) => [value, 'URGENT_VALUE']),
  );
});

test.each([
  [10_000, 'RECORDED'],
  [Infinity, undefined],
])('readings in three parts that each take %i ms are %s', async (pause, status) => {
  vi.useFakeTimers({ now, toFake: ['Date', 'setTimeout', 'clearTimeout'] });
  phone.isOffline = false;
  phoneClock.setState({ behind: 0 });
  backend.call = async (_name, params) => {
    await new Promise((resolve) => pause < Infinity && setTimeout(resolve, pause));
    const { p_items = [] } = params as { p_items?: { client_id: string }[] };
    return p_items.map(({ client_id }) => ({
      client_id,
      status: 'RECORDED',
      reason: null,
      evaluation: null,
    }));
  };
  const pulse = { type: 'HEART_RATE', value: 70, unit: 'bpm' };
  const entries = Array.from({ length: 1001 }, () => ({
    ...buildMeasurementEntry(patient, pulse),
    _label: 'Nsimba',
  }));
  await BedsideOutbox.addAll(entries);
  const sent = BedsideOutbox.sendNow(entries);
  await vi.advanceTimersByTimeAsync(60_000);
  const { verdicts, failure } = await sent;
  expect(new Set(verdicts.map((verdict) => verdict?.status))).toEqual(new Set([status]));
  expect(failure === null).toBe(status !== undefined);
});

test('what was answered while nobody looked counts as arrived, also once the phone has become full', async () => {
  phone.isOffline = false;
  backend.call = async (_name, params) =>
    ((params as { p_items?: { client_id: string }[] } | undefined)?.p_items ?? []).map(({ client_id }) => ({
      client_id,
      status: 'RECORDED',
      reason: null,
      evaluation: 'URGENT_VALUE',
    }));
  const entry = buildMeasurementEntry(patient, { type: 'BODY_TEMPERATURE', value: 41, unit: '°C' });
  await BedsideOutbox.addAll([entry]);
  await BedsideOutbox.flush();
  phone.isFull = true;
  expect(await BedsideOutbox.sendNow([entry])).toMatchObject({
    verdicts: [{ status: 'RECORDED', evaluation: 'URGENT_VALUE' }],
    failure: null,
  });
  phone.isFull = false;
});

test('what a reading means is told with its true time, also by a phone that is still a day behind', async () => {
  vi.setSystemTime(now - day);
  const temperature = { type: 'BODY_TEMPERATURE', value: 41, unit: '°C' };
  await BedsideOutbox.addAll([buildMeasurementEntry(patient, temperature)]);
  phone.isOffline = false;
  backend.call = async (name, params) => {
    phoneClock.setState({ behind: day });
    return name === 'record_measurements' ? nurse.call(name, params as never) : null;
  };
  await BedsideOutbox.flush();
  expect(await untoldAnswers.read()).toMatchObject([{ measured_at: new Date(now).toISOString() }]);
});
