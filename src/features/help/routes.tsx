import { lazyPage } from '../../core/navigation/lazy_page';
import { type Route, route } from '../../core/navigation/route';

const helpCentre = lazyPage(async () => (await import('./help_centre_page')).HelpCentrePage);
const legalDocuments = lazyPage(async () => (await import('./legal_documents_page')).LegalDocumentsPage);

export const helpRoutes: Route[] = [
  route('/support', () => helpCentre({})),
  route('/legal', () => legalDocuments({})),
];
