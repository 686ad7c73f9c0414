import { lazyPage } from '../../core/navigation/lazy_page';
import { type Route, route } from '../../core/navigation/route';

const maternityHome = lazyPage(async () => (await import('./maternity_home_screen')).MaternityHomeScreen);
const cycleScreen = lazyPage(async () => (await import('./cycle/cycle_screen')).CycleScreen);

export const maternityRoutes: Route[] = [
  route('/maternity', () => maternityHome({})),
  route('/cycle', () => cycleScreen({})),
];
