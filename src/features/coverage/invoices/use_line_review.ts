import { useMutation, useQueryClient } from '@tanstack/react-query';
import type { InvoiceDetailRow, InvoiceLineRow } from '../../../../contract/coverage/invoices';
import { callAppRpc } from '../../../core/backend/backend';
import { Refusal } from '../../../core/errors/refusal';
import { showMessageSnack } from '../../../core/navigation/snack';
import { useWording } from '../../../core/text/wording';
import { useInvoiceRefresh } from './invoice_actions';
import { explainInvoice, type InvoiceKey, invoiceProvider } from './invoices';
import { type LineReview, openLineReview } from './review_line';
import { replacesUnseen } from './unseen_decision';

const accepted: LineReview = { status: 'ACCEPTED', recognisedMinor: null, note: null };

export const isUndecided = ({ line_status }: InvoiceLineRow): boolean => line_status === 'PENDING';

export type LineReviewing = ReturnType<typeof useLineReview>;

/** How an insurer decides on the lines of an invoice, one by one or all that nobody has decided on. */
export function useLineReview(key: InvoiceKey, { currency }: InvoiceDetailRow) {
  const text = useWording();
  const holders = useQueryClient();
  const refresh = useInvoiceRefresh(key);

  const linesNow = async () =>
    (await holders.fetchQuery({ ...invoiceProvider(key), staleTime: 0 })).lines ?? [];
  const send = ({ id }: InvoiceLineRow, { status, recognisedMinor, note }: LineReview) =>
    callAppRpc('review_invoice_line', {
      p_line: id,
      p_org: key.organisationId,
      p_status: status,
      p_recognized_minor: recognisedMinor,
      p_note: note,
    });
  /** Whatever came of it, the page then shows what is true. */
  const refreshing = (work: () => Promise<unknown>) => work().finally(() => void refresh());

  const decide = (line: InvoiceLineRow, decided: LineReview) =>
    refreshing(async () => {
      const now = (await linesNow()).find(({ id }) => id === line.id);
      if (replacesUnseen(decided, line, now)) throw new Refusal('ALREADY_DECIDED');
      await send(line, decided);
    });
  const { mutate, isPending, variables } = useMutation({
    mutationFn: (line: InvoiceLineRow | 'all') =>
      line === 'all'
        ? refreshing(async () => {
            // What a colleague has decided meanwhile stays.
            for (const each of (await linesNow()).filter(isUndecided)) await send(each, accepted);
          })
        : decide(line, accepted),
    onError: (failure) => showMessageSnack(text(explainInvoice(failure))),
  });

  return {
    isPending,
    /** The line that is being accepted. */
    accepting: isPending && variables !== 'all' ? variables.id : null,
    isAcceptingAll: isPending && variables === 'all',
    acceptAll: () => mutate('all'),
    open: (line: InvoiceLineRow) =>
      void openLineReview(
        { line, currency },
        (decided) => decide(line, decided),
        () => mutate(line),
      ),
  };
}
