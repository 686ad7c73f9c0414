import { lazyPage } from '../../core/navigation/lazy_page';
import { type Route, route } from '../../core/navigation/route';
import { comingLater } from '../../core/ui/pages/coming_page';

const myResults = lazyPage(async () => (await import('./my_results_page')).MyResultsPage);

export const laboratoryRoutes: Route[] = [
  route('/results', () => myResults({})),
  comingLater('/pro/lab/:org', 'Laboratoire', 'Laboratory', '/pro'),
];
