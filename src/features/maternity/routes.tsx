import type { Route } from '../../core/navigation/route';
import { comingLater } from '../../core/ui/pages/coming_page';

export const maternityRoutes: Route[] = [
  comingLater('/maternity', 'Maternité', 'Maternity'),
  comingLater('/cycle', 'Mon cycle', 'My cycle'),
];
