import { seedConversations } from './conversation_seeds';
import { messageProcedures } from './messages';
import { seedNotifications } from './notification_seeds';
import { notificationProcedures } from './notifications';
import { notificationViews } from './views';

export const connect = {
  procedures: [messageProcedures, notificationProcedures],
  views: [notificationViews],

  seeds: [seedConversations, seedNotifications],
};
