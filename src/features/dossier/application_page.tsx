import { hasOrganisationType } from '../../../contract/account';
import { useOnboardingState } from '../../core/account/onboarding';
import { lazyPage } from '../../core/navigation/lazy_page';
import type { SoughtPart } from './sought_part';

const organisationDossier = lazyPage(
  async () => (await import('./organisation/organisation_dossier_screen')).OrganisationDossierScreen,
);
const professionalFile = lazyPage(
  async () => (await import('./professional/professional_file_screen')).ProfessionalFileScreen,
);

/** The file by which the signed-in professional or organisation is let in; nobody loads that of the others. */
export function ApplicationPage({ sought }: { sought: SoughtPart }) {
  const accountKind = useOnboardingState()?.accountKind ?? 'DOCTOR';
  return hasOrganisationType(accountKind)
    ? organisationDossier({ accountKind })
    : professionalFile({ role: accountKind, sought });
}
