import { expect, test } from 'vitest';
import { headToSend } from './facility_services';

test.each([
  ['a', [{ user_id: 'a', name: 'A' }], 'a'],
  ['gone', [{ user_id: 'a', name: 'A' }], ''],
  ['a', undefined, 'a'],
  ['', [], ''],
])('the head %s among %j is sent as "%s"', (chosen, supervisors, sent) => {
  expect(headToSend(chosen, supervisors)).toBe(sent);
});
