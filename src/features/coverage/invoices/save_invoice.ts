import type { QueryClient } from '@tanstack/react-query';
import type {
  InvoiceDetailRow,
  InvoiceRow,
  WrittenInvoice,
  WrittenInvoiceLine,
} from '../../../../contract/coverage/invoices';
import { roundMinor } from '../../../../contract/money';
import { callAppRpc } from '../../../core/backend/backend';
import { isSameContent } from '../../../core/backend/same_content';
import { AppError } from '../../../core/errors/app_error';
import { Refusal } from '../../../core/errors/refusal';
import type { Sending } from '../../../core/form/use_questions';
import { contentOf, forgetDraftLines, keepDraftLines } from './invoice_drafts';
import { invoiceProvider, invoicesProvider } from './invoices';
import { isNotBilledTwice } from './same_care';

/** An invoice that isn't sent yet, as it was opened. */
export interface Draft {
  id: string;
  invoice: InvoiceDetailRow;
}

interface Save {
  holders: QueryClient;
  organisationId: string;
  beneficiary: string | null;
  insurer: string | null;
  written: WrittenInvoice;
  /** What is written again. */
  draft: Draft | null;
  /** It stays with the provider, and isn't sent yet. */
  isDraft: boolean;
}

/** By what an invoice is known again whose number has been lost with an answer. */
interface Tried {
  number: string;
  billedMinor: number;
}

const billedOf = ({ quantity, unit_price_minor }: WrittenInvoiceLine): number =>
  roundMinor(quantity * unit_price_minor);

const triedWith = ({ invoice_number, lines }: WrittenInvoice): Tried => ({
  number: invoice_number,
  billedMinor: lines.reduce((total, line) => total + billedOf(line), 0),
});

/** Creates the invoice once, whatever was changed in it between two tries, and answers its identifier. */
async function createInvoice(
  { organisationId, beneficiary, written }: Save,
  sending: Sending,
): Promise<string> {
  const tries = await sending.steps.once('tries', written, () => [
    ...((sending.steps.done.tries?.answer ?? []) as Tried[]),
    triedWith(written),
  ]);
  const isOurs = (row: InvoiceRow) =>
    row.status === 'DRAFT' &&
    row.beneficiary === beneficiary &&
    tries.some(
      ({ number, billedMinor }) =>
        row.total_billed_minor === billedMinor && (number === '' || row.invoice_number === number),
    );
  const save = (p_id: string | null) =>
    callAppRpc('save_provider_invoice', { p_org: organisationId, p_id, p: written });
  const created = await sending.createOnce(
    {
      list: invoicesProvider(organisationId),
      rowsOf: (rows) => rows,
      isSame: isOurs,
      create: async () => ({ id: await save(null), isWritten: true }),
    },
    written.member_id,
  );
  // An earlier try may have arrived with other words.
  return 'isWritten' in created ? created.id : save(created.id);
}

/** Writes a draft again, unless somebody else has done so since it was opened. */
async function writeAgain(
  { holders, organisationId, written }: Save,
  { id, invoice }: Draft,
  { steps }: Sending,
): Promise<string> {
  const now = await holders.fetchQuery({
    ...invoiceProvider({ invoiceId: id, organisationId }),
    staleTime: 0,
  });
  // Our own earlier try may have arrived.
  const own = [contentOf(invoice.lines), ...((steps.done.written?.answer ?? []) as unknown[])];
  if (now.status !== 'DRAFT' || !own.some((each) => isSameContent(each, contentOf(now.lines))))
    throw new Refusal('ALREADY_DECIDED');
  await steps.once('written', written, () => [...own.slice(1), contentOf(written.lines)]);
  return callAppRpc('save_provider_invoice', { p_org: organisationId, p_id: id, p: written });
}

const careIn = ({ beneficiary, insurer, written: { lines } }: Save) => {
  const days = lines.map(({ service_date }) => service_date).sort();
  return {
    beneficiary,
    insurer: insurer ?? '',
    provider: null,
    service_from: days[0] ?? '',
    service_to: days.at(-1) ?? '',
    lines: lines.map((line) => ({ ...line, billed_minor: billedOf(line) })),
  };
};

/**
 * Saves an invoice and sends it to the insurer; another try goes on with the same one. Care that was billed before is
 * asked about first, and stays a draft otherwise.
 */
export async function saveNewInvoice(
  save: Save,
  sending: Sending,
): Promise<{ isSent: boolean; isDuplicate: boolean }> {
  const { holders, organisationId, written, draft, isDraft } = save;
  const { steps } = sending;
  // Another check of the same member has another reference, and changes nothing in the invoice.
  const content = { ...written, verification_ref: '' };
  const knownId = steps.done.invoice?.answer as string | undefined;
  if (knownId && steps.done.submission) {
    // The answer alone may have been lost.
    const { status } = await holders.fetchQuery({
      ...invoiceProvider({ invoiceId: knownId, organisationId }),
      staleTime: 0,
    });
    if (status !== 'DRAFT') {
      if (steps.wasDoneOtherwise('invoice', content)) throw new AppError('savedWithoutChanges', null);
      return { isSent: true, isDuplicate: false };
    }
  }
  const invoiceId = await steps.once('invoice', content, () =>
    knownId
      ? callAppRpc('save_provider_invoice', { p_org: organisationId, p_id: knownId, p: written })
      : draft
        ? writeAgain(save, draft, sending)
        : createInvoice(save, sending),
  );
  await keepDraftLines(invoiceId, written.lines);
  const isMeant =
    !isDraft &&
    (steps.done.submission !== undefined ||
      (await isNotBilledTwice(holders, { organisationId, invoiceId }, careIn(save))));
  if (!isMeant) return { isSent: false, isDuplicate: false };
  await steps.once('submission', invoiceId, () => true);
  const answer = await callAppRpc('submit_provider_invoice', {
    p_invoice: invoiceId,
    p_org: organisationId,
  });
  void forgetDraftLines(invoiceId);
  return { isSent: true, isDuplicate: answer?.possible_duplicate === true };
}
