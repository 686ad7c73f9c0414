import { expect, test } from 'vitest';
import type { LineReview } from './review_line';
import { replacesUnseen } from './unseen_decision';

test('a review takes the place of the decision that was shown, and of no other', () => {
  const line = (line_status: LineReview['status'] | 'PENDING', recognized_minor: number | null = null) => ({
    line_status,
    recognized_minor,
    decision_note: null,
  });
  const inPart = { status: 'PARTIALLY_ACCEPTED', recognisedMinor: 900, note: null } as const;
  const accepted = { status: 'ACCEPTED', recognisedMinor: null, note: null } as const;
  const open = line('PENDING');
  expect(replacesUnseen(inPart, open, open)).toBe(false);
  expect(replacesUnseen(inPart, line('ACCEPTED', 1255), line('ACCEPTED', 1255))).toBe(false);
  expect(replacesUnseen(inPart, open, line('ACCEPTED', 1255))).toBe(true);
  expect(replacesUnseen(inPart, open, line('PARTIALLY_ACCEPTED', 500))).toBe(true);
  // What she has sent herself, without an answer.
  expect(replacesUnseen(inPart, open, line('PARTIALLY_ACCEPTED', 900))).toBe(false);
  expect(replacesUnseen(accepted, open, line('ACCEPTED', 1255))).toBe(false);
});
