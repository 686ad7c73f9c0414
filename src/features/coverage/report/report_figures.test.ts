import { expect, test } from 'vitest';
import { pickIn } from '../../../core/text/language';
import { indicatorsOf, shareLine } from './report_figures';

test('indicators stand in the order of the answer, and say what is missing', () => {
  const report = {
    role: 'PROVIDER' as const,
    owed_minor: 123456,
    unpaid_aging: { d0_30: 4, d31_60: 1, d61_plus: 0 },
    waiting_rooms: 2,
    verifications: 3,
    avg_decision_days: 2.5,
    avg_payment_days: null,
    by_insurer: [],
  };
  expect(indicatorsOf(report)).toEqual([
    ['owed_minor', '1234.56'],
    ['waiting_rooms', '2'],
    ['verifications', '3'],
    ['avg_decision_days', '2.5'],
    ['avg_payment_days', '—'],
    ['unpaid_aging', '4 / 1 / 0'],
  ]);
});

test.each([
  [{ category: 'IMAGING', billed_minor: 5000 }, 'Imagerie\u00a0: 50.00'],
  [
    { provider: 'Hôpital Elikya', category: 'LAB', insurer_minor: 0, billed_minor: 5 },
    'Hôpital Elikya\u00a0: 0.00',
  ],
  [{ insurer: 'Mutuelle Tosalisana' }, 'Mutuelle Tosalisana\u00a0: 0.00'],
] as const)('%o is "%s"', (share, line) => {
  expect(shareLine(pickIn('fr'), share)).toBe(line);
});
