import { useOnboardingState } from '../../core/account/onboarding';
import { isOrganisationAccountKind } from '../accounts/account_kind_rules';
import { ProfessionalFileScreen } from '../pro_dossier/professional_file_screen';
import { OrganisationDossierScreen } from './organisation_dossier_screen';

/** The file by which the signed-in professional or organisation is let in. */
export function ApplicationPage() {
  const accountKind = useOnboardingState()?.accountKind ?? 'DOCTOR';
  return isOrganisationAccountKind(accountKind) ? (
    <OrganisationDossierScreen accountKind={accountKind} />
  ) : (
    <ProfessionalFileScreen role={accountKind} />
  );
}
