import type { Route } from '../../core/navigation/route';
import { comingLater } from '../../core/ui/pages/coming_page';

export const facilityRoutes: Route[] = [
  comingLater('/activity-reports', 'Rapports et statistiques', 'Reports & statistics'),
  comingLater('/facility', "Gestion de l'établissement", 'Facility management'),
  comingLater('/my-staff-declarations', 'Mes déclarations', 'My declarations'),
];
