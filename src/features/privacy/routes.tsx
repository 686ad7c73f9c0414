import type { Route } from '../../core/navigation/route';
import { comingLater } from '../../core/ui/pages/coming_page';

export const privacyRoutes: Route[] = [
  comingLater('/records/privacy', 'Confidentialité', 'Privacy', '/records'),
  comingLater('/records/privacy/history', 'Historique', 'History', '/records/privacy'),
  comingLater(
    '/records/consultations/history',
    'Qui a consulté quoi',
    'Who viewed what',
    '/records/consultations',
  ),
  comingLater('/pro/access-rights', "Droits d'accès", 'Access rights'),
];
