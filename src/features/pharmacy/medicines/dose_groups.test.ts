import { expect, test } from 'vitest';
import type { PlanStatus } from '../../../../contract/pharmacy/my_medicines';
import { doseGroups } from './dose_groups';

const dose = (time: string, status: string, plan_id = time) => ({
  id: time,
  plan_id,
  patient_id: 'p',
  scheduled_at: `2027-01-31T${time}:00Z`,
  status,
});

const groupsAt = (time: string, doses: ReturnType<typeof dose>[], status: PlanStatus = 'ACTIVE') =>
  doseGroups(doses, [{ id: 'paracetamol', status }], Date.parse(`2027-01-31T${time}Z`)).map(
    ({ name, doses }) => [name, ...doses.map(({ id }) => id)].join(' '),
  );

test('in the morning the first doses are those of the morning, whatever comes tonight', () => {
  const doses = [
    dose('20:00', 'SCHEDULED'),
    dose('12:00', 'SCHEDULED'),
    dose('08:20', 'SCHEDULED'),
    dose('07:00', 'TAKEN'),
    dose('06:00', 'SCHEDULED'),
    dose('01:00', 'MISSED'),
  ];
  expect(groupsAt('08:00', doses)).toEqual(['now 08:20 06:00 01:00', 'later 20:00 12:00', 'recorded 07:00']);
});

test.each([
  ['when the next one has come', '13:00', 'SCHEDULED', ['now 13:00', 'later 19:00', 'missed 07:00 01:00']],
  ['when the next one is nearer', '10:30', 'SCHEDULED', ['later 19:00 13:00', 'missed 07:00 01:00']],
  ['when the next one was taken', '09:00', 'TAKEN', ['later 19:00', 'missed 07:00 01:00', 'recorded 13:00']],
  ['only then', '09:00', 'SCHEDULED', ['now 07:00', 'later 19:00 13:00', 'missed 01:00']],
])('nobody is told to take a forgotten dose on top of the next: %s', (_when, time, next, groups) => {
  const doses = [
    dose('19:00', 'SCHEDULED', 'paracetamol'),
    dose('13:00', next, 'paracetamol'),
    dose('07:00', 'MISSED', 'paracetamol'),
    dose('01:00', 'MISSED', 'paracetamol'),
  ];
  expect(groupsAt(time, doses)).toEqual(groups);
});

test.each([
  [19, 0, ['now 18:00']],
  [22, 0, ['missed 18:00']],
  [23, 45, ['now 00:00', 'missed 18:00']],
])('at %i:%i the dose at midnight counts, though it is one of tomorrow', (hour, minute, names) => {
  const doses = [
    { ...dose('00:00', 'SCHEDULED', 'p'), scheduled_at: new Date(2027, 1, 1).toISOString() },
    { ...dose('18:00', 'SCHEDULED', 'p'), scheduled_at: new Date(2027, 0, 31, 18).toISOString() },
  ];
  const groups = doseGroups(doses, [], new Date(2027, 0, 31, hour, minute).getTime());
  expect(groups.map(({ name, doses }) => `${name} ${doses.map(({ id }) => id)}`)).toEqual(names);
});

test('nobody is told to go on with a medicine that she has interrupted', () => {
  const doses = [
    dose('19:00', 'SCHEDULED', 'paracetamol'),
    dose('13:00', 'SCHEDULED', 'paracetamol'),
    dose('12:00', 'SCHEDULED', 'zinc'),
    dose('07:00', 'TAKEN', 'paracetamol'),
  ];
  expect(groupsAt('13:00', doses, 'INTERRUPTION_REPORTED')).toEqual([
    'now 12:00',
    'interrupted 19:00 13:00',
    'recorded 07:00',
  ]);
});

test('a medicine against which an allergy speaks is never among those to take', () => {
  const plans = [{ id: 'penicillin', status: 'ACTIVE' as const, allergies: ['Pénicilline'] }];
  const doses = [
    dose('19:00', 'SCHEDULED', 'penicillin'),
    dose('13:00', 'SCHEDULED', 'penicillin'),
    dose('12:45', 'SCHEDULED', 'zinc'),
    dose('07:00', 'TAKEN', 'penicillin'),
  ];
  const groups = doseGroups(doses, plans, Date.parse('2027-01-31T13:00Z'));
  expect(groups.map(({ name, doses }) => `${name} ${doses.map(({ id }) => id)}`)).toEqual([
    'now 12:45',
    'allergy 19:00,13:00',
    'recorded 07:00',
  ]);
  expect(groups[1]?.warning?.[0]).toContain('Allergie notée : Pénicilline.');
});
