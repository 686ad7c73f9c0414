/*
 * Checks against a running sandbox that a sleep session can be recorded once, is read back through
 * the view, and stays hidden from an account without access. The sandbox is started once, so the
 * nights already stored are counted first and the expectations are relative to them.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import type { SensorSession } from '../../contract/measurements/sensor_sessions';
import { seedId } from '../engine/seed_id';
import { type Sandbox, startSandbox } from '../server';
import { signedInDevice } from '../test_client';

let sandbox: Sandbox;
beforeAll(async () => {
  sandbox = await startSandbox();
});
afterAll(() => sandbox.close());

const mother = seedId('patient PATIENT');

/**
 * The start is derived from the end, 480 minutes earlier, to agree with `duration_min`. Each call
 * draws a new id, so two nights never clash.
 */
function night(endedAt: Date): SensorSession {
  const id = crypto.randomUUID();
  return {
    id,
    client_id: id,
    kind: 'SLEEP_DIARY',
    category: 'E_MANUAL',
    started_at: new Date(endedAt.getTime() - 480 * 60_000).toISOString(),
    ended_at: endedAt.toISOString(),
    method: 'SLEEP_DIARY',
    status: 'VALID',
    metrics: { duration_min: 480, awakenings: 2, feeling_1_5: 4 },
  };
}

test('a night is taken once, and given back to whoever may see the measurements', async () => {
  const patient = await signedInDevice(sandbox, 'patient');
  const nightsFor = async (device: typeof patient) => {
    const rows = device.rest.from('health_measurement_sessions').select('*').eq('patient_id', mother);
    const { data } = await rows.eq('kind', 'SLEEP_DIARY').order('started_at', { ascending: false }).limit(30);
    return data ?? [];
  };
  const before = await nightsFor(patient);
  const params = { p_patient: mother, p_session: night(new Date()) };
  await patient.call('record_health_session', params);
  await expect(patient.call('record_health_session', params)).rejects.toThrow('ALREADY_EXISTS');
  const after = await nightsFor(patient);
  expect(after).toHaveLength(before.length + 1);
  // The two times are compared as instants, since the same moment may come back written
  // differently.
  const { started_at, ended_at, ...sent } = params.p_session;
  expect(after[0]).toMatchObject({ ...sent, algorithm_version: null, device_info: null });
  expect([after[0]?.started_at, after[0]?.ended_at].map((at) => Date.parse(at ?? ''))).toEqual(
    [started_at, ended_at].map((at) => Date.parse(at)),
  );

  const stranger = await signedInDevice(sandbox, 'joseph');
  expect(await nightsFor(stranger)).toEqual([]);
  // A fresh night, so that the refusal can't come from the id already being taken.
  const other = { ...params, p_session: night(new Date()) };
  await expect(stranger.call('record_health_session', other)).rejects.toThrow('FORBIDDEN');
});
