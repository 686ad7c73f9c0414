import { expect, test } from 'vitest';
import { pickIn } from '../../../core/text/language';
import { indicatorsOf, shareLine } from './report_figures';

test('indicators stand in a lasting order, and say what is missing', () => {
  const report = {
    role: 'PROVIDER' as const,
    billed_minor: 123456,
    verifications: 3,
    avg_decision_days: 2.5,
    avg_payment_days: null,
    unpaid_aging: { d0_30: 4, d31_60: 1, d61_plus: 0 },
    by_insurer: [],
    waiting_rooms: 2,
  };
  expect(indicatorsOf(pickIn('fr'), report)).toEqual([
    ['verifications', '3'],
    ['billed_minor', '1234.56\u00a0USD'],
    ['avg_decision_days', '2,5\u00a0jours'],
    ['avg_payment_days', '—'],
    ['d0_30', '4'],
    ['d31_60', '1'],
    ['d61_plus', '0'],
    ['waiting_rooms', '2'],
  ]);
});

test.each([
  [{ category: 'IMAGING', billed_minor: 5000 }, 'Imagerie\u00a0: 50.00\u00a0USD'],
  [
    { provider: 'Hôpital Elikya', category: 'LAB', insurer_minor: 0, billed_minor: 5 },
    'Hôpital Elikya\u00a0: 0.00\u00a0USD',
  ],
  [{ insurer: 'Mutuelle Tosalisana' }, 'Mutuelle Tosalisana\u00a0: 0.00\u00a0USD'],
] as const)('%o is "%s"', (share, line) => {
  expect(shareLine(pickIn('fr'), share)).toBe(line);
});
