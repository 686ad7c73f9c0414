import { expect, test } from 'vitest';
import type { UpcomingConsultation } from '../teleconsultation/upcoming_consultations';
import { groupAppointments, isTaken } from './appointment_groups';
import type { Appointment } from './appointments';

const now = new Date('2027-03-07T10:00:00Z');
const appointment = (
  id: string,
  hours: number,
  status: string,
  more: Partial<Appointment> = {},
): Appointment => ({
  id,
  status,
  mode: 'VIDEO',
  startsAt: new Date(now.getTime() + hours * 3_600_000),
  patientId: 'p',
  practitionerUserId: 'doctor',
  reason: null,
  immediate: false,
  ...more,
});

const appointments = [
  appointment('next week', 170, 'requested'),
  appointment('moved', 50, 'pending'),
  appointment('tomorrow', 24, 'confirmed'),
  appointment('called off', 20, 'cancelled'),
  appointment('at the practice', 1, 'confirmed', { mode: 'IN_PERSON' }),
  appointment('soon', 0.5, 'confirmed'),
  appointment('right now', 0, 'requested', { immediate: true }),
  appointment('being seen', -1, 'confirmed', { mode: 'IN_PERSON' }),
  appointment('still on', -3, 'confirmed'),
  appointment('missed', -5, 'confirmed'),
  appointment('yesterday', -20, 'completed'),
  appointment('held early', 0.2, 'completed'),
  appointment('never answered', -200, 'pending'),
];
const upcoming = [
  { id: 'still on', isOpen: true },
  { id: 'soon', isOpen: true },
  { id: 'tomorrow', isOpen: false },
] as UpcomingConsultation[];

const idsOf = (known: Partial<Parameters<typeof groupAppointments>[1]>) =>
  Object.values(groupAppointments(appointments, { userId: 'mother', upcoming, now, ...known })).map((group) =>
    group.map(({ id }) => id),
  );

test('what can be joined stands first, then what waits for an answer, the next one, and what is over', () => {
  expect(idsOf({})).toEqual([
    ['right now', 'still on', 'soon'],
    ['moved'],
    ['being seen', 'at the practice', 'tomorrow', 'next week'],
    ['called off'],
    ['held early', 'missed', 'yesterday', 'never answered'],
  ]);
  expect(idsOf({ userId: 'doctor' }).slice(0, 3)).toEqual([
    ['right now', 'still on', 'soon'],
    ['next week'],
    ['being seen', 'at the practice', 'tomorrow', 'moved'],
  ]);
  // Nobody can say which are open: the hour tells.
  expect(idsOf({ upcoming: undefined })[0]).toEqual(['right now', 'soon']);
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
