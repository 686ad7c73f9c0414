import { lazyPage } from '../core/navigation/lazy_page';
import { type Route, route } from '../core/navigation/route';
import { comingLater } from '../core/ui/coming_page';

const home = lazyPage(async () => (await import('./home/home_screen')).HomeScreen);
const roleSelection = lazyPage(async () => (await import('./role_selection_screen')).RoleSelectionScreen);

export const homeRoutes: Route[] = [
  route('/', () => home({})),
  route('/sign-up', () => roleSelection({})),
  comingLater('/sign-up/form', 'Inscription', 'Sign up', '/sign-up'),
];
