import type { Route } from '../../core/navigation/route';
import { comingLater } from '../../core/ui/pages/coming_page';

export const laboratoryRoutes: Route[] = [comingLater('/pro/lab/:org', 'Laboratoire', 'Laboratory', '/pro')];
