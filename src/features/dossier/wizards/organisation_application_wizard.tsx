import { ApplicationWizard, type ApplicationWizardProps } from './application_wizard';
import { organisationSteps } from './organisation_steps';
import { normaliseOrganisationForm } from './organisation_types';

/** In which the manager of a health organisation applies for it. */
export function OrganisationApplicationWizard(props: ApplicationWizardProps) {
  const { accountKind, initial } = props;
  const form = normaliseOrganisationForm(accountKind, initial.form);
  return <ApplicationWizard {...props} initial={{ ...initial, form }} stepsFor={organisationSteps} />;
}
