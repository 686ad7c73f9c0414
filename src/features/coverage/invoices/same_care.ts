import { type QueryClient, queryOptions } from '@tanstack/react-query';
import type { InvoiceDetailRow, InvoiceLineRow, InvoiceRow } from '../../../../contract/coverage/invoices';
import { withTimeLimit } from '../../../core/platform/time_limit';
import { pickLocalized } from '../../../core/text/language';
import { confirmAction } from '../../../core/ui/dialogs/confirm_action';
import { type InvoiceKey, invoiceProvider, invoicesProvider } from './invoices';

/** What was done for somebody, as far as two invoices can be compared by it. */
type Care = Pick<InvoiceDetailRow, 'insurer' | 'beneficiary' | 'service_from' | 'service_to'> & {
  /** Not known before the first invoice of a provider has been written. */
  provider: string | null;
  lines: readonly Pick<InvoiceLineRow, 'service_category' | 'billed_minor'>[] | null;
};

/** Of all invoices about one person so many are compared. */
const mostCompared = 20;
/** Whoever sends an invoice doesn't wait longer for that, in milliseconds. */
const longestWait = 10_000;

const mayBe = (row: InvoiceRow, { beneficiary, insurer, provider }: Care): boolean =>
  row.status !== 'DRAFT' &&
  row.status !== 'REJECTED' &&
  row.beneficiary === beneficiary &&
  row.insurer === insurer &&
  (provider == null || row.provider === provider);

/** The same person, the same days, and a service of the same kind and price. */
export const isSameCare = (one: Care, other: Care): boolean =>
  one.beneficiary === other.beneficiary &&
  one.service_from <= other.service_to &&
  other.service_from <= one.service_to &&
  (one.lines ?? []).some((line) =>
    other.lines?.some(
      ({ service_category, billed_minor }) =>
        service_category === line.service_category && billed_minor === line.billed_minor,
    ),
  );

/** Another invoice that was sent for the same care, if there is one; `invoiceId` is the one that is looked at. */
async function findSameCare(
  holders: QueryClient,
  { organisationId, invoiceId }: { organisationId: string; invoiceId: string | null },
  care: Care,
): Promise<{ id: string; number: string } | null> {
  const rows = await holders.fetchQuery(invoicesProvider(organisationId));
  const candidates = rows.filter((row) => row.id !== invoiceId && mayBe(row, care)).slice(0, mostCompared);
  const details = await Promise.all(
    candidates.map(({ id }) => holders.fetchQuery(invoiceProvider({ invoiceId: id, organisationId }))),
  );
  const found = details.findIndex((detail) => isSameCare(care, detail));
  const [row, detail] = [candidates[found], details[found]];
  return row && detail ? { id: row.id, number: detail.invoice_number } : null;
}

export const sameCareProvider = (holders: QueryClient, key: InvoiceKey, invoice: InvoiceDetailRow) =>
  queryOptions({
    queryKey: ['same_care', key.invoiceId, key.organisationId],
    queryFn: () => findSameCare(holders, key, invoice),
  });

/** Asks whoever would bill the same care again; false leaves it where it is. */
export async function isNotBilledTwice(...asked: Parameters<typeof findSameCare>): Promise<boolean> {
  // The backend looks again, and no slow line keeps an invoice back.
  const other = await withTimeLimit(findSameCare(...asked), longestWait).catch(() => null);
  if (!other) return true;
  return confirmAction({
    title: pickLocalized('Déjà facturé ?', 'Billed already?'),
    text: pickLocalized(
      `La facture ${other.number} compte déjà un soin semblable : même personne, mêmes jours, même montant.`,
      `Invoice ${other.number} already bills similar care: same person, same days, same amount.`,
    ),
    confirmLabel: pickLocalized('Transmettre quand même', 'Submit anyway'),
    cancelLabel: pickLocalized('Revoir la facture', 'Check the invoice'),
  });
}
