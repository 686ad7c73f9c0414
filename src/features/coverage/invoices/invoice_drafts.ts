import type {
  InvoiceDetailRow,
  InvoiceLineRow,
  WrittenInvoiceLine,
} from '../../../../contract/coverage/invoices';
import { type JsonMap, jsonMapOrEmpty } from '../../../core/backend/json_map';
import { isSameContent } from '../../../core/backend/same_content';
import { signedInUserId } from '../../../core/backend/stored_session';
import { keptByPerson } from '../../../core/offline/kept_by_person';

/** The day and the tariff code of each line: the backend takes them, and doesn't give them back. */
const drafts = keptByPerson('tuvela.invoice_drafts.v1', ({ owner }) => String(owner));

const ownerOf = (invoiceId: string): string => `${signedInUserId()} ${invoiceId}`;

/** Best effort: without them she is asked again. */
export const keepDraftLines = (invoiceId: string, lines: WrittenInvoiceLine[]): Promise<void> =>
  drafts.save({ owner: ownerOf(invoiceId), lines }).catch(() => {});

export const forgetDraftLines = (invoiceId: string): Promise<void> =>
  drafts.clear(ownerOf(invoiceId)).catch(() => {});

/** What both sides know of the lines. */
export const contentOf = (lines: readonly (InvoiceLineRow | WrittenInvoiceLine)[] | null) =>
  (lines ?? []).map(({ service_category, label, quantity, unit_price_minor }) => [
    service_category,
    label,
    quantity,
    unit_price_minor,
  ]);

/** The lines of a draft as the form holds them, with a day wherever it is known. */
export function typedLinesOf(
  { lines, service_from, service_to }: Pick<InvoiceDetailRow, 'lines' | 'service_from' | 'service_to'>,
  kept: readonly WrittenInvoiceLine[] | null,
): JsonMap {
  // A colleague may have written the draft again, on another phone.
  const own = kept && isSameContent(contentOf(kept), contentOf(lines)) ? kept : [];
  const onlyDay = service_from === service_to ? service_from : null;
  const typed = (lines ?? []).map(({ service_category, label, quantity, unit_price_minor }, index) => [
    index + 1,
    {
      service_category,
      label,
      code: own[index]?.code ?? '',
      quantity: String(quantity),
      unit_price: (unit_price_minor / 100).toFixed(2),
      service_date: own[index]?.service_date ?? onlyDay,
    },
  ]);
  return Object.fromEntries(typed);
}

export async function readDraftLines(invoiceId: string, invoice: InvoiceDetailRow): Promise<JsonMap> {
  const kept = await drafts.load(ownerOf(invoiceId)).catch(() => null);
  return typedLinesOf(invoice, (kept?.lines ?? null) as WrittenInvoiceLine[] | null);
}

export const areDaysKnown = (typedLines: JsonMap): boolean =>
  Object.values(typedLines).every((line) => jsonMapOrEmpty(line).service_date);
