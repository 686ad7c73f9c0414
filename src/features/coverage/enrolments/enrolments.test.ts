import { expect, test } from 'vitest';
import type { EnrolmentRow } from '../../../../contract/coverage/memberships';
import { othersWithNumberOf } from './enrolments';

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
