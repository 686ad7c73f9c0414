import { expect, test } from 'vitest';
import type { PregnancySummary } from '../../../contract/maternity/pregnancies';
import { isBleedingIn, ownPregnancy } from './own_pregnancy';
import { currentPregnancy } from './pregnancies';

const now = new Date(2027, 0, 10);
const day = (ago: number) => new Date(2027, 0, 10 - ago);
const recorded = (changes: Partial<PregnancySummary>) =>
  ({ status: 'ONGOING', edd: null, lmp_date: null, delivery: null, ...changes }) as PregnancySummary;
const born = (delivered_at: string) =>
  recorded({
    status: 'DELIVERED',
    delivery: { delivered_at, mode: 'VAGINAL', attendant: null, mother_outcome: null },
  });

test.each<[what: string, lastPeriod: Date | null, pregnancies: PregnancySummary[], isPregnant: boolean]>([
  ['nothing is known', null, [], false],
  ['only the phone counts', day(60), [], true],
  ['a date too old for a pregnancy', day(301), [], false],
  ['a midwife follows it', null, [recorded({})], true],
  ['the child must have been born elsewhere', null, [recorded({ lmp_date: '2026-02-01' })], false],
  ['the child was born since', day(290), [born('2027-01-02T10:00:00Z')], false],
  ['an elder child', day(60), [born('2025-01-02T10:00:00Z')], true],
  ['it has ended without a birth', day(60), [recorded({ status: 'ENDED', lmp_date: '2026-11-15' })], false],
  ['an earlier one has', day(60), [recorded({ status: 'ENDED', lmp_date: '2026-05-01' })], true],
])('whether she is pregnant: %s', (_what, lastPeriod, pregnancies, isPregnant) => {
  expect(ownPregnancy(lastPeriod, pregnancies, now) !== null).toBe(isPregnant);
});

test('a bleeding is a period only in the first days', () => {
  const pregnancy = ownPregnancy(day(60), [], now);
  if (!pregnancy) throw new Error('She is pregnant');
  expect([day(55), day(50), day(49), now].map((each) => isBleedingIn(pregnancy, each))).toEqual([
    false,
    false,
    true,
    true,
  ]);
});

test('what was written about a pregnancy that ended without a birth stays in sight until the next one', () => {
  const [ended, earlier, next] = [recorded({ status: 'ENDED' }), born('2025-01-02T10:00:00Z'), recorded({})];
  expect(currentPregnancy([ended, earlier])).toBe(ended);
  expect(currentPregnancy([next, ended, earlier])).toBe(next);
  // The backend lists them in an order of its own.
  const [lost, since] = [recorded({ status: 'ENDED', lmp_date: '2024-05-01' }), born('2027-01-02T10:00:00Z')];
  expect(currentPregnancy([lost, since])).toBe(since);
  expect(currentPregnancy([since, lost])).toBe(since);
  expect(currentPregnancy([lost, ended, since]), 'with one of which no day is known between them').toBe(
    since,
  );
});
