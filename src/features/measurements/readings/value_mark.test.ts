import { expect, test } from 'vitest';
import { markOf } from './value_mark';

const grownUp = { bornOn: '1990-01-01' };
const pregnant = { ...grownUp, situations: ['pregnancy' as const] };
const child = { bornOn: '2024-01-01' };

test.each([
  ['danger is red', 'BLOOD_PRESSURE', 205, 125, grownUp, 'red too high'],
  ['what only lies outside is not', 'BLOOD_PRESSURE', 152, 98, grownUp, 'orange too high'],
  ['unless she is pregnant', 'BLOOD_PRESSURE', 152, 98, pregnant, 'red too high'],
  ['an ordinary pulse has no word', 'HEART_RATE', 72, null, grownUp, ''],
  ['which is too slow for a child', 'HEART_RATE', 60, null, child, 'red too low'],
])('%s', (_what, type, value, value_secondary, patient, shown) => {
  const unit = type === 'HEART_RATE' ? 'bpm' : 'mmHg';
  const reading = { type, value, value_secondary, unit, measured_at: '2027-01-01T12:00:00Z' };
  const mark = markOf(reading, [patient]);
  expect(mark ? `${mark.tone} ${mark.word[1]}` : '').toBe(shown);
});
