/*
 * Lets an insurer judge the lines of a provider's invoice, decide on the whole and record what it
 * has paid. Each procedure first passes mustReview, then checks the invoice's state and the input,
 * and writes last, so a refusal leaves the invoice as it was. Line decisions go through
 * reckonLines, which works out the shares anew; finalising does so once more, because terms may
 * have changed since the review. Payments are measured against balanceOf, which also settles
 * whether the invoice can be paid at all. A decision or a payment ends with a notice to the
 * provider's managers.
 */
import { openInvoiceStatuses, type ProviderInvoiceProcedures } from '../../contract/coverage/invoices';
import { shortestText } from '../../contract/written_texts';
import { notifyManagers } from '../account/managers';
import { addDays } from '../engine/days';
import type { Implementation } from '../engine/implementation';
import { plainCode } from '../engine/paper_code';
import { Refusal } from '../engine/refusal';
import type { World } from '../engine/world';
import { agreementOn, termsOf } from './cover';
import { balanceOf, insurerOf } from './invoice_rows';
import { moveInvoice, mustReview } from './invoices';
import { reckonShares, statusAfterReview, totalOf } from './reckoning';
import type { InvoiceLine, ProviderInvoice } from './tables';

function mustBeOpen({ status }: ProviderInvoice): void {
  if (!openInvoiceStatuses.includes(status)) throw new Refusal('ALREADY_DECIDED');
}

/** The lines with what each side pays of them as things stand now. */
export function reckonLines(
  { tables }: World,
  { membershipId }: Pick<ProviderInvoice, 'membershipId'>,
  lines: readonly InvoiceLine[],
): InvoiceLine[] {
  const membership = tables.insuranceMemberships.mustGet(membershipId);
  // The shares come back in the order of the lines and are matched by index. They are spread last,
  // so amounts from an earlier reckoning are replaced.
  const shares = reckonShares(lines, termsOf(tables, membership));
  return lines.map((line, index) => ({ ...line, ...shares[index] }));
}

/** The last day on which the agreement lets an invoice be paid whose review ends today. */
function dueDayOf({ tables, clock }: World, invoice: ProviderInvoice): string | null {
  // Dates are written year first, so sorting them as text puts the latest day of care last. That
  // day picks the agreement, not today.
  const days = invoice.lines.map(({ serviceDate }) => serviceDate).sort();
  const agreement = agreementOn(tables, insurerOf(tables, invoice), invoice.providerId, days.at(-1) ?? '');
  const term = agreement?.paymentTermsDays ?? null;
  // Compared with null because a term of 0 days is valid and means today. Without an agreement
  // there is no due day, and isOverdue then says no.
  return term === null ? null : addDays(clock.today(), term);
}

const tellProvider = (world: World, { providerId }: ProviderInvoice) =>
  notifyManagers(world, providerId, { category: 'PROVIDER_INVOICE', titleKey: 'notifInvoiceDecided' });

/**
 * Spaces around the note do not count towards the shortest length.
 */
const isReason = (note: string | null | undefined) => (note ?? '').trim().length >= shortestText;

export const invoiceReviewProcedures: Implementation<
  Pick<
    ProviderInvoiceProcedures,
    'review_invoice_line' | 'decide_provider_invoice' | 'record_invoice_payment'
  >
