import { expect, test } from 'vitest';
import { hasSteps } from './enrolments';

test.each([
  ['a member whose status has yet to arrive', 'ACTIVE', null, false],
  ['somebody new whose status has yet to arrive', 'NEW', null, true],
  ['a member', 'ACTIVE', 'ACTIVE', false],
  ['a suspended member', 'SUSPENDED', 'SUSPENDED', true],
  ['whoever has withdrawn', 'NEW', 'CANCELLED', false],
] as const)('an insurer is offered steps for %s, or not', (_who, stage, status, isOffered) => {
  expect(hasSteps({ stage }, status)).toBe(isOffered);
});
