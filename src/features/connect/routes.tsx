import { lazyPage } from '../../core/navigation/lazy_page';
import { type Route, route } from '../../core/navigation/route';
import { comingLater } from '../../core/ui/pages/coming_page';

const notificationCentre = lazyPage(
  async () => (await import('./notifications/notification_centre_page')).NotificationCentrePage,
);

export const connectRoutes: Route[] = [
  comingLater('/connect', 'Messages', 'Messages'),
  comingLater('/connect/:id', 'Conversation', 'Conversation'),
  comingLater('/connect-new', 'Nouvelle conversation', 'New conversation'),
  comingLater('/call/:id', 'Appel', 'Call'),
  comingLater('/case-conferences', 'Concertation', 'Case conferences'),
  comingLater('/conference-consents', 'Accords de concertation', 'Conference consents'),
  route('/notifications', () => notificationCentre({})),
];
