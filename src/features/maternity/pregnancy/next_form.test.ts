import { expect, test } from 'vitest';
import type { PregnancySummary } from '../../../../contract/maternity/pregnancies';
import { nextForm } from './next_form';

const daysAgo = (days: number) => new Date(Date.now() - days * 86_400_000).toISOString();
const labour = (days: number) => [
  { observed_at: daysAgo(days), kind: 'CERVIX', obs_values: null, note: null },
];
const born = (days: number) => ({
  delivered_at: daysAgo(days),
  mode: 'VAGINAL',
  attendant: null,
  mother_outcome: null,
});

test.each<[string, Partial<PregnancySummary> | undefined, string]>([
  ['nobody follows one', undefined, 'open'],
  ['it goes on', { status: 'ONGOING', labour: null }, 'prenatal'],
  ['labour has begun', { status: 'ONGOING', labour: labour(0.2) }, 'labour'],
  ['it was a false labour', { status: 'ONGOING', labour: labour(20) }, 'prenatal'],
  ['the child has just been born', { status: 'DELIVERED', delivery: born(3) }, 'postnatal'],
  ['the child is two years old', { status: 'DELIVERED', delivery: born(730) }, 'open'],
])('what is written next when %s', (_when, pregnancy, form) => {
  expect(nextForm(pregnancy as PregnancySummary | undefined)).toBe(form);
});
