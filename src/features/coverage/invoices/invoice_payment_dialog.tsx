import type { InvoiceDetailRow, InvoicePaymentRow } from '../../../../contract/coverage/invoices';
import { callAppRpc } from '../../../core/backend/backend';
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

const isSame = (row: InvoicePaymentRow, { amountMinor, reference }: Paid) =>
  row.amount_minor === amountMinor && row.reference === reference;

/** Where an insurer writes down what it has paid. */
export function InvoicePaymentDialog({ invoice, ...key }: InvoiceKey & { invoice: InvoiceDetailRow }) {
  const { currency, remaining_minor: remaining, provider, invoice_number: number } = invoice;
  const pickLocalized = usePickLocalized();
  const refresh = useInvoiceRefresh(key);
  return (
    <FormDialog
      name="invoice_payment"
      about={key.invoiceId}
      title={pickLocalized('Enregistrer un paiement', 'Record a payment')}
      saveLabel="OK"
      questions={questions}
      start={{ currency: currency ?? '', amount: formatMinorFixed(remaining) }}
      explain={explainInvoice}
      save={async ({ amount, reference }, sending) => {
        try {
          await sending.createOnce(
            {
              list: invoiceProvider(key),
              rowsOf: ({ payments }) => payments ?? [],
              isSame,
              create: (paid: Paid) =>
                callAppRpc('record_invoice_payment', {
                  p_invoice: key.invoiceId,
                  p_org: key.organisationId,
                  p_amount: paid.amountMinor,
                  p_reference: paid.reference,
                  p_paid_on: formatIsoDate(localNow()),
                }),
            },
            { amountMinor: centsIn(amount) ?? 0, reference },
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
