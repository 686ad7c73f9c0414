import { useQuery } from '@tanstack/react-query';
import { type ReactNode, useEffect, useId, useState } from 'react';
import type { ManagedFacilityRow } from '../../../../contract/facility/facilities';
import { managedFacilitiesProvider } from '../../../core/account/managed_facilities';
import { lazyPage } from '../../../core/navigation/lazy_page';
import { usePage } from '../../../core/navigation/page_context';
import { tellInAddress } from '../../../core/navigation/tell_in_address';
import { usePickLocalized } from '../../../core/text/language';
import { useWording } from '../../../core/text/wording';
import { SelectField } from '../../../core/ui/fields/select_field';
import { AppTopBar } from '../../../core/ui/pages/app_top_bar';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { TabBar } from '../../../core/ui/pages/tab_bar';
import { TabPanels } from '../../../core/ui/pages/tab_panels';
import { BedBoardTab } from '../beds/bed_board_tab';
import { FacilityDocumentsTab } from '../documents/facility_documents_tab';
import { FacilityServicesTab } from '../services/facility_services_tab';
import { FacilityStaysTab } from '../stays/facility_stays_tab';
import { type StayFilter, toStayFilter } from '../stays/stay_filter';
import { type ConsoleTab, consoleTabs, toConsoleTab } from './console_tab';
import styles from './facility_console_page.module.css';
import { FacilityDashboardTab } from './facility_dashboard_tab';
import { FacilityIdentityTab } from './facility_identity_tab';

/** They come once the others stand. */
const reports = lazyPage(async () => (await import('../reports/facility_reports_tab')).FacilityReportsTab);
const staffRegister = lazyPage(async () => (await import('../staff/staff_register_tab')).StaffRegisterTab);
const staffRequirements = lazyPage(
  async () => (await import('../staff/staff_requirements_tab')).StaffRequirementsTab,
);

interface FacilityConsolePageProps {
  /** What the address names; anything may stand there. */
  facilityId: string | null;
  tab: string | null;
  stays: string | null;
}

/** Where the owner or manager of a care facility runs it. */
export function FacilityConsolePage(asked: FacilityConsolePageProps) {
  const pickLocalized = usePickLocalized();
  const facilities = useQuery(managedFacilitiesProvider);
  const title = pickLocalized("Gestion de l'établissement", 'Facility management');
  const [first] = facilities.data ?? [];
  if (first) return <Console title={title} facilities={facilities.data ?? []} first={first} asked={asked} />;
  return (
    <SimplePage title={title} onRefresh={facilities.refetch}>
      <AsyncContent of={facilities}>
        {() => (
          <p>
            {pickLocalized(
              "Réservé au responsable ou au gestionnaire d'un établissement de soins.",
              'Reserved to the owner or manager of a care facility.',
            )}
          </p>
        )}
      </AsyncContent>
    </SimplePage>
  );
}

interface ConsoleProps {
  title: string;
  facilities: readonly ManagedFacilityRow[];
  first: ManagedFacilityRow;
  asked: FacilityConsolePageProps;
}

interface Shown {
  org: string;
  tab: ConsoleTab;
  stays: StayFilter;
}

function Console({ title, facilities, first, asked }: ConsoleProps) {
  const page = usePage();
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const id = useId();
  const [shown, setShown] = useState<Shown>({
    org: asked.facilityId ?? first.id,
    tab: toConsoleTab(asked.tab),
    stays: toStayFilter(asked.stays),
  });
  useEffect(() => {
    for (const tab of [staffRegister, staffRequirements, reports]) tab.loadAhead();
  }, []);
  // She may have been taken off the one that she was looking at.
  const facility = facilities.find((each) => each.id === shown.org) ?? first;
  const show = (changes: Partial<Shown>) => {
    const next = { ...shown, org: facility.id, ...changes };
    setShown(next);
    tellInAddress(page, `/facility?${new URLSearchParams({ ...next })}`);
  };
  const about = { facilityId: facility.id };
  const contents: Record<ConsoleTab, ReactNode> = {
    overview: <FacilityDashboardTab {...about} openTab={(tab) => show({ tab })} />,
    facility: <FacilityIdentityTab {...about} />,
    documents: <FacilityDocumentsTab {...about} />,
    staff: staffRegister({ ...about, areTrainees: false }),
    trainees: staffRegister({ ...about, areTrainees: true }),
    services: <FacilityServicesTab {...about} />,
    beds: <BedBoardTab {...about} />,
    stays: <FacilityStaysTab {...about} filter={shown.stays} onFilter={(stays) => show({ stays })} />,
    reports: reports(about),
    settings: staffRequirements(about),
  };
  const tabs = (Object.keys(consoleTabs) as ConsoleTab[]).map((value) => ({
    value,
    label: text(consoleTabs[value]),
    content: contents[value],
  }));
  return (
    <>
      <AppTopBar
        title={title}
        subtitle={facilities.length === 1 && facility.name}
        extra={
          <>
            {facilities.length > 1 && (
              <div className={styles.facility}>
                <SelectField
                  label={pickLocalized('Établissement géré', 'Facility managed')}
                  options={facilities.map(({ id: value, name: label }) => ({ value, label }))}
                  value={facility.id}
                  onChange={(org) => show({ org, tab: 'overview' })}
                />
              </div>
            )}
            <TabBar label={title} tabs={tabs} value={shown.tab} onChange={(tab) => show({ tab })} id={id} />
          </>
        }
      />
      <TabPanels key={facility.id} tabs={tabs} value={shown.tab} id={id} holdsPages />
    </>
  );
}
