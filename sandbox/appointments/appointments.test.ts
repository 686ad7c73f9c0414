import { afterAll, beforeAll, expect, test } from 'vitest';
import { type Sandbox, startSandbox } from '../engine/server';
import { newDevice } from '../engine/test_client';

let sandbox: Sandbox;
let later = 0;
beforeAll(async () => {
  sandbox = await startSandbox({ now: () => Date.now() + later });
});
afterAll(() => sandbox.close());

async function signedIn(account: string) {
  const device = newDevice(sandbox);
  await device.signIn(`${account}@tuvela.test`);
  return device;
}

test('both sides see a teleconsultation, which opens one hour before its time and ends two hours after', async () => {
  const seenBy = async (account: string) =>
    (await (await signedIn(account)).call('my_upcoming_consultations'))?.find(({ mode }) => mode === 'AUDIO');
  const seen = await seenBy('patient');
  expect(seen).toMatchObject({ other: 'Mukendi Ilunga Sarah', i_am_doctor: false, can_start: false });
  expect(await seenBy('sarah')).toEqual({ ...seen, other: 'Nsimba Makiese Grâce', i_am_doctor: true });

  const minutesUntil = (Date.parse(seen?.starts_at ?? '') - Date.now()) / 60_000;
  later = (minutesUntil - 59) * 60_000;
  expect(await seenBy('patient')).toMatchObject({ can_start: true });
  later = (minutesUntil + 121) * 60_000;
  expect(await seenBy('patient')).toBeUndefined();
  later = 0;
});

test('appointments are read by the two who have them, and by nobody else', async () => {
  const read = async (account: string) => {
    const { data } = await (await signedIn(account)).rest.from('appointments').select('id, reason');
    return (data ?? []).map(({ reason }) => reason);
  };
  expect(await read('nurse')).toContain('Pansement de la main');
  expect(await read('patient')).toContain('Pansement de la main');
  expect(await read('midwife')).not.toContain('Pansement de la main');
  expect(await newDevice(sandbox).rest.from('appointments').select('id')).toMatchObject({ data: [] });
});

test.each([
  ['patient', { patient: true, active: true, pending: false }],
  ['nurse', { patient: true, active: false, pending: true }],
  ['midwife', { patient: true, active: false, pending: false }],
  ['hospital', { patient: false, active: false, pending: false }],
])('%s has or hasn’t a general doctor', async (account, status) => {
  expect(await (await signedIn(account)).call('my_general_doctor_status')).toEqual(status);
});
