import { expect, test } from 'vitest';
import { isSameCare } from './same_care';

const care = {
  provider: null,
  insurer: 'Tosalisana',
  beneficiary: 'Grâce',
  service_from: '2027-01-10',
  service_to: '2027-01-12',
  lines: [{ service_category: 'LAB', billed_minor: 1255 }] as const,
};

test.each([
  ['the last day alone', { service_from: '2027-01-12', service_to: '2027-01-20' }, true],
  ['the day after', { service_from: '2027-01-13', service_to: '2027-01-13' }, false],
  ['another price', { lines: [{ service_category: 'LAB', billed_minor: 1256 }] as const }, false],
  ['another kind of care', { lines: [{ service_category: 'IMAGING', billed_minor: 1255 }] as const }, false],
  ['somebody else', { beneficiary: 'Nathan' }, false],
])('an invoice for %s is for the same care, or not', (_what, other, isSame) => {
  expect(isSameCare(care, { ...care, ...other })).toBe(isSame);
});
