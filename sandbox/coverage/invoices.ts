import type {
  InvoiceStatus,
  ProviderInvoiceProcedures,
  WrittenInvoice,
} from '../../contract/coverage/invoices';
import { planCurrency } from '../../contract/coverage/plans';
import { roundMinor } from '../../contract/money';
import { shortestText } from '../../contract/written_texts';
import { notifyManagers } from '../account/managers';
import type { Caller } from '../engine/caller';
import type { Clock } from '../engine/clock';
import type { Implementation } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import type { World } from '../engine/world';
import type { Tables } from '../tables';
import { agreementOn } from './cover';
import { detailOf, inOrderOfWork, insurerOf, isOverdue, partiesTo, totalsOf } from './invoice_rows';
import { isInsurer, mustSpeakFor } from './organisations';
import type { InvoiceLine, ProviderInvoice } from './tables';

/** Drafts are the provider's own. */
const isSeenBy = (tables: Tables, invoice: ProviderInvoice, organisationId: string) =>
  invoice.providerId === organisationId ||
  (invoice.status !== 'DRAFT' && insurerOf(tables, invoice) === organisationId);

function mustSee(caller: Caller, tables: Tables, invoiceId: string, organisationId: string) {
  mustSpeakFor(caller, tables, organisationId);
  const invoice = tables.providerInvoices.mustGet(invoiceId);
  caller.must(isSeenBy(tables, invoice, organisationId));
  return invoice;
}

/** Its invoice, for the provider who has written it. */
function mustBill(caller: Caller, tables: Tables, invoiceId: string, organisationId: string) {
  const invoice = mustSee(caller, tables, invoiceId, organisationId);
  caller.must(invoice.providerId === organisationId);
  return invoice;
}

/** An invoice that was sent to that insurer. */
export function mustReview(caller: Caller, tables: Tables, invoiceId: string, organisationId: string) {
  const invoice = mustSee(caller, tables, invoiceId, organisationId);
  caller.must(insurerOf(tables, invoice) === organisationId);
  return invoice;
}

/** Changes an invoice, and remembers each new status. */
export function moveInvoice(
  { tables, clock }: World,
  { id, events }: ProviderInvoice,
  changes: Partial<ProviderInvoice> & { status: InvoiceStatus },
  by: string | null,
  note: string | null = null,
): void {
  const event = { at: clock.now(), status: changes.status, by, note };
  tables.providerInvoices.update(id, { ...changes, events: [...events, event] });
}

function linesIn({ lines }: WrittenInvoice, clock: Clock): InvoiceLine[] {
  const isSound = lines.every(
    ({ label, quantity, unit_price_minor, service_date }) =>
      label.trim().length >= shortestText &&
      quantity > 0 &&
      Number.isInteger(unit_price_minor) &&
      unit_price_minor >= 0 &&
      service_date <= clock.latestToday(),
  );
  if (lines.length === 0 || !isSound) throw new Refusal('FIELDS_MISSING');
  return lines.map((line) => newLine(line));
}

export const newLine = (line: WrittenInvoice['lines'][number]): InvoiceLine => ({
  id: crypto.randomUUID(),
  category: line.service_category,
  serviceDate: line.service_date,
  label: line.label.trim(),
  code: line.code,
  quantity: line.quantity,
  unitPriceMinor: line.unit_price_minor,
  billedMinor: roundMinor(line.quantity * line.unit_price_minor),
  status: 'PENDING',
  acceptedMinor: null,
  recognisedMinor: null,
  insurerMinor: null,
  patientMinor: null,
  note: null,
});

/** "2027-0003", the provider's next one that is free. */
function drawNumber({ providerInvoices }: Tables, clock: Clock, providerId: string): string {
  const numbers = providerInvoices
    .where((each) => each.providerId === providerId)
    .map(({ number }) => number);
  let next = numbers.length;
  let drawn: string;
  do drawn = `${clock.today().slice(0, 4)}-${String(++next).padStart(4, '0')}`;
  while (numbers.includes(drawn));
  return drawn;
}

/** Whether the provider has sent the same care of the same member before. */
const isSentBefore = ({ providerInvoices }: Tables, invoice: ProviderInvoice): boolean =>
  providerInvoices.find(
    (other) =>
      other.id !== invoice.id &&
      other.providerId === invoice.providerId &&
      other.membershipId === invoice.membershipId &&
      other.status !== 'DRAFT' &&
      other.status !== 'REJECTED' &&
      other.lines.some((line) =>
        invoice.lines.some(
          ({ category, serviceDate, billedMinor }) =>
            category === line.category &&
            serviceDate === line.serviceDate &&
            billedMinor === line.billedMinor,
        ),
      ),
  ) !== undefined;

