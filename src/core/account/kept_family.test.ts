import { expect, test } from 'vitest';
import { isGrownUp } from './kept_family';

test.each([
  ['VERIFIED', 'TVL-1', '2999-01-01', false],
  ['VERIFIED', 'TVL-1', '2020-01-01', true],
  ['ENDED', 'TVL-1', '2999-01-01', true],
  // The child has died.
  ['ENDED', null, '2999-01-01', false],
] as const)('%s, %s, of age on %s: grown up is %s', (status, record_number, majority_on, expected) => {
  const child = { patient_id: 'a', full_name: null, date_of_birth: '', relationship: null };
  expect(isGrownUp({ ...child, rejection_reason: null, status, record_number, majority_on })).toBe(expected);
});
