import { lazyPage } from '../../core/navigation/lazy_page';
import { type Route, route } from '../../core/navigation/route';
import { whenIdle } from '../../core/platform/app_lifecycle';

const notificationCentre = lazyPage(
  async () => (await import('./notifications/notification_centre_page')).NotificationCentrePage,
);

const connectTab = lazyPage(async () => (await import('./inbox/connect_tab')).ConnectTab);
const conversation = lazyPage(async () => (await import('./messages/conversation_page')).ConversationPage);
const newConversation = lazyPage(
  async () => (await import('./new_conversation/new_conversation_page')).NewConversationPage,
);
const caseConferences = lazyPage(
  async () => (await import('./conferences/case_conferences_page')).CaseConferencesPage,
);
const conferenceConsents = lazyPage(
  async () => (await import('./conferences/conference_consents_page')).ConferenceConsentsPage,
);

export const connectRoutes: Route[] = [
  route('/connect', () => {
    // Whoever has no network later still opens a conversation and writes.
    whenIdle(conversation.loadAhead);
    return connectTab({});
  }),
  route(
    '/connect/:id',
    ({ params }) => {
      // A notification may have led here, and the way back leads to the list.
      whenIdle(connectTab.loadAhead);
      return conversation({ conversationId: params.id });
    },
    '/connect',
  ),
  route('/connect-new', () => newConversation({}), '/connect'),
  route('/case-conferences', () => caseConferences({})),
  route('/conference-consents', () => conferenceConsents({})),
  route('/notifications', () => notificationCentre({})),
];
