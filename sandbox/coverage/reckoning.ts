import type { InvoiceStatus, LineDecision } from '../../contract/coverage/invoices';
import type { ServiceCategory } from '../../contract/coverage/plans';
import { roundMinor } from '../../contract/money';

export interface ReviewedLine {
  category: ServiceCategory;
  /** The day of care decides on everything. */
  serviceDate: string;
  billedMinor: number;
  status: LineDecision | 'PENDING';
  /** What the insurer accepts of a line that it accepts in part. */
  acceptedMinor: number | null;
}

/** What a membership pays. */
export interface Terms {
  /** The share of a care on that day. */
  percentOn: (category: ServiceCategory, day: string) => number;
  /** What that year's ceiling has left; null without one. */
  leftIn: (category: ServiceCategory, year: string) => number | null;
}

export interface Shares {
  recognisedMinor: number | null;
  insurerMinor: number | null;
  patientMinor: number | null;
}

const noShares: Shares = { recognisedMinor: null, insurerMinor: null, patientMinor: null };

function recognisedOf({ status, billedMinor, acceptedMinor }: ReviewedLine): number | null {
  if (status === 'ACCEPTED') return billedMinor;
  if (status === 'PARTIALLY_ACCEPTED') return acceptedMinor;
  return status === 'REFUSED' ? 0 : null;
}

/** Who pays what of each line; a ceiling has left for each what those before it haven't used. */
export function reckonShares(lines: readonly ReviewedLine[], { percentOn, leftIn }: Terms): Shares[] {
  const used = new Map<string, number>();
  return lines.map((line) => {
    const recognisedMinor = recognisedOf(line);
    if (recognisedMinor === null) return noShares;
    const { category, serviceDate, billedMinor } = line;
    const year = serviceDate.slice(0, 4);
    const usedBefore = used.get(category + year) ?? 0;
    const left = Math.max(0, (leftIn(category, year) ?? Number.POSITIVE_INFINITY) - usedBefore);
    const share = roundMinor((recognisedMinor * percentOn(category, serviceDate)) / 100);
    const insurerMinor = Math.min(share, left);
    used.set(category + year, usedBefore + insurerMinor);
    return { recognisedMinor, insurerMinor, patientMinor: billedMinor - insurerMinor };
  });
}

/** The sum; null as long as one of them isn't known: a part of it would pass for the whole. */
export function totalOf(amounts: readonly (number | null)[]): number | null {
  const known = amounts.filter((amount) => amount !== null);
  const isKnown = known.length > 0 && known.length === amounts.length;
  return isKnown ? known.reduce((total, amount) => total + amount, 0) : null;
}

/** What an invoice becomes once its review is ended; null while a line is undecided. */
export function statusAfterReview(
  lines: readonly Pick<ReviewedLine, 'status'>[],
  insurerTotal: number | null,
): InvoiceStatus | null {
  const are = (status: ReviewedLine['status']) => lines.filter((line) => line.status === status).length;
  if (are('PENDING') > 0) return null;
  if (are('CONTESTED') > 0) return 'CONTESTED';
  if (are('REFUSED') === lines.length) return 'REJECTED';
  return insurerTotal ? 'AWAITING_PAYMENT' : 'PAID';
}
