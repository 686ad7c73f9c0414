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

/** How an insurer decides on the lines of an invoice. */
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
  const decide = async (line: InvoiceLineRow, decided: LineReview) => {
    try {
      const now = (await linesNow()).find(({ id }) => id === line.id);
      if (replacesUnseen(decided, line, now)) throw new Refusal('ALREADY_DECIDED');
      await send(line, decided);
    } finally {
      void refresh();
    }
  };
  const { mutate, isPending, variables } = useMutation({
    mutationFn: (line: InvoiceLineRow) => decide(line, accepted),
    onError: (failure) => showMessageSnack(text(explainInvoice(failure))),
  });

  return {
    isPending,
    /** The line that is being accepted. */
    accepting: isPending ? variables.id : null,
    open: (line: InvoiceLineRow) =>
      void openLineReview(
        { line, currency },
        (decided) => decide(line, decided),
        () => mutate(line),
      ),
  };
}
