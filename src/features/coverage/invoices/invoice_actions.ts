import { useQueryClient } from '@tanstack/react-query';
import { useRef } from 'react';
import {
  type InvoiceDetailRow,
  type InvoiceStatus,
  openInvoiceStatuses,
} from '../../../../contract/coverage/invoices';
import { isSameContent } from '../../../core/backend/same_content';
import { Refusal } from '../../../core/errors/refusal';
import { type InvoiceKey, invoiceProvider, invoicesProvider } from './invoices';

/** Reads an invoice again, with the list that it stands in. */
export function useInvoiceRefresh(key: InvoiceKey) {
  const holders = useQueryClient();
  return () =>
    Promise.all([
      holders.invalidateQueries(invoiceProvider(key)),
      holders.invalidateQueries(invoicesProvider(key.organisationId)),
    ]);
}

/** What colleagues may have done to an invoice while it was looked at. */
const decisionsIn = ({ lines }: InvoiceDetailRow) =>
  lines?.map(({ id, line_status, recognized_minor, decision_note }) => [
    id,
    line_status,
    recognized_minor,
    decision_note,
  ]);

/**
 * Does something with an invoice that has that status; whatever came of it, the page then shows what is true. When an
 * earlier try has failed, its answer alone may have been lost: a status that has changed means that it arrived. Nobody
 * ends a review with decisions that she hasn't read.
 */
export function useInvoiceAction(key: InvoiceKey, shown: InvoiceDetailRow) {
  const holders = useQueryClient();
  const refresh = useInvoiceRefresh(key);
  const failedAt = useRef<InvoiceStatus | null>(null);
  return async (act: () => Promise<unknown>): Promise<void> => {
    try {
      const now = await holders.fetchQuery({ ...invoiceProvider(key), staleTime: 0 });
      if (failedAt.current === shown.status && now.status !== shown.status) return;
      if (!isSameContent(decisionsIn(now), decisionsIn(shown))) throw new Refusal('ALREADY_DECIDED');
      failedAt.current = shown.status;
      await act();
      failedAt.current = null;
    } finally {
      void refresh();
    }
  };
}

/** What can be done with an invoice as it stands, by either side. */
export const stepsOf = ({ status }: Pick<InvoiceDetailRow, 'status'>, isInsurer: boolean) => ({
  submit: !isInsurer && (status === 'DRAFT' || status === 'DOCUMENTS_REQUESTED'),
  review: isInsurer && openInvoiceStatuses.includes(status),
  pay: isInsurer && (status === 'AWAITING_PAYMENT' || status === 'PARTIALLY_PAID'),
  close: status === 'PAID' || status === 'REJECTED',
});
