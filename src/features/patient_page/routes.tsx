import type { Route } from '../../core/navigation/route';
import { comingLater } from '../../core/ui/pages/coming_page';

export const patientPageRoutes: Route[] = [
  comingLater('/pro/patients', 'Mes patients', 'My patients', '/pro'),
  comingLater('/pro/patients/:id', 'Patient', 'Patient', '/pro/patients'),
];
