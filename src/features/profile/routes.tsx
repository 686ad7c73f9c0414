import type { Route } from '../../core/navigation/route';
import { comingLater } from '../../core/ui/pages/coming_page';

export const profileRoutes: Route[] = [
  comingLater('/profile', 'Profil', 'Profile'),
  comingLater('/personal-info', 'Informations personnelles', 'Personal information'),
];
