import { lazyPage } from '../../core/navigation/lazy_page';
import { type Route, route } from '../../core/navigation/route';

const identityDocument = lazyPage(
  async () => (await import('./identity/identity_document_page')).IdentityDocumentPage,
);
const profileCompletion = lazyPage(
  async () => (await import('../sign_up/registration/profile_completion_page')).ProfileCompletionPage,
);
const secondFactor = lazyPage(async () => (await import('./second_factor_page')).SecondFactorPage);
const applicationSubmission = lazyPage(
  async () => (await import('../application/filing/application_submission_page')).ApplicationSubmissionPage,
);

export const accountsRoutes: Route[] = [
  route('/identity/submit', () => identityDocument({})),
  route('/mfa', () => secondFactor({})),
  route('/onboarding/profile', () => profileCompletion({})),
  route('/register-finish', () => applicationSubmission({})),
];
