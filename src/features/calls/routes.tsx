import { lazyPage } from '../../core/navigation/lazy_page';
import { type Route, route } from '../../core/navigation/route';

const call = lazyPage(async () => (await import('./call_screen')).CallScreen);

export const callsRoutes: Route[] = [
  route('/call/:id', ({ params, query, extra }) =>
    call({ id: params.id, video: query.get('video') === '1', opened: extra }),
  ),
];
