import { useMutation, useQuery, useQueryClient } from '@tanstack/react-query';
import IcRoundEdit from '~icons/ic/round-edit';
import type { InvoiceDetailRow, InvoiceLineRow } from '../../../../contract/coverage/invoices';
import { callAppRpc } from '../../../core/backend/backend';
import { Refusal } from '../../../core/errors/refusal';
import { showMessageSnack } from '../../../core/navigation/snack';
import { usePickLocalized } from '../../../core/text/language';
import { formatMinorFixed } from '../../../core/text/money';
import { useFormat } from '../../../core/text/use_format';
import { useWording } from '../../../core/text/wording';
import { LabelValueLine } from '../../../core/ui/facts/label_value_line';
import { Card } from '../../../core/ui/lists/card';
import { ListRow } from '../../../core/ui/lists/list_row';
import { SectionTitle } from '../../../core/ui/lists/section_title';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { Spinner } from '../../../core/ui/pages/spinner';
import { CoverageContent } from '../coverage_content';
import { coverageOrganisationsProvider } from '../coverage_organisations';
import { serviceCategoryLabel } from '../coverage_words';
import { stepsOf, useInvoiceRefresh } from './invoice_actions';
import { InvoiceButtons } from './invoice_buttons';
import styles from './invoice_detail_page.module.css';
import { invoiceStatuses, lineStatusLabel } from './invoice_statuses';
import { explainInvoice, type InvoiceKey, invoiceProvider } from './invoices';
import { type LineReview, openLineReview } from './review_line';
import { replacesUnseen } from './unseen_decision';

/** One invoice, as both sides see it. */
export function InvoiceDetailPage(key: InvoiceKey) {
  const pickLocalized = usePickLocalized();
  const organisations = useQuery(coverageOrganisationsProvider);
  const invoice = useQuery(invoiceProvider(key));
  return (
    <SimplePage title={pickLocalized('Facture', 'Invoice')} onRefresh={invoice.refetch}>
      <CoverageContent of={organisations}>
        {(own) => {
          const isInsurer = own.find(({ id }) => id === key.organisationId)?.kind === 'INSURER';
          return (
            <CoverageContent of={invoice}>
              {(row) => (
                <>
                  <Summary invoice={row} />
                  <Lines {...key} invoice={row} canReview={stepsOf(row, isInsurer).review} />
                  <InvoiceButtons {...key} invoice={row} isInsurer={isInsurer} />
                  <Account invoice={row} />
                  <History invoice={row} />
                </>
              )}
            </CoverageContent>
          );
        }}
      </CoverageContent>
    </SimplePage>
  );
}

type Fact = [label: string, value: string];

const Facts = ({ facts }: { facts: readonly Fact[] }) => (
  <Card>
    <div>
      {facts.map(([label, value]) => (
        <LabelValueLine key={label} label={label} value={value} />
      ))}
    </div>
  </Card>
);

/** Whose care it is, where it stands and what is still due. */
function Summary({ invoice }: { invoice: InvoiceDetailRow }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const { currency, due_on: dueOn, decision_note: note } = invoice;
  const facts: Fact[] = [
    [pickLocalized('Statut', 'Status'), invoiceStatuses.label(pickLocalized, invoice.status)],
    [pickLocalized('Facturé', 'Billed'), formatMinorFixed(invoice.total_billed_minor, currency)],
    [pickLocalized('Reste dû', 'Remaining'), formatMinorFixed(invoice.remaining_minor, currency)],
  ];
  if (dueOn) facts.push([pickLocalized('Échéance de paiement', 'Payment due'), format.date(dueOn)]);
  if (note) facts.push([pickLocalized('Décision', 'Decision'), note]);
  facts.push([
    pickLocalized('Bénéficiaire', 'Member'),
    [invoice.beneficiary ?? '', invoice.member_number ?? '—'].join(' • '),
  ]);
  return (
    <>
      <SectionTitle title={invoice.invoice_number} />
      <Facts facts={facts} />
    </>
  );
}

