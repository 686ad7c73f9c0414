import type { Route } from '../../core/navigation/route';
import { comingLater } from '../../core/ui/pages/coming_page';

export const measurementsRoutes: Route[] = [
  comingLater('/smart-health', 'Smart Health', 'Smart Health'),
  comingLater('/measurements', 'Mesures', 'Readings'),
  comingLater('/measurements/add', 'Ajouter une mesure', 'Add a reading', '/measurements'),
  comingLater('/measurements/history/:type', 'Historique', 'History', '/measurements'),
  comingLater('/measurements/devices', 'Mes appareils', 'My devices', '/measurements'),
];
