import { attachmentRequests, attachmentViews } from './attachments';
import { seedConversations } from './conversation_seeds';
import { conversationDecisions } from './decisions';
import { conversationProcedures } from './inbox';
import { seedLongLists } from './long_seeds';
import { messageProcedures } from './messages';
import { seedNotifications } from './notification_seeds';
import { notificationProcedures } from './notifications';
import { notificationViews } from './views';

export const connect = {
  procedures: [conversationProcedures, messageProcedures, notificationProcedures],
  views: [attachmentViews, notificationViews],
  requests: [attachmentRequests],
  decisions: [conversationDecisions],
  seeds: [seedConversations, seedLongLists, seedNotifications],
};
