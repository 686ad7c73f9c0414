import { lazyPage } from '../../core/navigation/lazy_page';
import { type Route, route } from '../../core/navigation/route';

const secondFactor = lazyPage(async () => (await import('./second_factor_page')).SecondFactorPage);
const identity = lazyPage(async () => (await import('./identity/identity_page')).IdentityPage);
const identityDocument = lazyPage(
  async () => (await import('./identity/identity_document_page')).IdentityDocumentPage,
);
const accountSecurity = lazyPage(
  async () => (await import('./account_security/account_security_page')).AccountSecurityPage,
);

export const accessRoutes: Route[] = [
  route('/mfa', () => secondFactor({})),
  route('/identity', () => identity({})),
  route('/identity/submit', () => identityDocument({})),
  route('/identity/account', () => accountSecurity({})),
];
