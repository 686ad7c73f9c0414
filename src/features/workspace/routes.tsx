import type { Route } from '../../core/navigation/route';
import { comingLater } from '../../core/ui/pages/coming_page';

export const workspaceRoutes: Route[] = [
  comingLater('/pro', 'Espace pro', 'Pro space'),
  comingLater('/tasks', 'Tâches et alertes', 'Tasks & alerts'),
  comingLater('/pro/worklist', 'File de travail', 'Worklist', '/pro'),
  comingLater('/pro/department/:id', 'Service', 'Ward', '/pro'),
];