export const invoiceProcedures: Implementation<
  Pick<
    ProviderInvoiceProcedures,
    | 'org_invoices'
    | 'invoice_detail'
    | 'save_provider_invoice'
    | 'submit_provider_invoice'
    | 'close_provider_invoice'
  >
> = {
  org_invoices({ p_org }, caller, tables, { clock }) {
    const organisation = mustSpeakFor(caller, tables, p_org);
    const own = tables.providerInvoices.where((invoice) => isSeenBy(tables, invoice, p_org));
    return inOrderOfWork(own, isInsurer(organisation), clock).map((invoice) => {
      const { provider, insurer, beneficiary } = partiesTo(tables, invoice);
      const { total_billed_minor, total_insurer_minor } = totalsOf(invoice);
      return {
        id: invoice.id,
        invoice_number: invoice.number,
        provider,
        insurer,
        status: invoice.status,
        beneficiary,
        total_billed_minor,
        total_insurer_minor,
        currency: planCurrency,
        overdue: isOverdue(invoice, clock),
      };
    });
  },

  invoice_detail: ({ p_invoice, p_org }, caller, tables) =>
    detailOf(tables, mustSee(caller, tables, p_invoice, p_org)),

  save_provider_invoice({ p_org, p_id, p }, caller, tables, world) {
    const { clock } = world;
    caller.must(!isInsurer(mustSpeakFor(caller, tables, p_org)));
    const check = tables.coverageChecks.find(
      (each) =>
        each.reference === p.verification_ref &&
        each.providerId === p_org &&
        each.membershipId === p.member_id,
    );
    caller.must(check !== undefined);
    const asked = p.invoice_number.trim();
    const taken = tables.providerInvoices.find(
      (each) => each.providerId === p_org && each.number === asked && each.id !== p_id,
    );
    if (taken) throw new Refusal('ALREADY_EXISTS');
    const lines = linesIn(p, clock);
    if (p_id !== null) {
      const { status, number } = mustBill(caller, tables, p_id, p_org);
      if (status !== 'DRAFT') throw new Refusal('ALREADY_DECIDED');
      tables.providerInvoices.update(p_id, {
        number: asked || number,
        lines,
        checkReference: p.verification_ref,
      });
      return p_id;
    }
    return tables.providerInvoices.insert({
      membershipId: p.member_id,
      providerId: p_org,
      number: asked || drawNumber(tables, clock, p_org),
      checkReference: p.verification_ref,
      status: 'DRAFT',
      lines,
      dueOn: null,
      decisionNote: null,
      payments: [],
      events: [{ at: clock.now(), status: 'DRAFT', by: caller.userId, note: null }],
      createdAt: clock.now(),
    }).id;
  },

  submit_provider_invoice({ p_invoice, p_org }, caller, tables, world) {
    const invoice = mustBill(caller, tables, p_invoice, p_org);
    const { status, lines } = invoice;
    if (status !== 'DRAFT' && status !== 'DOCUMENTS_REQUESTED') throw new Refusal('ALREADY_DECIDED');
    const insurerId = insurerOf(tables, invoice);
    const isAgreed = lines.every(({ serviceDate }) => agreementOn(tables, insurerId, p_org, serviceDate));
    if (!isAgreed) throw new Refusal('AGREEMENT_REQUIRED');
    moveInvoice(world, invoice, { status: 'SUBMITTED' }, caller.userId);
    const titleKey = 'notifInvoiceSubmitted';
    notifyManagers(world, insurerId, { category: 'PROVIDER_INVOICE', titleKey });
    return { possible_duplicate: isSentBefore(tables, invoice) };
  },

  close_provider_invoice({ p_invoice, p_org }, caller, tables, world) {
    const invoice = mustSee(caller, tables, p_invoice, p_org);
    if (invoice.status === 'CLOSED') return null;
    if (invoice.status !== 'PAID' && invoice.status !== 'REJECTED') throw new Refusal('ALREADY_DECIDED');
    moveInvoice(world, invoice, { status: 'CLOSED' }, caller.userId);
    return null;
  },
};
