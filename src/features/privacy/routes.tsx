import { lazyPage } from '../../core/navigation/lazy_page';
import { type Route, route } from '../../core/navigation/route';

const privacyCentre = lazyPage(async () => (await import('./privacy_centre_page')).PrivacyCentrePage);
const privacyHistory = lazyPage(async () => (await import('./privacy_history_page')).PrivacyHistoryPage);
const accessRights = lazyPage(async () => (await import('./access_rights_page')).AccessRightsPage);

/** A link that names nobody, or an empty name, is about the signed-in person. */
const patientIn = (query: URLSearchParams) => ({ patientId: query.get('patient') || null });

export const privacyRoutes: Route[] = [
  route('/records/privacy', ({ query }) => privacyCentre(patientIn(query)), '/records'),
  route('/records/privacy/history', ({ query }) => privacyHistory(patientIn(query)), '/records/privacy'),
  route('/pro/access-rights', ({ query }) => accessRights(patientIn(query))),
];
