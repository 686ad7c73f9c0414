import type { ComponentType } from 'react';
import IcOutlineAdjust from '~icons/ic/outline-adjust';
import IcOutlineCheckCircle from '~icons/ic/outline-check-circle';
import IcOutlineHelp from '~icons/ic/outline-help-outline';
import IcRoundBlock from '~icons/ic/round-block';
import type { InvoiceLineRow, LineDecision } from '../../../../contract/coverage/invoices';
import { promptText } from '../../../core/form/text_prompts';
import { lazyForm } from '../../../core/navigation/lazy_page';
import { usePage } from '../../../core/navigation/page_context';
import { isPageOpen, pushView } from '../../../core/navigation/page_stack';
import { pickLocalized, usePickLocalized } from '../../../core/text/language';
import { formatMinorFixed } from '../../../core/text/money';
import { type Tone, toneStyle } from '../../../core/text/tone';
import { labelled, useWording, type Wording } from '../../../core/text/wording';
import { DialogFrame } from '../../../core/ui/dialogs/dialog_frame';
import { ListRow } from '../../../core/ui/lists/list_row';
import { serviceCategoryLabel } from '../coverage_words';
import { explainInvoice, whoPaysTheRest } from './invoices';

/** What the insurer says of one line, with the amount of one that it accepts in part. */
export interface LineReview {
  status: LineDecision;
  recognisedMinor: number | null;
  note: string | null;
}

const decisions: [LineDecision, Wording, ComponentType, Tone][] = [
  ['ACCEPTED', ['Accepter', 'Accept'], IcOutlineCheckCircle, 'teal'],
  ['PARTIALLY_ACCEPTED', ['Accepter en partie', 'Accept in part'], IcOutlineAdjust, 'grey'],
  ['CONTESTED', ['Contester', 'Contest'], IcOutlineHelp, 'orange'],
  ['REFUSED', ['Refuser (non couvert)', 'Refuse (not covered)'], IcRoundBlock, 'red'],
];

interface ReviewedLineProps {
  line: InvoiceLineRow;
  currency: string | null;
}

const billedText = ({ line, currency }: ReviewedLineProps): string =>
  `${line.label} • ${formatMinorFixed(line.billed_minor, currency)}`;

const recognisedAmount = lazyForm(
  async () => (await import('./recognised_amount_dialog')).RecognisedAmountDialog,
);

/** Asks what becomes of a line, and sends it; `accept` is for the answer that needs no more words. */
export async function openLineReview(
  about: ReviewedLineProps,
  send: (review: LineReview) => Promise<unknown>,
  accept: (review: LineReview) => void,
): Promise<void> {
  const status = await pushView<LineDecision>(<LineReviewSheet line={about.line} />, 'sheet');
  if (!status) return;
  const review = { status, recognisedMinor: null, note: null };
  const asked = {
    keptAs: `invoice_line_${status} ${about.line.id}`,
    title: pickLocalized('Motif', 'Reason'),
    label: pickLocalized("Motif (communiqué à l'établissement)", 'Reason (shared with the facility)'),
    explain: explainInvoice,
  } as const;
  if (status === 'ACCEPTED') accept(review);
  else if (status === 'PARTIALLY_ACCEPTED')
    await pushView(
      recognisedAmount({
        lineId: about.line.id,
        billed: billedText(about),
        currency: about.currency,
        async send(recognisedMinor, amountDialog) {
          const reason = await promptText({
            ...asked,
            about: labelled(
              pickLocalized,
              ['Montant reconnu', 'Recognised amount'],
              formatMinorFixed(recognisedMinor, about.currency),
            ),
            cancelLabel: pickLocalized('Sans motif', 'No reason'),
            send: (note) => send({ status, recognisedMinor, note }),
          });
          // Only the reason is given up. Whoever was taken away from the page has decided nothing.
          if (reason === undefined && isPageOpen(amountDialog))
            await send({ status, recognisedMinor, note: null });
        },
      }),
      'dialog',
    );
  else
    await promptText({
      ...asked,
      about: (
        <>
          <p>{billedText(about)}</p>
          {status === 'REFUSED' && <p>{pickLocalized(...whoPaysTheRest)}</p>}
        </>
      ),
      required: true,
      send: (note) => send({ ...review, note }),
    });
}

function LineReviewSheet({ line }: Pick<ReviewedLineProps, 'line'>) {
  const page = usePage();
  const pickLocalizedHere = usePickLocalized();
  const text = useWording();
  return (
    <DialogFrame title={line.label}>
      <p>
        {[
          serviceCategoryLabel(pickLocalizedHere, line.service_category),
          formatMinorFixed(line.billed_minor),
        ].join(' • ')}
      </p>
      {decisions.map(([status, label, Icon, tone]) => (
        <ListRow
          key={status}
          leading={
            <span style={toneStyle(tone)}>
              <Icon />
            </span>
          }
          tone={tone}
          title={text(label)}
          onPress={() => page.close(status)}
        />
      ))}
    </DialogFrame>
  );
}
