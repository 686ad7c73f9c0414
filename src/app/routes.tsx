import type { Route } from '../core/navigation/route';
import { accountsRoutes } from '../features/access/routes';
import { consultationsRoutes } from '../features/appointments/routes';
import { connectRoutes } from '../features/connect/routes';
import { coverageRoutes } from '../features/coverage/routes';
import { emergencyRoutes } from '../features/emergency/routes';
import { facilityRoutes } from '../features/facility/routes';
import { maternityRoutes } from '../features/maternity/routes';
import { measurementsRoutes } from '../features/measurements/routes';
import { oncologyRoutes } from '../features/oncology/routes';
import { pharmacyRoutes } from '../features/pharmacy/routes';
import { profileRoutes } from '../features/profile/routes';
import { recordRoutes } from '../features/record/routes';
import { workspaceRoutes } from '../features/workspace/routes';
import { AppTabShell, isTabRoot } from './app_tab_shell';
import { homeRoutes } from './home_routes';

const pages: Route[] = [
  ...homeRoutes,
  ...accountsRoutes,
  ...profileRoutes,
  ...recordRoutes,
  ...consultationsRoutes,
  ...connectRoutes,
  ...emergencyRoutes,
  ...measurementsRoutes,
  ...maternityRoutes,
  ...oncologyRoutes,
  ...pharmacyRoutes,
  ...workspaceRoutes,
  ...facilityRoutes,
  ...coverageRoutes,
];

const withTabs = ({ path, build, above }: Route): Route => ({
  path,
  build: (opened) => <AppTabShell location={path}>{build(opened)}</AppTabShell>,
  above,
});

/** Every location of the application but those of its entrance. */
export const routes: Route[] = pages.map((page) => (isTabRoot(page.path) ? withTabs(page) : page));
