import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { seedUserId } from '../../../sandbox/account/seeds';
import { seedId } from '../../../sandbox/engine/seed_id';
import { type Sandbox, startSandbox } from '../../../sandbox/server';
import { newDevice } from '../../../sandbox/test_client';
import { AppointmentsRepository, parseAppointment } from './appointments';

let sandbox: Sandbox;
let device: ReturnType<typeof newDevice>;
vi.mock('../../core/backend/backend', () => ({ readBackendClient: async () => device }));

beforeAll(async () => {
  sandbox = await startSandbox();
  device = newDevice(sandbox);
  await device.signIn('doctor@tuvela.test');
});
afterAll(() => sandbox.close());

test('appointments are listed from yesterday on, the latest first', async () => {
  const all = await AppointmentsRepository.listAppointments();
  const starts = all.map(({ startsAt }) => startsAt.getTime());
  expect(starts).toEqual([...starts].sort((one, other) => other - one));
  expect(starts.length).toBeGreaterThan(5);
  expect(starts.at(-1)).toBeGreaterThan(Date.now() - 24 * 3_600_000);
});

test('a professional’s own appointments leave out those in which she is the patient', async () => {
  await device.signIn('midwife@tuvela.test');
  const { data } = await device.auth.getUser();
  const statuses = async (practitioner?: string) =>
    (await AppointmentsRepository.listAppointments(practitioner)).map(({ status }) => status);
  expect(await statuses()).toContain('pending');
  expect(await statuses(data.user?.id)).not.toContain('pending');
});

test.each([{ starts_at: 'soon' }, { practitioner_user_id: null }, { status: 3 }])(
  'a row that can’t be understood fails the whole list: %o',
  (wrong) => {
    const row = {
      id: 'a',
      patient_id: 'p',
      practitioner_user_id: 'd',
      mode: 'VIDEO',
      status: 'confirmed',
      starts_at: '2027-03-07T08:30:00Z',
    };
    expect(parseAppointment(row)).toMatchObject({ immediate: false, reason: null });
    expect(() => parseAppointment({ ...row, ...wrong })).toThrow(TypeError);
  },
);

test('a list of more than a hundred is read to its end', async () => {
  await device.signIn('patient@tuvela.test');
  const before = await AppointmentsRepository.listAppointments();
  const request = {
    p_patient: seedId('patient PATIENT'),
    p_doctor: seedUserId('DOCTOR'),
    p_mode: 'AUDIO',
    p_reason: null,
  } as const;
  await Promise.all(
    Array.from({ length: 100 }, () => device.call('request_immediate_consultation', request)),
  );
  const ids = (await AppointmentsRepository.listAppointments()).map(({ id }) => id);
  expect(ids).toHaveLength(before.length + 100);
  expect(ids).toEqual(expect.arrayContaining(before.map(({ id }) => id)));
});
