import { useQuery, useQueryClient } from '@tanstack/react-query';
import IcRoundEdit from '~icons/ic/round-edit';
import type { InvoiceDetailRow, InvoiceStatus } from '../../../../contract/coverage/invoices';
import { push } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { formatMinorFixed } from '../../../core/text/money';
import { useFormat } from '../../../core/text/use_format';
import { useWording, type Wording } from '../../../core/text/wording';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { ErrorBanner } from '../../../core/ui/facts/error_banner';
import { InWords } from '../../../core/ui/facts/in_words';
import { LabelValueLine } from '../../../core/ui/facts/label_value_line';
import { Card } from '../../../core/ui/lists/card';
import { ListRow } from '../../../core/ui/lists/list_row';
import { SectionTitle } from '../../../core/ui/lists/section_title';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { Spinner } from '../../../core/ui/pages/spinner';
import { useBriefWait } from '../../../core/ui/pages/use_brief_wait';
import { todayInKinshasa } from '../../activity_reports/report_period';
import { CoverageContent } from '../coverage_content';
import { coverageOrganisationsProvider, isInsurerOrganisation } from '../coverage_organisations';
import { serviceCategoryLabel } from '../coverage_words';
import { InsurerContact } from '../membership/membership_standing';
import { stepsOf } from './invoice_actions';
import { InvoiceButtons } from './invoice_buttons';
import styles from './invoice_detail_page.module.css';
import { invoiceStatusLabel, lineStatusLabel } from './invoice_statuses';
import { type InvoiceKey, invoiceProvider } from './invoices';
import { sameCareProvider } from './same_care';
import { useLineReview } from './use_line_review';

