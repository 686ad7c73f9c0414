import type { Route } from '../../core/navigation/route';
import { comingLater } from '../../core/ui/pages/coming_page';

export const emergencyRoutes: Route[] = [
  comingLater('/emergency', 'Urgence', 'Emergency'),
  comingLater('/pro/responder', 'Interventions', 'Interventions', '/pro'),
  comingLater('/pro/regulation', 'Régulation', 'Regulation', '/pro'),
];
