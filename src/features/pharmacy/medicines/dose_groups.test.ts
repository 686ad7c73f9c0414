import { expect, test } from 'vitest';
import { doseGroups } from './dose_groups';

test('in the morning the first doses are those of the morning, whatever comes tonight', () => {
  const dose = (time: string, status: string) => ({
    id: time,
    plan_id: 'p',
    patient_id: 'p',
    scheduled_at: `2027-01-31T${time}:00Z`,
    status,
  });
  const doses = [
    dose('20:00', 'SCHEDULED'),
    dose('12:00', 'SCHEDULED'),
    dose('08:20', 'SCHEDULED'),
    dose('07:00', 'TAKEN'),
    dose('06:00', 'SCHEDULED'),
    dose('01:00', 'MISSED'),
  ];
  const groups = doseGroups(doses, Date.parse('2027-01-31T08:00Z'));
  expect(groups.map(({ isDue, doses }) => [isDue, ...doses.map(({ id }) => id)].join(' '))).toEqual([
    'true 08:20 06:00 01:00',
    'false 12:00 20:00',
    'false 07:00',
  ]);
});
