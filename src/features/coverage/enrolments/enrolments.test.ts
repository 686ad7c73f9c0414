import { expect, test } from 'vitest';
import type { EnrolmentRow } from '../../../../contract/coverage/memberships';
import { hasSteps, othersWithNumberOf } from './enrolments';

test.each([
  ['a member whose status has yet to arrive', 'ACTIVE', null, false],
  ['somebody new whose status has yet to arrive', 'NEW', null, true],
  ['a member', 'ACTIVE', 'ACTIVE', false],
  ['a suspended member', 'SUSPENDED', 'SUSPENDED', true],
  ['whoever has withdrawn', 'NEW', 'CANCELLED', false],
] as const)('an insurer is offered steps for %s, or not', (_who, stage, status, isOffered) => {
  expect(hasSteps({ stage }, status)).toBe(isOffered);
});

test('whoever types the number of another member is found out, however she writes it', () => {
  const member = (name: string, member_number: string, status = 'ACTIVE') =>
    ({
      insured_member_id: name,
      record_number: name,
      patient_name: name,
      member_number,
      status,
    }) as EnrolmentRow;
  const asked = member('Grâce', 'mt 4821', 'PENDING_ACTIVATION');
  const all = [
    asked,
    member('Paul', 'MT-4821'),
    member('Ruth', 'MT-4821', 'DECLINED'),
    member('Jean', 'MT-4822'),
  ];
  expect(othersWithNumberOf(asked, all).map(({ patient_name }) => patient_name)).toEqual(['Paul']);
});
