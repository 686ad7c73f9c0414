import { expect, test } from 'vitest';
import type { PregnancySummary } from '../../../contract/maternity/pregnancies';
import { pregnancyToMind } from './pregnancy_to_mind';

const now = new Date('2027-01-02T10:00:00Z');
const pregnancy = (known: Partial<PregnancySummary>) =>
  ({ id: 1, status: 'ONGOING', lmp_date: '2026-05-25', ...known }) as PregnancySummary;
const born = (delivered_at: string, newborns = [{ patient_id: 'child' }]) =>
  pregnancy({ status: 'DELIVERED', delivery: { delivered_at }, newborns } as Partial<PregnancySummary>);

test.each([
  ['in the eighth month', [pregnancy({ gestational_days: 222 })], { weeks: 31 }],
  ['since nobody knows when', [pregnancy({ gestational_days: null })], { weeks: null }],
  ['in a record that nobody has closed', [pregnancy({ gestational_days: 301 })], null],
  ['born yesterday', [born('2027-01-01T10:00:00Z')], { bornAt: '2027-01-01T10:00:00Z' }],
  ['stillborn', [born('2027-01-01T10:00:00Z', [])], null],
  ['born long ago', [born('2025-06-01T10:00:00Z')], null],
  ['ended without a birth', [pregnancy({ status: 'ENDED' })], null],
  ['never', [], null],
] as const)('%s', (_case, all, minded) => {
  expect(pregnancyToMind(all, now)).toEqual(minded);
});
