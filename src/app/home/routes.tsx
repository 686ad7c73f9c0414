import { lazyPage } from '../../core/navigation/lazy_page';
import { type Route, route } from '../../core/navigation/route';

export const home = lazyPage(async () => (await import('./home_screen')).HomeScreen);

export const homeRoutes: Route[] = [route('/', () => home({}))];
