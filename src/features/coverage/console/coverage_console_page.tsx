import { useQuery } from '@tanstack/react-query';
import type { ReactNode } from 'react';
import { usePickLocalized } from '../../../core/text/language';
import { useWording, type Wording } from '../../../core/text/wording';
import { OrganisationConsole } from '../../../core/ui/pages/organisation_console';
import { AgreementsTab } from '../agreements/agreements_tab';
import { CoverageCheckPanel } from '../check/coverage_check_panel';
import { ComplaintsTab } from '../complaints/complaints_tab';
import { coverageOrganisationsProvider, isInsurerOrganisation } from '../coverage_organisations';
import { EmployerProgrammesTab } from '../employers/employer_programmes_tab';
import { EnrolmentBoard } from '../enrolments/enrolment_board';
import { InvoicesTab } from '../invoices/invoices_tab';
import { CoverageReportPanel } from '../report/coverage_report_panel';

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

/** Where insurers and care providers work on the coverage of members. */
export function CoverageConsolePage({ asked }: { asked: URLSearchParams }) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  return (
    <OrganisationConsole
      title={pickLocalized('Couverture santé', 'Health coverage')}
      path="/coverage"
      asked={asked}
      organisations={useQuery(coverageOrganisationsProvider)}
      choiceLabel={pickLocalized('Organisme ou établissement', 'Organisation')}
      reserved={pickLocalized(
        "Réservé aux membres d'un organisme de couverture ou d'un établissement de soins.",
        'Reserved to members of an insurer or a care facility.',
      )}
      tabsFor={(organisation) => {
        const organisationId = organisation.id;
        const isInsurer = isInsurerOrganisation(organisation);
        const contents: Record<CoverageTab, ReactNode> = {
          enrolments: <EnrolmentBoard organisationId={organisationId} />,
          check: <CoverageCheckPanel organisationId={organisationId} />,
          invoices: <InvoicesTab organisationId={organisationId} isInsurer={isInsurer} />,
          agreements: <AgreementsTab organisationId={organisationId} />,
          complaints: <ComplaintsTab organisationId={organisationId} />,
          employers: <EmployerProgrammesTab organisationId={organisationId} />,
          report: <CoverageReportPanel organisationId={organisationId} />,
        };
        return (isInsurer ? insurerTabs : providerTabs).map((value) => ({
          value,
          label: text(tabNames[value]),
          content: contents[value],
        }));
      }}
    />
  );
}
