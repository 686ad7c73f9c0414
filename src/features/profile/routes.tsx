import { lazyPage } from '../../core/navigation/lazy_page';
import { type Route, route } from '../../core/navigation/route';
import { comingLater } from '../../core/ui/pages/coming_page';

const identity = lazyPage(async () => (await import('../access/identity/identity_page')).IdentityPage);

const helpCentre = lazyPage(async () => (await import('../help/help_centre_page')).HelpCentrePage);
const legalDocuments = lazyPage(
  async () => (await import('../help/legal_documents_page')).LegalDocumentsPage,
);
const accountSecurity = lazyPage(
  async () => (await import('../access/account_security/account_security_page')).AccountSecurityPage,
);

export const profileRoutes: Route[] = [
  route('/identity', () => identity({})),
  route('/identity/account', () => accountSecurity({})),
  route('/support', () => helpCentre({})),
  route('/legal', () => legalDocuments({})),
  comingLater('/profile', 'Profil', 'Profile'),
  comingLater('/family', 'Mes enfants', 'My children'),
  comingLater('/family/add', 'Ajouter un enfant', 'Add a child', '/family'),
  comingLater('/family/:id', 'Mon enfant', 'My child', '/family'),
  comingLater('/claim-record', 'Reprendre mon dossier', 'Take over my record'),
  comingLater('/pro/access-rights', "Droits d'accès", 'Access rights'),
  comingLater('/personal-info', 'Informations personnelles', 'Personal information'),
  comingLater('/records/privacy', 'Confidentialité', 'Privacy', '/records'),
  comingLater('/records/privacy/history', 'Historique', 'History', '/records/privacy'),
  comingLater(
    '/records/consultations/history',
    'Qui a consulté quoi',
    'Who viewed what',
    '/records/consultations',
  ),
];
