import { useQueryClient } from '@tanstack/react-query';
import IcRoundEvent from '~icons/ic/round-event';
import type { CoverageCheckResult } from '../../../../contract/coverage/checks';
import type { InvoiceDetailRow } from '../../../../contract/coverage/invoices';
import type { JsonMap } from '../../../core/backend/json_map';
import type { Questions } from '../../../core/form/form_item';
import { FormTask } from '../../../core/form/form_task';
import { showMessageSnack } from '../../../core/navigation/snack';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { LabelValueLine } from '../../../core/ui/facts/label_value_line';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { currencyQuestion } from '../amount_question';
import type { AgreedWith } from './agreed_price';
import { areDaysKnown } from './invoice_drafts';
import { InvoiceLinesField, lineProblems, newInvoiceLine, readLines } from './invoice_lines_field';
import { explainInvoice, invoiceProvider, invoicesProvider } from './invoices';
import { type Draft, saveNewInvoice } from './save_invoice';

const questionsAbout = (reference: string, isDraft: boolean, parties: AgreedWith) =>
  [
    // Of the member's plan: the prices stand in it.
    currencyQuestion,
    {
      kind: 'text',
      name: 'invoice_number',
      label: ['N° de facture (unique, facultatif)', 'Invoice no. (unique, optional)'],
    },
    { kind: 'own', view: <Verification reference={reference} /> },
    {
      kind: 'own',
      name: 'lines',
      read: readLines,
      problems: lineProblems(isDraft),
      view: <InvoiceLinesField isDraft={isDraft} {...parties} />,
    },
    {
      kind: 'note',
      text: [
        "La transmission exige un accord en vigueur avec l'organisme. Ne joignez que les informations médicales nécessaires.",
        'Submission requires an agreement in force with the insurer. Only include the medical information needed.',
      ],
    },
  ] as const satisfies Questions;

interface NewInvoicePageProps {
  organisationId: string;
  /** What the check of the member's coverage has found. */
  check: CoverageCheckResult;
  /** When the care was given, where that wasn't today. */
  serviceDay?: string | null;
  /** What is written again, with its lines as the form holds them. */
  draft?: Draft & { lines: JsonMap };
}

/** Where a care provider bills an insurer for a member. */
export function NewInvoicePage({ organisationId, check, serviceDay, draft }: NewInvoicePageProps) {
  const { member_id: memberId, beneficiary, insurer, reference, currency } = check;
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  return (
    <SimplePage
      title={pickLocalized("Facture à l'organisme", 'Invoice to insurer')}
      subtitle={[beneficiary, insurer].filter(Boolean).join(' • ')}
    >
      <FormTask
        name="provider_invoice"
        about={draft?.id ?? `${organisationId} ${memberId}`}
        ofNow={!draft}
        questions={questionsAbout(reference, draft !== undefined, { organisationId, insurer })}
        start={{
          currency: currency ?? '',
          lines: (draft?.lines ?? {
            1: { ...newInvoiceLine(), ...(serviceDay && { service_date: serviceDay }) },
          }) as never,
          ...(draft && { invoice_number: draft.invoice.invoice_number }),
        }}
        submitLabel={pickLocalized('Transmettre', 'Submit')}
        otherLabel={pickLocalized('Brouillon', 'Draft')}
        explain={explainInvoice}
        save={async ({ invoice_number, lines }, sending) => {
          const written = {
            member_id: memberId ?? '',
            invoice_number,
            verification_ref: reference,
            lines,
          };
          try {
            const { isSent, isDuplicate } = await saveNewInvoice(
              {
                holders,
                organisationId,
                beneficiary,
                insurer,
                written,
                draft: draft ?? null,
                isDraft: sending.isOther,
              },
              sending,
            );
            // The page below offers to prepare an invoice, as if this one were still to come.
            const done = isSent
              ? pickLocalized("Facture transmise à l'organisme.", 'Invoice submitted to the insurer.')
              : pickLocalized('Brouillon enregistré.', 'Draft saved.');
            const warning = pickLocalized(
              'Attention : une facture semblable a déjà été transmise.',
              'Warning: a similar invoice was already submitted.',
            );
            showMessageSnack(isDuplicate ? warning : done);
          } finally {
            void holders.invalidateQueries(invoicesProvider(organisationId));
            if (draft)
              void holders.invalidateQueries(invoiceProvider({ invoiceId: draft.id, organisationId }));
          }
        }}
      >
        {draft && !areDaysKnown(draft.lines) && <WrittenElsewhere {...draft.invoice} />}
      </FormTask>
    </SimplePage>
  );
}

/** By which check the insurer knows the member. */
function Verification({ reference }: { reference: string }) {
  const pickLocalized = usePickLocalized();
  return <LabelValueLine label={pickLocalized('Vérification', 'Verification')} value={reference} />;
}

/** Why she is asked again for what she or a colleague has written already. */
function WrittenElsewhere({ service_from, service_to }: InvoiceDetailRow) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const [first, last] = [format.date(service_from), format.date(service_to)];
  return (
    <InfoNote icon={<IcRoundEvent />} tone="orange">
      {pickLocalized(
        `Ce brouillon a été écrit sur un autre téléphone. Écrivez de nouveau le jour de chaque soin (du ${first} au ${last}) et son code.`,
        `This draft was written on another phone. Write the day of each service again (from ${first} to ${last}), and its code.`,
      )}
    </InfoNote>
  );
}
