/*
 * Prepares a professional's starting answers for the shared wizard: the primary specialty is
 * seeded first, and the account's kind is written last so that it replaces any saved one.
 */
import { seedPrimarySpecialty } from '../career/specialties';
import { ApplicationWizard, type ApplicationWizardProps } from './application_wizard';
import { professionalSteps } from './professional_steps';

/** In which a doctor, nurse, midwife or paramedic applies. */
export function ProfessionalApplicationWizard(props: ApplicationWizardProps) {
  const { accountKind, initial } = props;
  const form = { ...seedPrimarySpecialty(initial.form), kind: accountKind };
  return <ApplicationWizard {...props} initial={{ ...initial, form }} stepsFor={professionalSteps} />;
}
