import { useOnboardingState } from '../../core/account/onboarding';
import { isOrganisationAccountKind } from '../accounts/account_kind_rules';
import { ProfessionalFilePage } from '../pro_dossier/professional_file_page';
import { OrganisationDossierPage } from './organisation_dossier_page';

/** The file by which the signed-in professional or organisation is let in. */
export function ApplicationPage() {
  const accountKind = useOnboardingState()?.accountKind ?? 'DOCTOR';
  return isOrganisationAccountKind(accountKind) ? (
    <OrganisationDossierPage accountKind={accountKind} />
  ) : (
    <ProfessionalFilePage role={accountKind} />
  );
}