> = {
  review_invoice_line({ p_line, p_org, p_status, p_recognized_minor, p_note }, caller, tables, world) {
    // The caller names a line, so the invoice is looked up from it, and mustReview is asked about
    // that invoice.
    const found = tables.providerInvoices.find(({ lines }) => lines.some(({ id }) => id === p_line));
    const invoice = mustReview(caller, tables, found?.id ?? '', p_org);
    mustBeOpen(invoice);
    // An amount is kept for PARTIALLY_ACCEPTED alone, and a missing one counts as 0. For other
    // statuses a sent amount is dropped.
    const acceptedMinor = p_status === 'PARTIALLY_ACCEPTED' ? (p_recognized_minor ?? 0) : null;
    const billedMinor = invoice.lines.find(({ id }) => id === p_line)?.billedMinor ?? 0;
    // Both ends are allowed. Of a line billed at 2503, 2503 may be recognised and 2504 may not.
    const isAllowed =
      acceptedMinor === null ||
      (Number.isInteger(acceptedMinor) && acceptedMinor >= 0 && acceptedMinor <= billedMinor);
    if (!isAllowed) throw new Refusal('AMOUNT_NOT_ALLOWED');
    if ((p_status === 'CONTESTED' || p_status === 'REFUSED') && !isReason(p_note))
      throw new Refusal('REASON_REQUIRED');
    const reviewed = { status: p_status, acceptedMinor, note: p_note || null };
    // The whole invoice is reckoned again, not just this line, since reckonShares works on the
    // lines together.
    const lines = reckonLines(
      world,
      invoice,
      invoice.lines.map((line) => (line.id === p_line ? { ...line, ...reviewed } : line)),
    );
    // The first review of a submitted invoice moves it on as well; later ones change the lines and
    // leave the status alone.
    if (invoice.status === 'SUBMITTED')
      moveInvoice(world, invoice, { status: 'UNDER_REVIEW', lines }, caller.userId);
    else tables.providerInvoices.update(invoice.id, { lines });
    return null;
  },

  decide_provider_invoice({ p_invoice, p_org, p_decision, p_note = null }, caller, tables, world) {
    const invoice = mustReview(caller, tables, p_invoice, p_org);
    mustBeOpen(invoice);
    if (p_decision === 'FINALIZE') {
      const lines = reckonLines(world, invoice, invoice.lines);
      // The fresh lines are used from here on, also for the status and for what is stored.
      // Lowering a ceiling between review and decision therefore lowers what is granted.
      const granted = totalOf(lines.map(({ insurerMinor }) => insurerMinor));
      const status = statusAfterReview(lines, granted);
      // Thrown before anything is written, so the reviewer can finish the open lines and try
      // again.
      if (status === null) throw new Refusal('LINES_UNDECIDED');
      const dueOn = status === 'AWAITING_PAYMENT' ? dueDayOf(world, invoice) : null;
      // The note of an earlier decision, such as a request for documents, is cleared.
      moveInvoice(world, invoice, { status, lines, dueOn, decisionNote: null }, caller.userId);
    } else {
      if (!isReason(p_note)) throw new Refusal('REASON_REQUIRED');
      const refused = { status: 'REFUSED', acceptedMinor: null } as const;
      // A rejection refuses every line, including those accepted before, and reckons them again.
      // Other decisions leave the lines as reviewed.
      const lines =
        p_decision === 'REJECTED'
          ? reckonLines(
              world,
              invoice,
              invoice.lines.map((line) => ({ ...line, ...refused })),
            )
          : invoice.lines;
      const decided = { status: p_decision, lines, decisionNote: p_note };
      moveInvoice(world, invoice, decided, caller.userId, p_note);
    }
    tellProvider(world, invoice);
    return null;
  },

  record_invoice_payment(params, caller, tables, world) {
    const { p_amount: amountMinor, p_paid_on: paidOn } = params;
    const invoice = mustReview(caller, tables, params.p_invoice, params.p_org);
    // Remaining is 0 unless the invoice awaits payment or is partly paid, so in other states the
    // amount check below refuses any payment.
    const { remaining } = balanceOf(invoice);
    const reference = params.p_reference.trim();
    // "VIR 55" is "VIR-55".
    const code = plainCode(reference);
    // Compared within this invoice. A reference that leaves no code is skipped, so payments
    // without one may repeat.
    if (code && invoice.payments.some((payment) => plainCode(payment.reference) === code))
      throw new Refusal('ALREADY_EXISTS');
    if (!(Number.isInteger(amountMinor) && amountMinor > 0 && amountMinor <= remaining))
      throw new Refusal('AMOUNT_NOT_ALLOWED');
    if (paidOn > world.clock.latestToday()) throw new Refusal('FIELDS_MISSING');
    const payments = [...invoice.payments, { paidOn, amountMinor, reference }];
    // Of 1000 granted, a payment of 400 gives PARTIALLY_PAID and leaves 600; a payment of exactly
    // 600 then gives PAID.
    const status = amountMinor === remaining ? 'PAID' : 'PARTIALLY_PAID';
    moveInvoice(world, invoice, { status, payments }, caller.userId);
    tellProvider(world, invoice);
    return null;
  },
};
