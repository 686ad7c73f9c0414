import { queryOptions, useQuery } from '@tanstack/react-query';
import { type ReactNode, useId, useState } from 'react';
import type { CoverageOrganisationRow } from '../../../../contract/coverage/console';
import { callAppRpc } from '../../../core/backend/backend';
import { usePage } from '../../../core/navigation/page_context';
import { tellInAddress } from '../../../core/navigation/tell_in_address';
import { usePickLocalized } from '../../../core/text/language';
import { useWording, type Wording } from '../../../core/text/wording';
import { SelectField } from '../../../core/ui/fields/select_field';
import { AppTopBar } from '../../../core/ui/pages/app_top_bar';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { TabBar } from '../../../core/ui/pages/tab_bar';
import { TabPanels } from '../../../core/ui/pages/tab_panels';
import { AgreementsTab } from '../agreements/agreements_tab';
import { CoverageCheckPanel } from '../check/coverage_check_panel';
import { ComplaintsTab } from '../complaints/complaints_tab';
import { EmployerProgrammesTab } from '../employers/employer_programmes_tab';
import { EnrolmentBoard } from '../enrolments/enrolment_board';
import { InvoicesTab } from '../invoices/invoices_tab';
import { CoverageReportPanel } from '../report/coverage_report_panel';
import styles from './coverage_console_page.module.css';

const coverageOrganisationsProvider = queryOptions({
  queryKey: ['my_coverage_orgs'],
  queryFn: async () => (await callAppRpc('my_coverage_orgs')) ?? [],
});

const tabNames = {
  enrolments: ['Adhésions', 'Enrolments'],
  check: ['Vérifier', 'Verify'],
  invoices: ['Factures', 'Invoices'],
  agreements: ['Accords', 'Agreements'],
  complaints: ['Réclamations', 'Complaints'],
  employers: ['Employeurs', 'Employers'],
  report: ['Rapport', 'Report'],
} as const satisfies Record<string, Wording>;

type CoverageTab = keyof typeof tabNames;

const insurerTabs: CoverageTab[] = [
  'enrolments',
  'invoices',
  'agreements',
  'complaints',
  'employers',
  'report',
];
const providerTabs: CoverageTab[] = ['check', 'invoices', 'agreements', 'report'];

interface CoverageConsolePageProps {
  /** What the address names; anything may stand there. */
  organisationId: string | null;
  tab: string | null;
}

/** Where insurers and care providers work on the coverage of members. */
export function CoverageConsolePage(asked: CoverageConsolePageProps) {
  const pickLocalized = usePickLocalized();
  const organisations = useQuery(coverageOrganisationsProvider);
  const title = pickLocalized('Couverture santé', 'Health coverage');
  const [first] = organisations.data ?? [];
  if (first) return <Console {...{ title, first, asked }} organisations={organisations.data ?? []} />;
  return (
    <SimplePage title={title} onRefresh={organisations.refetch}>
      <AsyncContent of={organisations}>
        {() => (
          <p>
            {pickLocalized(
              "Réservé aux membres d'un organisme de couverture ou d'un établissement de soins.",
              'Reserved to members of an insurer or a care facility.',
            )}
          </p>
        )}
      </AsyncContent>
    </SimplePage>
  );
}

interface ConsoleProps {
  title: string;
  organisations: readonly CoverageOrganisationRow[];
  first: CoverageOrganisationRow;
  asked: CoverageConsolePageProps;
}

function Console({ title, organisations, first, asked }: ConsoleProps) {
  const page = usePage();
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const id = useId();
  const [shown, setShown] = useState({ org: asked.organisationId, tab: asked.tab });
  const { id: organisationId, name, kind } = organisations.find((each) => each.id === shown.org) ?? first;
  const isInsurer = kind === 'INSURER';
  const [firstTab = 'invoices', ...otherTabs] = isInsurer ? insurerTabs : providerTabs;
  const tab = otherTabs.find((each) => each === shown.tab) ?? firstTab;
  const show = (org: string, next: string) => {
    setShown({ org, tab: next });
    tellInAddress(page, `/coverage?${new URLSearchParams({ org, tab: next })}`);
  };

  const contents: Record<CoverageTab, ReactNode> = {
    enrolments: <EnrolmentBoard organisationId={organisationId} />,
    check: <CoverageCheckPanel organisationId={organisationId} />,
    invoices: <InvoicesTab organisationId={organisationId} isInsurer={isInsurer} />,
    agreements: <AgreementsTab organisationId={organisationId} />,
    complaints: <ComplaintsTab organisationId={organisationId} />,
    employers: <EmployerProgrammesTab organisationId={organisationId} />,
    report: <CoverageReportPanel organisationId={organisationId} />,
  };
  const tabs = [firstTab, ...otherTabs].map((value) => ({
    value,
    label: text(tabNames[value]),
    content: contents[value],
  }));
  return (
    <>
      <AppTopBar
        title={title}
        subtitle={organisations.length === 1 && name}
        extra={
          <>
            {organisations.length > 1 && (
              <div className={styles.organisation}>
                <SelectField
                  label={pickLocalized('Organisme ou établissement', 'Organisation')}
                  options={organisations.map((each) => ({ value: each.id, label: each.name }))}
                  value={organisationId}
                  onChange={(org) => show(org, '')}
                />
              </div>
            )}
            <TabBar
              label={title}
              tabs={tabs}
              value={tab}
              onChange={(next) => show(organisationId, next)}
              id={id}
            />
          </>
        }
      />
      <TabPanels key={organisationId} tabs={tabs} value={tab} id={id} holdsPages />
    </>
  );
}
