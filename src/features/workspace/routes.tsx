import { lazyPage } from '../../core/navigation/lazy_page';
import { type Route, route } from '../../core/navigation/route';
import { comingLater } from '../../core/ui/pages/coming_page';

const professionalSpace = lazyPage(
  async () => (await import('./professional_space_screen')).ProfessionalSpaceScreen,
);

export const workspaceRoutes: Route[] = [
  route('/pro', () => professionalSpace({})),
  comingLater('/tasks', 'Tâches et alertes', 'Tasks & alerts'),
  comingLater('/pro/worklist', 'File de travail', 'Worklist', '/pro'),
  comingLater('/pro/department/:id', 'Service', 'Ward', '/pro'),
];
