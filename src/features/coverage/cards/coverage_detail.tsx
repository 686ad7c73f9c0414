import { useQueryClient } from '@tanstack/react-query';
import { Fragment, type ReactNode } from 'react';
import IcRoundMap from '~icons/ic/round-map';
import IcRoundSupportAgent from '~icons/ic/round-support-agent';
import type { CoverageOverviewRow } from '../../../../contract/coverage/my_coverage';
import { pushView } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { formatMinorFixed } from '../../../core/text/money';
import { useFormat } from '../../../core/text/use_format';
import { labelled } from '../../../core/text/wording';
import pair from '../../../core/ui/buttons/button_pair.module.css';
import { TonalButton } from '../../../core/ui/buttons/tonal_button';
import { InWords } from '../../../core/ui/facts/in_words';
import { Card } from '../../../core/ui/lists/card';
import { Expandable } from '../../../core/ui/lists/expandable';
import { ListRow } from '../../../core/ui/lists/list_row';
import { enrolmentStageLabel, serviceCategoryLabel } from '../coverage_words';
import { rereadCoverage } from '../membership/insurance_overview';
import { AuthorisationRow } from './authorisation_row';
import styles from './coverage_card.module.css';
import { CoverageComplaintDialog } from './coverage_complaint_dialog';
import { careInvoiceLabel, careStatusLabel, complaintStatusLabel } from './coverage_status_words';
import { PartnerFacilitiesSheet } from './partner_facilities_sheet';

const joined = (...parts: unknown[]) => parts.filter(Boolean).join(' • ');

/** What stands behind a card: what is paid, on which terms, and what has happened so far. */
export function CoverageDetail({ detail }: { detail: CoverageOverviewRow }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const holders = useQueryClient();
  const { member_id: memberId, events, dependants, preauthorizations, invoices, complaints } = detail;

  const openPartnerFacilities = () => void pushView(<PartnerFacilitiesSheet memberId={memberId} />, 'sheet');
  const openCoverageComplaint = async () => {
    await pushView(<CoverageComplaintDialog memberId={memberId} />, 'dialog');
    rereadCoverage(holders);
  };
  return (
    <Card>
      <div className={styles.actions}>
        <div className={pair.pair}>
          <TonalButton
            label={pickLocalized('Établissements partenaires', 'Partner facilities')}
            icon={<IcRoundMap />}
            onPress={openPartnerFacilities}
          />
          <TonalButton
            label={pickLocalized('Réclamation', 'Complaint')}
            icon={<IcRoundSupportAgent />}
            onPress={() => void openCoverageComplaint()}
          />
        </div>
      </div>
      <Expandable title={pickLocalized('Garanties et plafonds', 'Benefits and ceilings')} holdsRows>
        <Benefits detail={detail} />
      </Expandable>
      {events && events.length > 0 && (
        <Expandable title={pickLocalized("Suivi de l'adhésion", 'Enrolment history')} holdsRows>
          {events.map(({ stage, at, note }) => (
            <ListRow
              key={at}
              title={enrolmentStageLabel(pickLocalized, stage)}
              subtitle={joined(format.dateTime(at), note)}
            />
          ))}
        </Expandable>
      )}
      <Section title={pickLocalized('Personnes à charge', 'Dependants')} rows={dependants}>
        {({ name, relationship, status }) => (
          <ListRow
            title={name ?? ''}
            subtitle={
              <>
                {joined(relationship, status)}
                <InWords>{careStatusLabel(pickLocalized, status)}</InWords>
              </>
            }
          />
        )}
      </Section>
      <Section
        title={pickLocalized('Autorisations de soins', 'Care authorisations')}
        rows={preauthorizations}
      >
        {AuthorisationRow}
      </Section>
      <Section title={pickLocalized('Prestations prises en charge', 'Covered services')} rows={invoices}>
        {({ provider, service_from, billed_minor, insurer_minor, patient_minor, currency, status }) => (
          <ListRow
            title={joined(provider, service_from)}
            subtitle={
              <>
                {joined(
                  `${pickLocalized('facturé', 'billed')} ${formatMinorFixed(billed_minor, currency)}`,
                  `${pickLocalized('organisme', 'insurer')} ${shareText(insurer_minor, currency)}`,
                  `${pickLocalized('à votre charge', 'your share')} ${shareText(patient_minor, currency)}`,
                  status,
                )}
                <InWords>{careInvoiceLabel(pickLocalized, status)}</InWords>
              </>
            }
          />
        )}
      </Section>
      <Section title={pickLocalized('Réclamations', 'Complaints')} rows={complaints}>
        {({ subject, status, answer }) => (
          <ListRow
            title={joined(subject, status)}
            subtitle={
              <>
                {answer}
                <InWords>{complaintStatusLabel(pickLocalized, status)}</InWords>
              </>
            }
          />
        )}
      </Section>
    </Card>
  );
}

/** Before the insurer has decided nobody knows who pays what: 0 would say that there is nothing to pay. */
const shareText = (minor: number | null, currency: string | null) =>
  minor == null ? '—' : formatMinorFixed(minor, currency);

interface SectionProps<Row> {
  title: string;
  rows: readonly Row[] | null;
  children: (row: Row) => ReactNode;
}

/** A list that is only there when something stands in it. */
function Section<Row>({ title, rows, children }: SectionProps<Row>) {
  if (!rows?.length) return null;
  return (
    <Expandable title={`${title} (${rows.length})`} holdsRows>
      {rows.map((row, index) => (
        <Fragment key={index}>{children(row)}</Fragment>
      ))}
    </Expandable>
  );
}

function Benefits({ detail: { ceilings, offer_version } }: { detail: CoverageOverviewRow }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const terms = offer_version?.terms;
  return (
    <>
      {ceilings?.map(({ category, coverage_percent, annual_ceiling_minor, consumed_minor }) => {
        const consumed = formatMinorFixed(consumed_minor);
        return (
          <ListRow
            key={category}
            title={`${serviceCategoryLabel(pickLocalized, category)} • ${coverage_percent ?? 0}\u00a0%`}
            subtitle={
              annual_ceiling_minor == null
                ? labelled(pickLocalized, ['Consommé cette année', 'Used this year'], consumed)
                : `${pickLocalized('Consommé', 'Used')} ${consumed} / ${formatMinorFixed(annual_ceiling_minor)}`
            }
          />
        );
      })}
      {terms?.exclusions && <ListRow title="Exclusions" subtitle={terms.exclusions} />}
      {terms?.renewal_terms && (
        <ListRow title={pickLocalized('Renouvellement', 'Renewal')} subtitle={terms.renewal_terms} />
      )}
      {offer_version && terms && (
        <ListRow
          title={pickLocalized('Version du contrat', 'Contract version')}
          subtitle={`v${offer_version.version_no} • ${format.date(offer_version.effective_from)}`}
        />
      )}
    </>
  );
}
