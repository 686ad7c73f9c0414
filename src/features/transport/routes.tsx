import { lazyPage } from '../../core/navigation/lazy_page';
import { type Route, route } from '../../core/navigation/route';

const home = lazyPage(async () => (await import('./transport_home_screen')).TransportHomeScreen);

export const transportRoutes: Route[] = [
  route('/transport', ({ query }) => home({ asked: query.get('view') })),
];
