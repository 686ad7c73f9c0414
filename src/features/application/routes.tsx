import { lazyPage } from '../../core/navigation/lazy_page';
import { type Route, route } from '../../core/navigation/route';

const applicationSubmission = lazyPage(
  async () => (await import('./filing/application_submission_page')).ApplicationSubmissionPage,
);

export const applicationRoutes: Route[] = [route('/register-finish', () => applicationSubmission({}))];
