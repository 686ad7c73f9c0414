import { useQueryClient } from '@tanstack/react-query';
import { useRef } from 'react';
import {
  type InvoiceDetailRow,
  type InvoiceStatus,
  openInvoiceStatuses,
} from '../../../../contract/coverage/invoices';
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

/**
 * Does something with an invoice that has that status; whatever came of it, the page then shows what is true. When an
 * earlier try has failed, its answer alone may have been lost: a status that has changed means that it arrived.
 */
export function useInvoiceAction(key: InvoiceKey, shown: InvoiceDetailRow) {
  const holders = useQueryClient();
  const refresh = useInvoiceRefresh(key);
  const failedAt = useRef<InvoiceStatus | null>(null);
  return async (act: () => Promise<unknown>): Promise<void> => {
    try {
      if (failedAt.current === shown.status) {
        const { status } = await holders.fetchQuery({ ...invoiceProvider(key), staleTime: 0 });
        if (status !== shown.status) return;
      }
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
