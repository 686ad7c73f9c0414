import { expect, test } from 'vitest';
import { plannedFrom, stayQuestion } from './facility_stays';

test('a filter asks for its days, counted from the day on which the list is read', () => {
  const now = new Date(2026, 2, 31, 9, 30);
  expect(stayQuestion('MONTH', now)).toEqual({
    p_scope: 'PERIOD',
    p_from: '2026-03-01',
    p_to: '2026-03-31',
  });
  expect(stayQuestion('TO_CLOSE', now)).toEqual({ p_scope: 'TO_CLOSE', p_from: null, p_to: null });
  expect(plannedFrom(new Date(2026, 2, 1, 12))).toBe('2026-02-28');
});
