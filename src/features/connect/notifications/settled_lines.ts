import type { QueryClient } from '@tanstack/react-query';
import type { NotificationTableRow } from '../../../../contract/connect/notifications';
import { readBackendClient } from '../../../core/backend/backend';
import {
  latestNotificationsProvider,
  NotificationService,
  unreadNotifications,
} from './notification_service';

type UnreadLine = Pick<NotificationTableRow, 'title_key' | 'payload'>;

/** Marks the lines of one category as read that have nothing left to tell. */
async function markLinesRead(
  holders: QueryClient,
  category: string,
  isSettled: (line: UnreadLine) => boolean,
): Promise<void> {
  const { rest } = await readBackendClient();
  const { data } = await rest
    .from('notifications')
    .select('id, title_key, payload')
    .eq('category', category)
    .is('read_at', null)
    .throwOnError();
  const lines = data.filter(isSettled);
  if (lines.length === 0) return;
  await Promise.all(lines.map(({ id }) => NotificationService.markRead(id)));
  void holders.invalidateQueries(unreadNotifications);
  void holders.invalidateQueries(latestNotificationsProvider);
}

/** Whoever has read a conversation has nothing left to learn from the lines that told her about it. */
export const markConversationLinesRead = (holders: QueryClient, conversationId: string): Promise<void> =>
  markLinesRead(holders, 'CONNECT_MESSAGE', ({ payload }) => payload?.conversation_id === conversationId);

/** Whoever has sent what her file lacked isn't asked for it any more. */
export const markFileLinesRead = (holders: QueryClient): Promise<void> =>
  markLinesRead(holders, 'AFFILIATION', ({ title_key }) => title_key === 'notifDocumentsRequested');

/** The same for a facility whose papers are sent one by one. */
export const markPaperLinesRead = (holders: QueryClient, facilityId: string): Promise<void> =>
  markLinesRead(
    holders,
    'FACILITY_ADMIN',
    ({ title_key, payload }) => title_key === 'notifDocumentsRequested' && payload?.org_id === facilityId,
  );
