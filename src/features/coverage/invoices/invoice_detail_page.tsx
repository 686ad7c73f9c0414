import { useQuery, useQueryClient } from '@tanstack/react-query';
import IcRoundEdit from '~icons/ic/round-edit';
import type { InvoiceDetailRow, InvoiceStatus } from '../../../../contract/coverage/invoices';
import { push } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { formatMinorFixed } from '../../../core/text/money';
import { periodText } from '../../../core/text/period';
import { useFormat } from '../../../core/text/use_format';
import { useWording, type Wording } from '../../../core/text/wording';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { ErrorBanner } from '../../../core/ui/facts/error_banner';
import { LabelValueLine } from '../../../core/ui/facts/label_value_line';
import { Card } from '../../../core/ui/lists/card';
import { CardColumns } from '../../../core/ui/lists/card_columns';
import { ListRow } from '../../../core/ui/lists/list_row';
import { SectionTitle } from '../../../core/ui/lists/section_title';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { Spinner } from '../../../core/ui/pages/spinner';
import { todayInKinshasa } from '../../activity_reports/report_period';
import { CoverageContent } from '../coverage_content';
import { coverageOrganisationsProvider } from '../coverage_organisations';
import { serviceCategoryLabel } from '../coverage_words';
import { InsurerContact } from '../membership/membership_standing';
import { stepsOf } from './invoice_actions';
import { InvoiceButtons } from './invoice_buttons';
import styles from './invoice_detail_page.module.css';
import { isDecided } from './invoice_groups';
import { invoiceStatuses, lineStatusLabel } from './invoice_statuses';
import { type InvoiceKey, invoiceProvider } from './invoices';
import { sameCareProvider } from './same_care';
import { type LineReviewing, useLineReview } from './use_line_review';

/** One invoice, as both sides see it. */
export function InvoiceDetailPage(key: InvoiceKey) {
  const pickLocalized = usePickLocalized();
  const organisations = useQuery(coverageOrganisationsProvider);
  const invoice = useQuery(invoiceProvider(key));
  return (
    <SimplePage title={pickLocalized('Facture', 'Invoice')} onRefresh={invoice.refetch} wide>
      <CoverageContent of={organisations}>
        {(own) => {
          const isInsurer = own.find(({ id }) => id === key.organisationId)?.kind === 'INSURER';
          return (
            <CoverageContent of={invoice}>
              {(row) => <Invoice {...key} invoice={row} isInsurer={isInsurer} />}
            </CoverageContent>
          );
        }}
      </CoverageContent>
    </SimplePage>
  );
}

function Invoice({
  invoice,
  isInsurer,
  ...key
}: InvoiceKey & { invoice: InvoiceDetailRow; isInsurer: boolean }) {
  const lineReview = useLineReview(key, invoice);
  const { review, pay } = stepsOf(invoice, isInsurer);
  const reviewing = review ? lineReview : null;
  return (
    <CardColumns>
      <div className={styles.part}>
        <Summary invoice={invoice} />
        {!isInsurer && <WhatToTellInsurer {...invoice} />}
      </div>
      <div className={styles.part}>
        {(review || pay) && <SameCare {...key} invoice={invoice} />}
        <Lines invoice={invoice} reviewing={reviewing} />
        <InvoiceButtons {...key} invoice={invoice} isInsurer={isInsurer} reviewing={reviewing} />
      </div>
      <div className={styles.part}>
        <Account invoice={invoice} />
      </div>
      <div className={styles.part}>
        <History invoice={invoice} />
      </div>
    </CardColumns>
  );
}

/** Tells whoever reviews or pays an invoice of another one for the same care. */
function SameCare({ invoice, ...key }: InvoiceKey & { invoice: InvoiceDetailRow }) {
  const pickLocalized = usePickLocalized();
  const { data: other } = useQuery(sameCareProvider(useQueryClient(), key, invoice));
  if (!other) return null;
  return (
    <>
      <ErrorBanner
        message={pickLocalized(
          `La facture ${other.number} compte un soin semblable : même personne, mêmes jours, même montant. Vérifiez qu'il n'est pas payé deux fois.`,
          `Invoice ${other.number} bills similar care: same person, same days, same amount. Check that it isn't paid twice.`,
        )}
      />
      <TextButton
        label={pickLocalized(`Ouvrir la facture ${other.number}`, `Open invoice ${other.number}`)}
        onPress={() => void push(`/coverage/invoices/${other.id}?org=${key.organisationId}&tab=invoices`)}
      />
    </>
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
    [
      pickLocalized('Reste dû', 'Remaining'),
      isDecided(invoice.status)
        ? formatMinorFixed(invoice.remaining_minor, currency)
        : pickLocalized('pas encore décidé', 'not decided yet'),
    ],
  ];
  if (dueOn) facts.push([pickLocalized('Échéance de paiement', 'Payment due'), format.date(dueOn)]);
  facts.push(
    [pickLocalized('Statut', 'Status'), invoiceStatuses.label(pickLocalized, invoice.status)],
    [pickLocalized('Facturé', 'Billed'), formatMinorFixed(invoice.total_billed_minor, currency)],
  );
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

const wanted: { [Status in InvoiceStatus]?: Wording } = {
  DOCUMENTS_REQUESTED: [
    "Envoyez ces documents à l'organisme, puis transmettez de nouveau la facture.",
    'Send these documents to the insurer, then submit the invoice again.',
  ],
  CONTESTED: [
    "L'organisme conteste une ligne : lisez son motif et répondez-lui. Il décidera ensuite de nouveau.",
    'The insurer contests a line: read its reason and reply to it. It will then decide again.',
  ],
};

const late: Wording = [
  "Le paiement est en retard : rappelez-le à l'organisme.",
  'The payment is late: remind the insurer of it.',
];

/** No document and no word travels with an invoice: the facility hands it over itself. */
function WhatToTellInsurer({ status, insurer, due_on: dueOn, remaining_minor }: InvoiceDetailRow) {
  const text = useWording();
  const isLate = dueOn !== null && dueOn < todayInKinshasa() && Number(remaining_minor) > 0;
  const said = isLate ? late : wanted[status];
  if (!said) return null;
  return (
    <>
      <p>{text(said)}</p>
      <InsurerContact insurer={insurer} />
    </>
  );
}

/** Who pays what of it, and between whom it is. */
function Account({ invoice }: { invoice: InvoiceDetailRow }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const soFar = isDecided(invoice.status) ? '' : pickLocalized(" jusqu'ici", ' so far');
  const known = (minor: number | null) =>
    minor === null ? '—' : formatMinorFixed(minor, invoice.currency) + soFar;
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
            periodText(pickLocalized, format, invoice.service_from, invoice.service_to),
          ],
        ]}
      />
    </>
  );
}

interface LinesProps {
  invoice: InvoiceDetailRow;
  /** None for whoever only reads them. */
  reviewing: LineReviewing | null;
}

function Lines({ invoice, reviewing }: LinesProps) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const { currency } = invoice;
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
            trailing={reviewing && (reviewing.accepting === line.id ? <Spinner /> : <IcRoundEdit />)}
            disabled={reviewing?.isPending}
            onPress={reviewing ? () => reviewing.open(line) : undefined}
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