/** Who pays what of it, and between whom it is. */
function Account({ invoice }: { invoice: InvoiceDetailRow }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const known = (minor: number | null) => (minor === null ? '—' : formatMinorFixed(minor, invoice.currency));
  return (
    <>
      <Facts
        facts={[
          [pickLocalized('Reconnu', 'Recognised'), known(invoice.total_recognized_minor)],
          [pickLocalized("Part de l'organisme", 'Insurer share'), known(invoice.total_insurer_minor)],
          [pickLocalized('Part du patient', 'Patient share'), known(invoice.total_patient_minor)],
          [pickLocalized('Payé', 'Paid'), formatMinorFixed(invoice.paid_minor, invoice.currency)],
        ]}
      />
      <Facts
        facts={[
          [pickLocalized('Établissement', 'Facility'), invoice.provider],
          [pickLocalized('Organisme', 'Insurer'), invoice.insurer],
          [
            pickLocalized('Période des soins', 'Service period'),
            `${format.date(invoice.service_from)} → ${format.date(invoice.service_to)}`,
          ],
        ]}
      />
    </>
  );
}

interface LinesProps extends InvoiceKey {
  invoice: InvoiceDetailRow;
  canReview: boolean;
}

function Lines({ invoice, canReview, ...key }: LinesProps) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const text = useWording();
  const holders = useQueryClient();
  const refresh = useInvoiceRefresh(key);
  const { currency } = invoice;
  const send = async (line: InvoiceLineRow, decided: LineReview) => {
    const { id } = line;
    try {
      const { lines } = await holders.fetchQuery(invoiceProvider(key));
      const now = lines?.find((each) => each.id === id);
      if (replacesUnseen(decided, line, now)) throw new Refusal('ALREADY_DECIDED');
      await callAppRpc('review_invoice_line', {
        p_line: id,
        p_org: key.organisationId,
        p_status: decided.status,
        p_recognized_minor: decided.recognisedMinor,
        p_note: decided.note,
      });
    } finally {
      void refresh();
    }
  };
  const { mutate, isPending, variables } = useMutation({
    mutationFn: ({ line, review }: { line: InvoiceLineRow; review: LineReview }) => send(line, review),
    onError: (failure) => showMessageSnack(text(explainInvoice(failure))),
  });
  const review = (line: InvoiceLineRow) =>
    void openLineReview(
      { line, currency },
      (decided) => send(line, decided),
      (accepted) => mutate({ line, review: accepted }),
    );
  const share = (label: string, minor: number | null) =>
    minor === null ? [] : [`${label} ${formatMinorFixed(minor, currency)}`];
  return (
    <>
      <SectionTitle title={pickLocalized('Lignes', 'Lines')} />
      <Card>
        {(invoice.lines ?? []).map((line) => (
          <ListRow
            key={line.id}
            title={`${line.line_no}. ${line.label} (${serviceCategoryLabel(pickLocalized, line.service_category)})`}
            subtitle={[
              `${format.quantity(line.quantity)} × ${formatMinorFixed(line.unit_price_minor, currency)} = ${formatMinorFixed(line.billed_minor, currency)}`,
              lineStatusLabel(pickLocalized, line.line_status),
              ...share(pickLocalized('reconnu', 'recognised'), line.recognized_minor),
              ...share(pickLocalized('organisme', 'insurer'), line.insurer_minor),
              ...share('patient', line.patient_minor),
              ...(line.decision_note ? [line.decision_note] : []),
            ].join(' • ')}
            trailing={
              canReview && (isPending && variables.line.id === line.id ? <Spinner /> : <IcRoundEdit />)
            }
            disabled={isPending}
            onPress={canReview ? () => review(line) : undefined}
          />
        ))}
      </Card>
    </>
  );
}

function History({ invoice }: { invoice: InvoiceDetailRow }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  return (
    <>
      <SectionTitle title={pickLocalized('Historique', 'History')} />
      <div className={styles.history}>
        {(invoice.events ?? []).map(({ at, status, by, note }) => (
          <p key={at}>
            {[
              format.dateTime(at),
              invoiceStatuses.label(pickLocalized, status),
              by ?? '',
              ...(note ? [note] : []),
            ].join(' • ')}
          </p>
        ))}
        {(invoice.payments ?? []).map(({ paid_on, amount_minor, reference }, index) => (
          <p key={index}>
            {`${pickLocalized('Paiement', 'Payment')} ${[format.date(paid_on), formatMinorFixed(amount_minor, invoice.currency), reference].join(' • ')}`}
          </p>
        ))}
      </div>
    </>
  );
}
