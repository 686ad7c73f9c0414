import type { Route } from '../../core/navigation/route';
import { comingLater } from '../../core/ui/pages/coming_page';

export const familyRoutes: Route[] = [
  comingLater('/family', 'Mes enfants', 'My children'),
  comingLater('/family/add', 'Ajouter un enfant', 'Add a child', '/family'),
  comingLater('/family/:id', 'Mon enfant', 'My child', '/family'),
  comingLater('/claim-record', 'Reprendre mon dossier', 'Take over my record'),
];
