import type { Route } from '../../core/navigation/route';
import { comingLater } from '../../core/ui/pages/coming_page';

export const careTeamRoutes: Route[] = [
  comingLater('/choose-doctor', 'Choisir mon médecin', 'Choose my doctor'),
  comingLater('/pro-follow-requests', 'Demandes de suivi', 'Follow-up requests'),
];
