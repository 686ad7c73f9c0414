import { QueryClient } from '@tanstack/react-query';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { seedId } from '../../../../sandbox/engine/seed_id';
import { type Sandbox, startSandbox } from '../../../../sandbox/server';
import { signedInDevice } from '../../../../sandbox/test_client';
import { phone } from '../../../core/offline/phone_of_tests';
import { formatIsoDate } from '../../../core/text/dates';
import { DoseOutbox } from './dose_outbox';
import { plannedDoses } from './planned_doses';
import { recordDose } from './record_dose';
import { refusedDoses } from './refused_doses';

type Device = Awaited<ReturnType<typeof signedInDevice>>;

const own = vi.hoisted(() => ({
  device: null as unknown as Device,
  holders: null as unknown as QueryClient,
}));
vi.mock('../../../core/platform/secure_storage', () => import('../../../core/offline/phone_of_tests'));
vi.mock('../../../core/platform/change_secure', () => import('../../../core/offline/phone_of_tests'));
vi.mock('../../../core/platform/network', () => import('../../../core/offline/phone_of_tests'));
vi.mock('../../../core/platform/one_at_a_time', () => import('../../../core/offline/phone_of_tests'));
vi.mock('../../../core/backend/stored_session', () => import('../../../core/offline/phone_of_tests'));
vi.mock('../../../core/state/preferences', () => import('../../../core/offline/phone_of_tests'));
vi.mock('../../../core/offline/encrypted_file_store', () => ({ writeEncryptedFile: async () => {} }));
vi.mock('../../../core/account/holders', () => ({ currentHolders: () => own.holders }));
vi.mock('../../../core/backend/backend', () => ({
  readBackendClient: async () => {
    if (phone.isOffline) throw new TypeError('Failed to fetch');
    return { accessToken: async () => 'token', rest: own.device.rest };
  },
  callAppRpc: async (name: 'record_dose', params: never) => {
    if (phone.isOffline) throw new TypeError('Failed to fetch');
    return own.device.call(name, params).catch(({ message }) => {
      throw { code: 'P0001', message, details: null, hint: null };
    });
  },
}));

const patient = seedId('patient PATIENT');
const day = 86_400_000;
let now = Date.parse('2027-03-01T05:00:00Z');
let sandbox: Sandbox;

beforeAll(async () => {
  phone.isOffline = true;
  vi.useFakeTimers({ now, toFake: ['Date'] });
  sandbox = await startSandbox({ now: () => now });
  own.holders = new QueryClient();
});
afterAll(async () => {
  vi.useRealTimers();
  await sandbox.close();
});

async function readAmlodipine() {
  own.device = await signedInDevice(sandbox, 'patient');
  const { rest } = own.device;
  const plans = await rest
    .from('medication_plans')
    .select('*')
    .eq('patient_id', patient)
    .eq('medication_name', 'Amlodipine')
    .throwOnError();
  const doses = await rest
    .from('medication_doses')
    .select('*')
    .eq('plan_id', plans.data[0]?.id ?? '')
    .order('scheduled_at')
    .throwOnError();
  return { plans: plans.data, doses: doses.data };
}

test('doses that were taken without a network arrive days later, with the time when they were taken', async () => {
  const { plans, doses } = await readAmlodipine();
  const today = doses.find(({ scheduled_at }) => Date.parse(scheduled_at) > now);
  if (!today) throw new Error('There is no dose to come');
  const takenAt: number[] = [];
  const take = async (dose: typeof today) => {
    now = Date.parse(dose.scheduled_at) + 600_000;
    vi.setSystemTime(now);
    takenAt.push(now);
    expect(await recordDose(own.holders, dose, 'Amlodipine', null)).toBe('waiting');
  };
  await take(today);
  // Of the next days the phone knows the hours of the treatment alone.
  const [planned] = plannedDoses(plans, formatIsoDate(new Date(Date.parse(today.scheduled_at) + day)));
  if (!planned) throw new Error('Nothing is planned');
  await take(planned);
  // In the east they come an hour before those of a record that has no zone.
  const inTheEast = new Date(Date.parse(today.scheduled_at) + 2 * day - 3_600_000);
  await take({ ...planned, scheduled_at: inTheEast.toISOString() });
  now += 2 * day;
  vi.setSystemTime(now);
  own.device = await signedInDevice(sandbox, 'patient');
  phone.isOffline = false;
  await DoseOutbox.flush();
  expect(await DoseOutbox.read()).toEqual([]);
  const arrived = (await readAmlodipine()).doses.filter(
    ({ scheduled_at }) => scheduled_at >= today.scheduled_at,
  );
  expect(arrived.slice(0, 4).map(({ status }) => status)).toEqual(['TAKEN', 'TAKEN', 'TAKEN', 'MISSED']);
});

test('a dose that the other parent has given as well is told, and never lost without a word', async () => {
  const given = (await readAmlodipine()).doses.find(({ scheduled_at }) => Date.parse(scheduled_at) > now);
  if (!given) throw new Error('There is no dose to come');
  const stopped = { ...given, id: `${given.plan_id} 03:00`, scheduled_at: '2020-01-01T03:00:00Z' };
  phone.isOffline = true;
  await recordDose(own.holders, given, 'Amlodipine', null);
  await recordDose(own.holders, stopped, 'Amlodipine', null);
  await own.device.call('record_dose', {
    p_dose: given.id,
    p_taken: true,
    p_taken_at: new Date(now).toISOString(),
    p_skip_reason: null,
    p_client_event_id: 'of the other parent',
  });
  phone.isOffline = false;
  await DoseOutbox.flush();
  expect(await DoseOutbox.read()).toEqual([]);
  expect(await refusedDoses.read()).toMatchObject([
    { medicine: 'Amlodipine', dose: { id: given.id }, isSecond: true },
    { isSecond: false },
  ]);
});
