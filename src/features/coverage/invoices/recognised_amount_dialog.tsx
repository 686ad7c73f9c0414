import { FormDialog } from '../../../core/form/form_dialog';
import type { Questions } from '../../../core/form/form_item';
import { usePage } from '../../../core/navigation/page_context';
import type { OpenPage } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { amountQuestion, currencyQuestion } from '../amount_question';
import { centsIn } from '../written_amounts';
import { explainInvoice, whoPaysTheRest } from './invoices';

const questions = [
  currencyQuestion,
  amountQuestion('amount', ['Montant', 'Amount']),
] as const satisfies Questions;

interface RecognisedAmountDialogProps {
  lineId: string;
  /** What the other side has billed, in words. */
  billed: string;
  currency: string | null;
  /** Asks for the reason above this dialog, which keeps the amount until both have been sent. */
  send: (recognisedMinor: number | null, here: OpenPage) => Promise<unknown>;
}

/** How much of a line the insurer accepts. */
export function RecognisedAmountDialog({ lineId, billed, currency, send }: RecognisedAmountDialogProps) {
  const pickLocalized = usePickLocalized();
  const page = usePage();
  return (
    <FormDialog
      name="recognised_amount"
      about={lineId}
      title={pickLocalized('Montant reconnu', 'Recognised amount')}
      saveLabel="OK"
      questions={questions}
      start={{ currency: currency ?? '' }}
      explain={explainInvoice}
      save={({ amount }) => send(centsIn(amount), page)}
    >
      <p>{billed}</p>
      <p>{pickLocalized(...whoPaysTheRest)}</p>
    </FormDialog>
  );
}
