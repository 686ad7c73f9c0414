import { expect, test } from 'vitest';
import { isAbnormal, isAlarming, isDangerNow, testsOf } from './lab_orders';

const result = (version: number, status: string, flag: string | null = null) => ({
  id: `${version}`,
  version,
  status,
  value_numeric: version,
  value_text: null,
  unit: null,
  reference_low: null,
  reference_high: null,
  flag,
  is_critical: false,
  correction_reason: null,
});

test('tests stand in their order, each with the newest version that is validated', () => {
  const item = (line_no: number, ...lab_results: ReturnType<typeof result>[]) => ({
    id: `${line_no}`,
    line_no,
    test_name: '',
    lab_results,
  });
  const tests = testsOf({
    lab_order_items: [
      item(3, result(1, 'PRELIMINARY')),
      item(1, result(1, 'VALIDATED'), result(2, 'PRELIMINARY')),
      item(2, result(1, 'VALIDATED'), result(3, 'VALIDATED'), result(2, 'VALIDATED')),
    ],
  });
  expect(tests.map((each) => [each.id, each.result?.version])).toEqual([
    ['1', 1],
    ['2', 3],
    ['3', undefined],
  ]);
});

test.each([
  ['HIGH', true],
  ['NORMAL', false],
  ['NOT_APPLICABLE', false],
  [null, false],
])('a result marked %s is abnormal: %s', (flag, abnormal) => {
  expect(isAbnormal(result(1, 'VALIDATED', flag))).toBe(abnormal);
  expect(isAlarming(result(1, 'VALIDATED', flag))).toBe(abnormal);
  expect(isAlarming({ ...result(1, 'VALIDATED', flag), is_critical: true })).toBe(true);
});

test.each([
  ['ordered this month', 20, null, true],
  ['though others have come since', 20, 5, true],
  ['the laboratory got an old request', 80, null, true],
  ['newer results have come', 80, 5, false],
  ['long ago', 101, null, false],
])('a critical value sends to a doctor now: %s', (_what, daysAgo, newerDaysAgo, isDanger) => {
  const now = new Date('2027-06-20T20:00:00Z');
  const ordered = (days: number, is_critical: boolean) => ({
    patient_id: 'anna',
    ordered_at: new Date(now.getTime() - days * 86_400_000).toISOString(),
    lab_order_items: [
      { id: '1', line_no: 1, test_name: '', lab_results: [{ ...result(1, 'VALIDATED'), is_critical }] },
    ],
  });
  const order = ordered(daysAgo, true);
  const newer = newerDaysAgo === null ? [] : [ordered(newerDaysAgo, false)];
  expect(isDangerNow(order, [...newer, order], now)).toBe(isDanger);
});
