import type { Route } from '../../core/navigation/route';
import { comingLater } from '../../core/ui/pages/coming_page';

export const transportRoutes: Route[] = [comingLater('/transport', 'Transport sanitaire', 'Transport')];
