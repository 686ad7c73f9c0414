import { expect, test } from 'vitest';
import { isStopped } from './agreements';

test.each([
  ['whose last day is over', { status: 'ACTIVE', in_force: false, ends_on: '2026-12-31' }, true],
  ['that has a last day', { status: 'ACTIVE', in_force: true, ends_on: '2027-12-31' }, false],
  ['that is suspended', { status: 'SUSPENDED', in_force: false, ends_on: null }, true],
  ['that waits for a signature', { status: 'PROPOSED', in_force: false, ends_on: '2027-12-31' }, false],
] as const)('an agreement %s stands first, or not', (_which, agreement, isFirst) => {
  expect(isStopped(agreement)).toBe(isFirst);
});
