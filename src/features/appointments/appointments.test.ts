import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { seedUserId } from '../../../sandbox/account/seeds';
import { seedId } from '../../../sandbox/engine/seed_id';
import { type Sandbox, startSandbox } from '../../../sandbox/server';
import { newDevice } from '../../../sandbox/test_client';
import { cancelAppointment, confirmAppointment } from './appointment_changes';
import {
  type Appointment,
  AppointmentsRepository,
  awaitingAnswerOf,
  isTaken,
  parseAppointment,
} from './appointments';

let sandbox: Sandbox;
let device: ReturnType<typeof newDevice>;
vi.mock('../../core/backend/backend', () => ({
  readBackendClient: async () => device,
  callAppRpc: (...asked: Parameters<typeof device.call>) => device.call(...asked),
}));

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

test('nobody cancels what the other parent has confirmed meanwhile', async () => {
  await device.signIn('patient@tuvela.test');
  const find = async (status: string, id?: string) => {
    const found = (await AppointmentsRepository.listAppointments()).find(
      (each) => each.status === status && (id === undefined || each.id === id),
    );
    if (!found) throw new Error(`No appointment is ${status}`);
    return found;
  };
  const shown = await find('accepted');
  await device.call('confirm_appointment', { p_appt: shown.id });
  await expect(cancelAppointment(shown)).rejects.toThrow('INVALID_APPOINTMENT_TRANSITION');
  const confirmed = await find('confirmed', shown.id);
  await expect(confirmAppointment({ ...confirmed, mode: 'AUDIO' })).rejects.toThrow();
  await cancelAppointment(confirmed);
  await find('cancelled', shown.id);
});

const hour = 3_600_000;
const appointment = (
  id: string,
  hours: number,
  status: string,
  more: Partial<Appointment> = {},
): Appointment => ({
  id,
  status,
  mode: 'VIDEO',
  startsAt: new Date(Math.ceil(Date.now() / hour) * hour + hours * hour),
  patientId: 'p',
  practitionerUserId: 'doctor',
  reason: null,
  immediate: false,
  ...more,
});

test('who waits for an answer stands above the list, whoever wants one right now first', () => {
  const appointments = [
    appointment('next week', 170, 'requested'),
    appointment('moved', 50, 'pending'),
    appointment('tomorrow', 24, 'confirmed'),
    appointment('right now', -1, 'requested', { immediate: true }),
    appointment('never answered', -20, 'requested'),
  ];
  const idsFor = (userId: string) => awaitingAnswerOf(userId, appointments).map(({ id }) => id);
  expect(idsFor('doctor')).toEqual(['right now', 'next week']);
  expect(idsFor('mother')).toEqual(['moved']);
});

test.each([
  ['another patient', appointment('b', 1, 'accepted'), true],
  ['the same appointment in another way', appointment('a', 1, 'confirmed'), false],
  ['an hour that is free again', appointment('b', 1, 'cancelled'), false],
  ['her own doctor', appointment('b', 1, 'confirmed', { practitionerUserId: 'other' }), false],
  ['an hour later', appointment('b', 2, 'confirmed'), false],
])('an hour is promised once: %s', (_what, other, expected) => {
  expect(isTaken(appointment('a', 1, '').startsAt, appointment('a', 50, 'requested'), [other])).toBe(
    expected,
  );
});
