import { attachmentRequests, attachmentViews } from './attachments';
import { messageBuckets } from './buckets';
import { conferenceProcedures } from './conferences';
import { seedConversations } from './conversation_seeds';
import { conversationDecisions } from './decisions';
import { conversationProcedures } from './inbox';
import { seedLongLists } from './long_seeds';
import { messageProcedures } from './messages';
import { seedNotifications } from './notification_seeds';
import { notificationProcedures } from './notifications';
import { pushProcedures, pushRequests } from './push_answers';
import { notificationViews } from './views';

export const connect = {
  procedures: [
    conversationProcedures,
    conferenceProcedures,
    messageProcedures,
    notificationProcedures,
    pushProcedures,
  ],
  views: [attachmentViews, notificationViews],
  requests: [attachmentRequests, pushRequests],
  decisions: [conversationDecisions],
  seeds: [seedConversations, seedLongLists, seedNotifications],
  buckets: [messageBuckets],
};
