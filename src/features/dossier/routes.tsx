import { lazyPage, WithHolders } from '../../core/navigation/lazy_page';
import { type Route, route } from '../../core/navigation/route';
import { ApplicationPage } from './application_page';
import { soughtParts } from './sought_part';

const applicationSubmission = lazyPage(
  async () => (await import('./filing/application_submission_page')).ApplicationSubmissionPage,
);

export const dossierRoutes: Route[] = [
  route('/register-finish', () => applicationSubmission({})),
  route('/application', ({ query }) => (
    <WithHolders>
      <ApplicationPage sought={soughtParts.find((part) => query.has(part))} />
    </WithHolders>
  )),
];
