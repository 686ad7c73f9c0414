import type { Route } from '../../core/navigation/route';
import { comingLater } from '../../core/ui/pages/coming_page';

export const workspaceRoutes: Route[] = [
  comingLater('/pro-follow-requests', 'Demandes de suivi', 'Follow-up requests'),
  comingLater('/tasks', 'Tâches et alertes', 'Tasks & alerts'),
  comingLater('/pro', 'Espace pro', 'Pro space'),
  comingLater('/pro/worklist', 'File de travail', 'Worklist', '/pro'),
  comingLater('/pro/lab/:org', 'Laboratoire', 'Laboratory', '/pro'),
  comingLater('/pro/patients/:id', 'Patient', 'Patient', '/pro/patients'),
  comingLater('/pro/department/:id', 'Service', 'Ward', '/pro'),
];
