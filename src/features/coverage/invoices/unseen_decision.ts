import type { InvoiceLineRow } from '../../../../contract/coverage/invoices';
import type { LineReview } from './review_line';

type Decision = Pick<InvoiceLineRow, 'line_status' | 'recognized_minor' | 'decision_note'>;

/** Whether a review would replace what a colleague has decided about the line since it was shown. */
export function replacesUnseen(
  { status, recognisedMinor, note }: LineReview,
  shown: Decision,
  now: Decision | undefined,
): boolean {
  const is = (line_status: Decision['line_status'], minor: number | null, decision_note: string | null) =>
    now?.line_status === line_status &&
    (now.recognized_minor ?? null) === (minor ?? null) &&
    (now.decision_note || null) === (decision_note || null);
  if (is(shown.line_status, shown.recognized_minor, shown.decision_note)) return false;
  // Her own answer alone may have been lost; only of what is accepted in part does she say how much.
  return !is(status, recognisedMinor ?? now?.recognized_minor ?? null, note);
}
