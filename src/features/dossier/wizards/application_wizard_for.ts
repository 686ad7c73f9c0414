import type { ReactNode } from 'react';
import { hasOrganisationType } from '../../../../contract/account';
import { lazyPage } from '../../../core/navigation/lazy_page';
import type { ApplicationWizardProps } from './application_wizard';

const professional = lazyPage(
  async () => (await import('./professional_application_wizard')).ProfessionalApplicationWizard,
);
const organisation = lazyPage(
  async () => (await import('./organisation_application_wizard')).OrganisationApplicationWizard,
);

/** The wizard in which an account of that kind applies, in a file of its own. */
export const applicationWizardFor = (props: ApplicationWizardProps): ReactNode =>
  hasOrganisationType(props.accountKind) ? organisation(props) : professional(props);
