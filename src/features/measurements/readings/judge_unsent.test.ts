import { expect, test } from 'vitest';
import { isUrgent } from './judge_unsent';

const infant = '2026-05-01';
const newborn = '2026-12-20';
const grownUp = '1990-01-01';

test.each([
  ['a fever that an older child may have', 'BODY_TEMPERATURE', '°C', 38.2, null, newborn, true],
  ['the same fever', 'BODY_TEMPERATURE', '°C', 38.2, null, infant, false],
  ['the pulse of a healthy infant', 'HEART_RATE', 'bpm', 150, null, infant, false],
  ['the same pulse', 'HEART_RATE', 'bpm', 150, null, grownUp, true],
  ['too little sugar, in the other unit', 'BLOOD_GLUCOSE', 'mg/dL', 45, null, grownUp, true],
  ['a lower pressure alone that is too high', 'BLOOD_PRESSURE', 'mmHg', 150, 115, grownUp, true],
  ['an ordinary pressure', 'BLOOD_PRESSURE', 'mmHg', 124, 80, grownUp, false],
  ['a weight, which says nothing', 'BODY_WEIGHT', 'kg', 6, null, infant, false],
])('%s', (_what, type, unit, value, value_secondary, bornOn, urgent) => {
  const reading = { client_id: 'r', measured_at: '2027-01-01T12:00:00Z', quality: 'UNKNOWN' as const };
  expect(isUrgent({ ...reading, type, unit, value, value_secondary }, bornOn)).toBe(urgent);
});
