/*
 * Turns stored invoices into what the screens and checks need: balances, totals, lateness, order
 * of work and the full detail row. Nothing is written here; amounts are worked out from lines and
 * payments on each call, so they cannot drift from the rows. The status decides whether money is
 * due at all, and lateness builds on that balance. An invoice holds no insurer or patient of its
 * own: both are reached through its membership.
 */
import type { InvoiceDetailRow, InvoiceStatus } from '../../contract/coverage/invoices';
import { planCurrency } from '../../contract/coverage/plans';
import { putFirst } from '../../src/core/state/put_first';
import type { Clock } from '../engine/clock';
import type { Tables } from '../tables';
import { totalOf } from './reckoning';
import type { ProviderInvoice } from './tables';

export const insurerOf = ({ insuranceMemberships }: Tables, { membershipId }: ProviderInvoice): string =>
  insuranceMemberships.mustGet(membershipId).organisationId;

/** What has been paid, and what is still due; nothing is before the review has ended. */
export function balanceOf({ lines, payments, status }: ProviderInvoice) {
  const paid = payments.reduce((total, { amountMinor }) => total + amountMinor, 0);
  // PAID is left out, so nothing remains there whatever the sums say. With 1000 granted and 400
  // paid, a PARTIALLY_PAID invoice has 600 remaining.
  const isDue = status === 'AWAITING_PAYMENT' || status === 'PARTIALLY_PAID';
  // The total can be null, and then counts as nothing granted.
  const granted = totalOf(lines.map(({ insurerMinor }) => insurerMinor)) ?? 0;
  return { paid, remaining: isDue ? granted - paid : 0 };
}

/**
 * Billed amounts are there from the start and simply add up. The other three go through totalOf,
 * so they can be null, and readers must tell that from 0.
 */
export const totalsOf = ({ lines }: ProviderInvoice) => ({
  total_billed_minor: lines.reduce((total, { billedMinor }) => total + billedMinor, 0),
  total_recognized_minor: totalOf(lines.map(({ recognisedMinor }) => recognisedMinor)),
  total_insurer_minor: totalOf(lines.map(({ insurerMinor }) => insurerMinor)),
  total_patient_minor: totalOf(lines.map(({ patientMinor }) => patientMinor)),
});

/**
 * The due day itself is still in time. An invoice decided 40 days ago with a term of 30 has been
 * late since the day after its due day, 10 days ago, as long as something remains.
 */
export const isOverdue = (invoice: ProviderInvoice, clock: Clock): boolean =>
  invoice.dueOn !== null && clock.today() > invoice.dueOn && balanceOf(invoice).remaining > 0;

/** What somebody has to do herself comes first, then what she waits for; the rest is over. */
const insurersWork: InvoiceStatus[] = [
  'SUBMITTED',
  'UNDER_REVIEW',
  'AWAITING_PAYMENT',
  'PARTIALLY_PAID',
  'CONTESTED',
  'DOCUMENTS_REQUESTED',
];
/**
 * DRAFT stands here and not in the insurer's list; there a draft would fall among those that are
 * over.
 */
const providersWork: InvoiceStatus[] = [
  'DOCUMENTS_REQUESTED',
  'CONTESTED',
  'DRAFT',
  'PARTIALLY_PAID',
  'AWAITING_PAYMENT',
  'UNDER_REVIEW',
  'SUBMITTED',
];

/** Late ones first; of those that wait, whichever has waited longest, and of the others the newest. */
export function inOrderOfWork(
  invoices: readonly Readonly<ProviderInvoice>[],
  isForInsurer: boolean,
  clock: Clock,
): Readonly<ProviderInvoice>[] {
  const work = isForInsurer ? insurersWork : providersWork;
  // Invoices keep their given order within a status, so the list must come in oldest first for the
  // longest wait to lead.
  const waiting = work.flatMap((status) => invoices.filter((invoice) => invoice.status === status));
  // The filter makes a new array, so reversing it leaves the caller's list untouched.
  const over = invoices.filter(({ status }) => !work.includes(status)).reverse();
  // Lateness goes above the order of statuses: for an insurer, a late PARTIALLY_PAID invoice comes
  // before a SUBMITTED one. Finished invoices stay at the end.
  return [...putFirst(waiting, (invoice) => isOverdue(invoice, clock)), ...over];
}

export function partiesTo(tables: Tables, invoice: ProviderInvoice) {
  // A missing membership, patient or organisation is treated as broken data by mustGet and not
  // papered over with empty names.
  const { patientId, memberNumber } = tables.insuranceMemberships.mustGet(invoice.membershipId);
  return {
    provider: tables.organisations.mustGet(invoice.providerId).legalName,
    insurer: tables.organisations.mustGet(insurerOf(tables, invoice)).legalName,
    beneficiary: tables.patients.mustGet(patientId).fullName,
    member_number: memberNumber,
  };
}

export function detailOf(tables: Tables, invoice: ProviderInvoice): InvoiceDetailRow {
  // Sorted as text, which is also the order of the days; the first and last give the period of
  // care. An invoice without lines gets empty text for both.
  const days = invoice.lines.map(({ serviceDate }) => serviceDate).sort();
  const { paid, remaining } = balanceOf(invoice);
  // Line numbers are positions counted from 1 and not stored. In the events the user id is taken
  // out and the full name put in its place, or null where there is no profile.
  return {
    ...partiesTo(tables, invoice),
    ...totalsOf(invoice),
    invoice_number: invoice.number,
    status: invoice.status,
    currency: planCurrency,
    service_from: days[0] ?? '',
    service_to: days.at(-1) ?? '',
    due_on: invoice.dueOn,
    paid_minor: paid,
    remaining_minor: remaining,
    decision_note: invoice.decisionNote,
    lines: invoice.lines.map((line, index) => ({
      id: line.id,
      line_no: index + 1,
      label: line.label,
      service_category: line.category,
      quantity: line.quantity,
      unit_price_minor: line.unitPriceMinor,
      billed_minor: line.billedMinor,
      line_status: line.status,
      recognized_minor: line.recognisedMinor,
      insurer_minor: line.insurerMinor,
      patient_minor: line.patientMinor,
      decision_note: line.note,
    })),
    events: invoice.events.map(({ by, ...event }) => ({
      ...event,
      by: tables.profiles.get(by)?.fullName ?? null,
    })),
    payments: invoice.payments.map(({ paidOn, amountMinor, reference }) => ({
      paid_on: paidOn,
      amount_minor: amountMinor,
      reference,
    })),
  };
}
