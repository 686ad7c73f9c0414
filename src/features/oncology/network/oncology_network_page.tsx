import { useQuery } from '@tanstack/react-query';
import { type ReactNode, useState } from 'react';
import IcOutlineVerifiedUser from '~icons/ic/outline-verified-user';
import { useActivePatientId } from '../../../core/account/active_patient';
import { useLanguage, usePickLocalized } from '../../../core/text/language';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { SearchField } from '../../../core/ui/fields/search_field';
import { CardColumns } from '../../../core/ui/lists/card_columns';
import { ActingForBanner } from '../../../core/ui/pages/acting_for_banner';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { PageBody } from '../../../core/ui/pages/page_body';
import { TabbedPage } from '../../../core/ui/pages/tabbed_page';
import { supportOrganisationsProvider } from '../support/support';
import { SupportOrganisationCard } from '../support/support_organisation_card';
import styles from './oncology_cards.module.css';
import { OncologyFacilityCard } from './oncology_facility_card';
import { oncologyNetworkProvider } from './oncology_network';
import { OncologySpecialistCard } from './oncology_specialist_card';

/** How many there are, once that is known. */
const counted = (title: string, rows: readonly unknown[] | null | undefined): string =>
  rows === undefined ? title : `${title} (${rows?.length ?? 0})`;

/** Everybody who treats or supports people with cancer, with one search for all. */
export function OncologyNetworkPage() {
  const pickLocalized = usePickLocalized();
  const patientId = useActivePatientId();
  const [search, setSearch] = useState('');
  const wanted = search.trim();
  const network = useQuery(oncologyNetworkProvider(wanted, useLanguage()));
  const organisations = useQuery(supportOrganisationsProvider('', wanted));
  const refresh = () => Promise.all([network.refetch(), organisations.refetch()]);

  const tab = (content: ReactNode) => (
    <PageBody onRefresh={refresh}>
      <InfoNote icon={<IcOutlineVerifiedUser />} tone="blue">
        {pickLocalized(
          'Le réseau oncologique de Tuvela : seuls les professionnels, établissements et organisations vérifiés par Tuvela y figurent.',
          'The Tuvela oncology network: only professionals, facilities and organizations verified by Tuvela are listed.',
        )}
      </InfoNote>
      <SearchField
        label={pickLocalized('Nom, établissement, organisation…', 'Name, facility, organization…')}
        value={search}
        onChange={setSearch}
        onSearch={refresh}
      />
      {content}
    </PageBody>
  );

  return (
    <TabbedPage
      title={pickLocalized('Réseau', 'Network')}
      extra={<ActingForBanner />}
      initial="specialists"
      tabs={[
        {
          value: 'specialists',
          label: counted(pickLocalized('Spécialistes', 'Specialists'), network.data?.specialists),
          content: tab(
            <AsyncContent of={network}>
              {({ specialists }) => (
                <Verified
                  rows={specialists ?? []}
                  empty={pickLocalized(
                    'Aucun spécialiste vérifié pour le moment.',
                    'No verified specialist yet.',
                  )}
                >
                  {(specialist) => (
                    <OncologySpecialistCard key={specialist.user_id} specialist={specialist} />
                  )}
                </Verified>
              )}
            </AsyncContent>,
          ),
        },
        {
          value: 'facilities',
          label: counted(pickLocalized('Établissements', 'Facilities'), network.data?.facilities),
          content: tab(
            <AsyncContent of={network}>
              {({ facilities }) => (
                <Verified
                  rows={facilities ?? []}
                  empty={pickLocalized(
                    'Aucun établissement vérifié pour le moment.',
                    'No verified facility yet.',
                  )}
                >
                  {(facility) => (
                    <OncologyFacilityCard key={`${facility.name} ${facility.address}`} facility={facility} />
                  )}
                </Verified>
              )}
            </AsyncContent>,
          ),
        },
        {
          value: 'organisations',
          label: counted(pickLocalized('Organisations', 'Organizations'), organisations.data),
          content: tab(
            <AsyncContent of={organisations}>
              {(rows) => (
                <Verified
                  rows={rows}
                  empty={pickLocalized(
                    'Aucune organisation vérifiée pour le moment.',
                    'No verified organization yet.',
                  )}
                >
                  {(organisation) => (
                    <SupportOrganisationCard
                      key={organisation.id}
                      organisation={organisation}
                      patientId={patientId}
                    />
                  )}
                </Verified>
              )}
            </AsyncContent>,
          ),
        },
      ]}
    />
  );
}

interface VerifiedProps<Row> {
  rows: readonly Row[];
  empty: string;
  children: (row: Row) => ReactNode;
}

function Verified<Row>({ rows, empty, children }: VerifiedProps<Row>) {
  const pickLocalized = usePickLocalized();
  if (rows.length === 0) return <p>{empty}</p>;
  return (
    <>
      <p className={styles.aside}>
        {pickLocalized(`${rows.length} résultat(s) vérifié(s)`, `${rows.length} verified result(s)`)}
      </p>
      <CardColumns>{rows.map(children)}</CardColumns>
    </>
  );
}