/** One invoice, as both sides see it. */
export function InvoiceDetailPage(key: InvoiceKey) {
  const pickLocalized = usePickLocalized();
  const organisations = useQuery(coverageOrganisationsProvider);
  const invoice = useQuery(invoiceProvider(key));
  return (
    <SimplePage title={pickLocalized('Facture', 'Invoice')} onRefresh={invoice.refetch}>
      <CoverageContent of={organisations}>
        {(own) => {
          const isInsurer = isInsurerOrganisation(own.find(({ id }) => id === key.organisationId));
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
  const { review, pay } = stepsOf(invoice, isInsurer);
  const sameCare = useQuery({
    ...sameCareProvider(useQueryClient(), key, invoice),
    enabled: review || pay,
  });
  // It stands above the buttons, and would push them away.
  if (useBriefWait(sameCare.isLoading)) return <Spinner />;
  return (
    <>
      {sameCare.data && <SameCare {...key} other={sameCare.data} />}
      {!isInsurer && <WhatToTellInsurer {...invoice} />}
      <Summary invoice={invoice} />
      <Lines {...key} invoice={invoice} canReview={review} />
      <InvoiceButtons {...key} invoice={invoice} isInsurer={isInsurer} />
      <History invoice={invoice} />
    </>
  );
}

/** Tells whoever reviews or pays an invoice of another one for the same care. */
function SameCare({ other, organisationId }: InvoiceKey & { other: { id: string; number: string } }) {
  const pickLocalized = usePickLocalized();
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
        onPress={() => void push(`/coverage/invoices/${other.id}?org=${organisationId}&tab=invoices`)}
      />
    </>
  );
}

type Fact = [label: string, value: string];

const Facts = ({ facts }: { facts: readonly Fact[] }) => (
  <div>
    {facts.map(([label, value]) => (
      <LabelValueLine key={label} label={label} value={value} />
    ))}
  </div>
);

/** Where it stands, between whom it is, and who pays what of it. */
function Summary({ invoice }: { invoice: InvoiceDetailRow }) {
  const pickLocalized = usePickLocalized();
  const { currency, due_on: dueOn, decision_note: note } = invoice;
  const money = (minor: number | null) => formatMinorFixed(minor, currency);
  const known = (minor: number | null) => (minor == null ? '—' : money(minor));
  const facts: Fact[] = [
    [pickLocalized('Statut', 'Status'), invoiceStatusLabel(pickLocalized, invoice.status)],
    [pickLocalized('Établissement', 'Facility'), invoice.provider],
    [pickLocalized('Organisme', 'Insurer'), invoice.insurer],
    [
      pickLocalized('Bénéficiaire', 'Member'),
      [invoice.beneficiary ?? '', invoice.member_number ?? '—'].join(' • '),
    ],
    [pickLocalized('Période des soins', 'Service period'), `${invoice.service_from} → ${invoice.service_to}`],
  ];
  if (dueOn) facts.push([pickLocalized('Échéance de paiement', 'Payment due'), dueOn]);
  const amounts: Fact[] = [
    [pickLocalized('Facturé', 'Billed'), money(invoice.total_billed_minor)],
    [pickLocalized('Reconnu', 'Recognised'), known(invoice.total_recognized_minor)],
    [pickLocalized("Part de l'organisme", 'Insurer share'), known(invoice.total_insurer_minor)],
    [pickLocalized('Part du patient', 'Patient share'), known(invoice.total_patient_minor)],
    [pickLocalized('Payé', 'Paid'), money(invoice.paid_minor)],
    [pickLocalized('Reste dû', 'Remaining'), money(invoice.remaining_minor)],
  ];
  if (note) amounts.push([pickLocalized('Décision', 'Decision'), note]);
  return (
    <>
      <SectionTitle title={invoice.invoice_number} />
      <Card>
        <Facts facts={facts} />
        <hr />
        <Facts facts={amounts} />
      </Card>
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
  const isLate = dueOn != null && dueOn < todayInKinshasa() && Number(remaining_minor) > 0;
  const said = isLate ? late : wanted[status];
  if (!said) return null;
  return (
    <>
      <p>{text(said)}</p>
      <InsurerContact insurer={insurer} />
    </>
  );
}

interface LinesProps extends InvoiceKey {
  invoice: InvoiceDetailRow;
  canReview: boolean;
}

function Lines({ invoice, canReview, ...key }: LinesProps) {
  const pickLocalized = usePickLocalized();
  const reviewing = useLineReview(key, invoice);
  const { currency } = invoice;
  const share = (label: string, minor: number | null) =>
    minor == null ? [] : [`${label} ${formatMinorFixed(minor, currency)}`];
  return (
    <>
      <SectionTitle title={pickLocalized('Lignes', 'Lines')} />
      <Card>
        {(invoice.lines ?? []).map((line) => (
          <ListRow
            key={line.id}
            title={`${line.line_no}. ${line.label} (${serviceCategoryLabel(pickLocalized, line.service_category)})`}
            subtitle={
              <>
                {[
                  `${line.quantity} × ${formatMinorFixed(line.unit_price_minor, currency)} = ${formatMinorFixed(line.billed_minor, currency)}`,
                  line.line_status,
                  ...share(pickLocalized('reconnu', 'recognised'), line.recognized_minor),
                  ...share(pickLocalized('organisme', 'insurer'), line.insurer_minor),
                  ...share('patient', line.patient_minor),
                  ...(line.decision_note ? [line.decision_note] : []),
                ].join(' • ')}
                <InWords>{lineStatusLabel(pickLocalized, line.line_status)}</InWords>
              </>
            }
            trailing={canReview && (reviewing.accepting === line.id ? <Spinner /> : <IcRoundEdit />)}
            disabled={reviewing.isPending}
            onPress={canReview ? () => reviewing.open(line) : undefined}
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
              invoiceStatusLabel(pickLocalized, status),
              by ?? '',
              ...(note ? [note] : []),
            ].join(' • ')}
          </p>
        ))}
        {(invoice.payments ?? []).map(({ paid_on, amount_minor, reference }, index) => (
          <p key={index}>
            {`${pickLocalized('Paiement', 'Payment')} ${[paid_on, formatMinorFixed(amount_minor, invoice.currency), reference].join(' • ')}`}
          </p>
        ))}
      </div>
    </>
  );
}
