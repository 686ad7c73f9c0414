import type { Route } from '../../core/navigation/route';
import { comingLater } from '../../core/ui/coming_page';

export const connectRoutes: Route[] = [
  comingLater('/connect', 'Messages', 'Messages'),
  comingLater('/connect/:id', 'Conversation', 'Conversation'),
  comingLater('/connect-new', 'Nouvelle conversation', 'New conversation'),
  comingLater('/call/:id', 'Appel', 'Call'),
  comingLater('/case-conferences', 'Concertation', 'Case conferences'),
  comingLater('/conference-consents', 'Accords de concertation', 'Conference consents'),
  comingLater('/notifications', 'Notifications', 'Notifications'),
];
