import { expect, test } from 'vitest';
import { firstDose } from './first_doses';

test.each([
  [['08:00'], '07:59', '1 08:00'],
  [['08:00'], '08:01', '2 08:00'],
  [['08:00', '20:00'], '08:01', '1 20:00'],
  [['22:00', '06:00'], '23:00', '2 06:00'],
])('of %j, begun at %s, the first dose is due on day %s', (hours, time, due) => {
  const dose = firstDose(hours, new Date(`2027-03-01T${time}:00`));
  expect(`${dose?.getDate()} ${dose?.toTimeString().slice(0, 5)}`).toBe(due);
});
