import type { Route } from '../core/navigation/route';
import { comingLater } from '../core/ui/coming_page';

export const homeRoutes: Route[] = [
  comingLater('/', 'Accueil', 'Home'),
  comingLater('/sign-up', 'Qui êtes-vous ?', 'Who are you?'),
  comingLater('/sign-up/form', 'Inscription', 'Sign up', '/sign-up'),
];
