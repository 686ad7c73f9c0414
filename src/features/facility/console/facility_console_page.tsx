import { useQuery } from '@tanstack/react-query';
import { type ReactNode, useEffect } from 'react';
import { managedFacilitiesProvider } from '../../../core/account/managed_facilities';
import { lazyPage } from '../../../core/navigation/lazy_page';
import { usePickLocalized } from '../../../core/text/language';
import { useWording } from '../../../core/text/wording';
import { OrganisationConsole } from '../../../core/ui/pages/organisation_console';
import { BedBoardTab } from '../beds/bed_board_tab';
import { FacilityDocumentsTab } from '../documents/facility_documents_tab';
import { FacilityServicesTab } from '../services/facility_services_tab';
import { FacilityStaysTab } from '../stays/facility_stays_tab';
import { toStayFilter } from '../stays/stay_filter';
import { type ConsoleTab, consoleTabs } from './console_tab';
import { FacilityDashboardTab } from './facility_dashboard_tab';
import { FacilityIdentityTab } from './facility_identity_tab';

/** They come once the others stand. */
const reports = lazyPage(async () => (await import('../reports/facility_reports_tab')).FacilityReportsTab);
const staffRegister = lazyPage(async () => (await import('../staff/staff_register_tab')).StaffRegisterTab);
const staffRequirements = lazyPage(
  async () => (await import('../staff/staff_requirements_tab')).StaffRequirementsTab,
);

/** Where the owner or manager of a care facility runs it. */
export function FacilityConsolePage({ asked }: { asked: URLSearchParams }) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  useEffect(() => {
    for (const tab of [staffRegister, staffRequirements, reports]) tab.loadAhead();
  }, []);
  return (
    <OrganisationConsole
      title={pickLocalized("Gestion de l'établissement", 'Facility management')}
      path="/facility"
      asked={asked}
      organisations={useQuery(managedFacilitiesProvider)}
      choiceLabel={pickLocalized('Établissement géré', 'Facility managed')}
      reserved={pickLocalized(
        "Réservé au responsable ou au gestionnaire d'un établissement de soins.",
        'Reserved to the owner or manager of a care facility.',
      )}
      tabsFor={({ id: facilityId }, choices) => {
        const { chosen, choose } = choices;
        const about = { facilityId };
        const contents: Record<ConsoleTab, ReactNode> = {
          overview: <FacilityDashboardTab {...about} open={choose} />,
          facility: <FacilityIdentityTab {...about} />,
          documents: <FacilityDocumentsTab {...about} />,
          staff: staffRegister({ ...about, choices, areTrainees: false }),
          trainees: staffRegister({ ...about, choices, areTrainees: true }),
          services: <FacilityServicesTab {...about} />,
          beds: <BedBoardTab {...about} />,
          stays: (
            <FacilityStaysTab
              {...about}
              filter={toStayFilter(chosen.stays)}
              onFilter={(stays) => choose({ stays })}
            />
          ),
          reports: reports(about),
          settings: staffRequirements(about),
        };
        return (Object.keys(consoleTabs) as ConsoleTab[]).map((value) => ({
          value,
          label: text(consoleTabs[value]),
          content: contents[value],
        }));
      }}
    />
  );
}
