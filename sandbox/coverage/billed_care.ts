import type { InvoiceStatus } from '../../contract/coverage/invoices';
import type { ServiceCategory } from '../../contract/coverage/plans';
import { daysBetween } from '../engine/days';
import type { World } from '../engine/world';
import { insurerOf } from './invoice_rows';
import type { InvoiceLine, ProviderInvoice } from './tables';

/** After one of these no line is decided again. */
const finished: readonly InvoiceStatus[] = [
  'AWAITING_PAYMENT',
  'PARTIALLY_PAID',
  'PAID',
  'CLOSED',
  'REJECTED',
];

/** An invoice with what its history says; whatever isn't finished has no shares yet. */
export interface BilledCare {
  membershipId: string;
  insurerId: string;
  providerId: string;
  submittedOn: string;
  decidedOn: string | null;
  lines: readonly Pick<
    InvoiceLine,
    'category' | 'serviceDate' | 'billedMinor' | 'recognisedMinor' | 'insurerMinor'
  >[];
  payments: ProviderInvoice['payments'];
  statusOn: (day: string) => InvoiceStatus | undefined;
}

/** Everything that was ever sent to an insurer. Drafts count nowhere. */
export function billedCare({ tables, clock }: World): BilledCare[] {
  return tables.providerInvoices.all().flatMap((invoice) => {
    const events = invoice.events.map(({ at, status }) => ({ day: clock.dayOf(at), status }));
    const submittedOn = events.find(({ status }) => status === 'SUBMITTED')?.day;
    if (submittedOn === undefined) return [];
    const decidedOn = events.find(({ status }) => finished.includes(status))?.day ?? null;
    const undecided = { recognisedMinor: null, insurerMinor: null };
    return {
      membershipId: invoice.membershipId,
      insurerId: insurerOf(tables, invoice),
      providerId: invoice.providerId,
      submittedOn,
      decidedOn,
      lines: decidedOn === null ? invoice.lines.map((line) => ({ ...line, ...undecided })) : invoice.lines,
      payments: invoice.payments,
      statusOn: (day: string) => events.filter((event) => event.day <= day).at(-1)?.status,
    };
  });
}

type Amount = 'billedMinor' | 'recognisedMinor' | 'insurerMinor';

export const sumOf = (care: readonly BilledCare[], amount: Amount): number =>
  care.flatMap(({ lines }) => lines).reduce((total, line) => total + (line[amount] ?? 0), 0);

/** What had been granted and not yet paid when that day ended. */
export function owedOn(care: BilledCare, day: string): number {
  if (care.decidedOn === null || care.decidedOn > day) return 0;
  const paid = care.payments.filter(({ paidOn }) => paidOn <= day);
  return sumOf([care], 'insurerMinor') - paid.reduce((total, { amountMinor }) => total + amountMinor, 0);
}

/** By the age that they had on that day. */
export function unpaidAging(care: readonly BilledCare[], day: string) {
  const ages = care
    .filter((each) => owedOn(each, day) > 0)
    .map(({ submittedOn }) => daysBetween(submittedOn, day));
  return {
    d0_30: ages.filter((age) => age <= 30).length,
    d31_60: ages.filter((age) => age > 30 && age <= 60).length,
    d61_plus: ages.filter((age) => age > 60).length,
  };
}

/** With one decimal at most; null when there is nothing to count. */
export function averageDelay(delays: readonly [from: string, to: string][]): number | null {
  if (delays.length === 0) return null;
  const days = delays.reduce((total, [from, to]) => total + Math.max(0, daysBetween(from, to)), 0);
  return Math.round((days / delays.length) * 10) / 10;
}

/** The parts of a total, the greatest first. */
export function partsOf<Subject extends string>(
  parts: readonly (readonly [subject: Subject, amount: number])[],
): [subject: Subject, amount: number][] {
  const sums = new Map<Subject, number>();
  for (const [subject, amount] of parts) sums.set(subject, (sums.get(subject) ?? 0) + amount);
  return [...sums].filter(([, amount]) => amount > 0).sort(([, one], [, other]) => other - one);
}

export const byCategory = (
  care: readonly Pick<BilledCare, 'lines'>[],
  amount: Amount,
): [subject: ServiceCategory, amount: number][] =>
  partsOf(care.flatMap(({ lines }) => lines.map((line) => [line.category, line[amount] ?? 0] as const)));
