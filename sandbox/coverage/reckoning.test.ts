import { expect, test } from 'vitest';
import type { ServiceCategory } from '../../contract/coverage/plans';
import { roundMinor } from '../../contract/money';
import { type ReviewedLine, reckonShares, statusAfterReview, type Terms } from './reckoning';

test.each([
  ['half a cent', 2.5, 101, 253],
  ['half a cent that binary fractions miss', 1.005, 100, 101],
  ['a third', 0.33, 100, 33],
  ['whole', 3, 1500, 4500],
])('a line is quantity times price, rounded once: %s', (_case, quantity, price, billed) => {
  expect(roundMinor(quantity * price)).toBe(billed);
});

const line = (
  category: ServiceCategory,
  billedMinor: number,
  status: ReviewedLine['status'] = 'ACCEPTED',
  more: Partial<ReviewedLine> = {},
): ReviewedLine => ({
  category,
  billedMinor,
  status,
  serviceDate: '2026-12-31',
  acceptedMinor: null,
  ...more,
});

/** Half of everything from the first day of care on that is paid; 2026 has ten dollars left, the next year all of it. */
const terms: Terms = {
  percentOn: (_category, day) => (day >= '2026-12-20' ? 50 : 0),
  leftIn: (category, year) => {
    if (category !== 'PHARMACY') return null;
    return year === '2026' ? 1000 : 5000;
  },
};

test.each<[string, ReviewedLine[], [insurer: number | null, patient: number | null][]]>([
  ['half a cent goes to the insurer', [line('LAB', 1005)], [[503, 502]]],
  [
    'the patient pays what is not recognised',
    [line('LAB', 1000, 'PARTIALLY_ACCEPTED', { acceptedMinor: 600 })],
    [[300, 700]],
  ],
  ['a refused line is all hers', [line('LAB', 1000, 'REFUSED')], [[0, 1000]]],
  [
    'nobody knows the shares of what is contested or undecided',
    [line('LAB', 1000, 'CONTESTED'), line('LAB', 1000, 'PENDING')],
    [
      [null, null],
      [null, null],
    ],
  ],
  [
    'a ceiling is reached within an invoice, for its own kind of care only',
    [line('PHARMACY', 1600), line('LAB', 1000), line('PHARMACY', 1600), line('PHARMACY', 100)],
    [
      [800, 800],
      [500, 500],
      [200, 1400],
      [0, 100],
    ],
  ],
  [
    'the last day of a year uses its ceiling, the next day another one',
    [line('PHARMACY', 3000), line('PHARMACY', 3000, 'ACCEPTED', { serviceDate: '2027-01-01' })],
    [
      [1000, 2000],
      [1500, 1500],
    ],
  ],
  [
    'care before the waiting time ended',
    [
      line('LAB', 1000, 'ACCEPTED', { serviceDate: '2026-12-19' }),
      line('LAB', 1000, 'ACCEPTED', { serviceDate: '2026-12-20' }),
    ],
    [
      [0, 1000],
      [500, 500],
    ],
  ],
])('%s', (_case, lines, expected) => {
  const shares = reckonShares(lines, terms);
  expect(shares.map(({ insurerMinor, patientMinor }) => [insurerMinor, patientMinor])).toEqual(expected);
});

test.each<[ReviewedLine['status'][], number | null, string | null]>([
  [['ACCEPTED', 'PENDING'], 500, null],
  [['ACCEPTED', 'CONTESTED', 'REFUSED'], 500, 'CONTESTED'],
  [['REFUSED', 'REFUSED'], 0, 'REJECTED'],
  [['ACCEPTED', 'REFUSED'], 500, 'AWAITING_PAYMENT'],
  [['ACCEPTED', 'REFUSED'], 0, 'PAID'],
])('a review with %j and %j due ends as %j', (statuses, due, expected) => {
  const lines = statuses.map((status) => ({ status }));
  expect(statusAfterReview(lines, due)).toBe(expected);
});
