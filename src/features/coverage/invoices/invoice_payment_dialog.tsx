import { useQueryClient } from '@tanstack/react-query';
import type { InvoiceDetailRow, InvoicePaymentRow } from '../../../../contract/coverage/invoices';
import { callAppRpc } from '../../../core/backend/backend';
import { isSameContent } from '../../../core/backend/same_content';
import { Refusal, refusalSentences } from '../../../core/errors/refusal';
import { FormDialog } from '../../../core/form/form_dialog';
import type { Questions } from '../../../core/form/form_item';
import { localNow } from '../../../core/state/server_clock';
import { formatIsoDate } from '../../../core/text/dates';
import { usePickLocalized } from '../../../core/text/language';
import { formatMinorFixed } from '../../../core/text/money';
import { LabelValueLine } from '../../../core/ui/facts/label_value_line';
import { amountQuestion, currencyQuestion } from '../amount_question';
import { centsIn } from '../written_amounts';
import { useInvoiceRefresh } from './invoice_actions';
import { explainInvoice, type InvoiceKey, invoiceProvider } from './invoices';

const questions = [
  currencyQuestion,
  amountQuestion('amount', ['Montant', 'Amount']),
  {
    kind: 'text',
    name: 'reference',
    label: ['Référence unique du virement', 'Unique transfer reference'],
  },
] as const satisfies Questions;

interface Paid {
  amountMinor: number;
  reference: string;
}

const explainPayment = refusalSentences(
  {
    ALREADY_DECIDED: [
      "Quelqu'un a enregistré un paiement entre-temps. Fermez et regardez ce qui reste dû.",
      'Somebody has recorded a payment meanwhile. Close and see what is still due.',
    ],
    ALREADY_EXISTS: [
      'Ce virement est déjà enregistré sur cette facture : ne le payez pas deux fois.',
      "This transfer is already recorded on this invoice: don't pay it twice.",
    ],
  },
  explainInvoice,
);

const isSame = (row: InvoicePaymentRow, { amountMinor, reference }: Paid) =>
  row.amount_minor === amountMinor && row.reference === reference;

/** Where an insurer writes down what it has paid. */
export function InvoicePaymentDialog({ invoice, ...key }: InvoiceKey & { invoice: InvoiceDetailRow }) {
  const { currency, remaining_minor: remaining, provider, invoice_number: number } = invoice;
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const refresh = useInvoiceRefresh(key);
  return (
    <FormDialog
      name="invoice_payment"
      about={key.invoiceId}
      title={pickLocalized('Enregistrer un paiement', 'Record a payment')}
      saveLabel="OK"
      questions={questions}
      start={{ currency: currency ?? '', amount: formatMinorFixed(remaining) }}
      explain={explainPayment}
      save={async ({ amount, reference }, sending) => {
        const amountMinor = centsIn(amount);
        // Nothing is written down as paid that can't be read.
        if (amountMinor == null) throw new Refusal('FIELDS_MISSING');
        const paid = { amountMinor, reference };
        try {
          const { payments: now } = await holders.fetchQuery({ ...invoiceProvider(key), staleTime: 0 });
          const isKnown = (row: InvoicePaymentRow) =>
            isSame(row, paid) || invoice.payments?.some((shown) => isSameContent(shown, row));
          if (!now?.every(isKnown)) throw new Refusal('ALREADY_DECIDED');
          await sending.createOnce(
            {
              list: invoiceProvider(key),
              rowsOf: ({ payments }) => payments ?? [],
              isSame,
              create: () =>
                callAppRpc('record_invoice_payment', {
                  p_invoice: key.invoiceId,
                  p_org: key.organisationId,
                  p_amount: paid.amountMinor,
                  p_reference: paid.reference,
                  p_paid_on: formatIsoDate(localNow()),
                }),
            },
            paid,
          );
        } finally {
          void refresh();
        }
      }}
    >
      <p>{`${number} • ${provider}`}</p>
      <LabelValueLine
        label={pickLocalized('Reste dû', 'Remaining')}
        value={formatMinorFixed(remaining, currency)}
      />
    </FormDialog>
  );
}
