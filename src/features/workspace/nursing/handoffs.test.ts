import { expect, test } from 'vitest';
import type { HandoffRow } from '../../../../contract/workspace/nursing';
import { handedOverSince } from './handoffs';

test('whoever comes back to her own notes is shown what was handed over since, and nothing that says nothing', () => {
  const handoff = (at: string, state: string, begun = at) =>
    ({ status: 'VALIDATED', created_at: begun, validated_at: at, content: { state } }) as HandoffRow;
  const empty = handoff('2027-01-31T06:10:00Z', '');
  const night = handoff('2027-01-31T06:00:00Z', 'Chute à 3 h', '2027-01-30T17:50:00Z');
  const rows = [empty, handoff('2027-01-30T18:00:00Z', 'Calme'), night];
  expect(handedOverSince(rows, null)).toBe(night);
  expect(handedOverSince(rows, Date.parse('2027-01-30T19:00:00Z'))).toBe(night);
  expect(handedOverSince(rows, Date.parse('2027-01-31T07:00:00Z'))).toBeUndefined();
});
