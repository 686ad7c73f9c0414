import { FormDialog } from '../../../core/form/form_dialog';
import type { Questions } from '../../../core/form/form_item';
import { usePickLocalized } from '../../../core/text/language';
import { amountQuestion, currencyQuestion } from '../amount_question';
import { centsIn } from '../written_amounts';
import { explainInvoice, whoPaysTheRest } from './invoices';

const questions = [
  currencyQuestion,
  amountQuestion('amount', ['Montant', 'Amount']),
  {
    kind: 'text',
    name: 'reason',
    label: ["Motif (communiqué à l'établissement)", 'Reason (shared with the facility)'],
    lines: 2,
  },
] as const satisfies Questions;

interface RecognisedAmountDialogProps {
  lineId: string;
  /** What the other side has billed, in words. */
  billed: string;
  currency: string | null;
  send: (recognisedMinor: number | null, note: string | null) => Promise<unknown>;
}

/** How much of a line the insurer accepts. */
export function RecognisedAmountDialog({ lineId, billed, currency, send }: RecognisedAmountDialogProps) {
  const pickLocalized = usePickLocalized();
  return (
    <FormDialog
      name="recognised_amount"
      about={lineId}
      title={pickLocalized('Montant reconnu', 'Recognised amount')}
      saveLabel="OK"
      questions={questions}
      start={{ currency: currency ?? '' }}
      explain={explainInvoice}
      save={({ amount, reason }) => send(centsIn(amount), reason || null)}
    >
      <p>{billed}</p>
      <p>{pickLocalized(...whoPaysTheRest)}</p>
    </FormDialog>
  );
}
