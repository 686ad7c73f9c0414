import { type QueryClient, queryOptions } from '@tanstack/react-query';
import type { NotificationCategory } from '../../../../contract/connect/notification_category';
import type { NotificationTableRow } from '../../../../contract/connect/notifications';
import { callAppRpc, readBackendClient } from '../../../core/backend/backend';
import type { JsonMap } from '../../../core/backend/json_map';
import type { PageLocation } from '../../../core/navigation/paths';
import { keptCopy, onlyOne } from '../../../core/offline/kept_copy';
import { serverNow } from '../../../core/state/server_clock';
import type { Wording } from '../../../core/text/wording';

export interface NotificationRow {
  id: string;
  category: string;
  priority: string;
  titleKey: string;
  payload: JsonMap;
  /** The instant as it was received: rounded, it would skip or repeat rows where the next page begins. */
  createdAt: string;
  read: boolean;
}

/** The last row that is known; the page after it holds what is older. */
type Cursor = Pick<NotificationRow, 'createdAt' | 'id'>;

export const pageSize = 50;

interface Wanted {
  before?: Cursor | undefined;
  limit?: number;
  /** Only what she hasn't read. */
  unread?: boolean;
  /** Beside that what she was told lately of this kind, read or not. */
  orLately?: NotificationCategory;
  urgent?: boolean;
}

/** For so long, in milliseconds. */
const lately = 7 * 86_400_000;

const readRow = (row: NotificationTableRow): NotificationRow => ({
  id: row.id,
  category: row.category,
  priority: row.priority ?? 'normal',
  titleKey: row.title_key,
  payload: row.payload ?? {},
  createdAt: row.created_at,
  read: row.read_at != null,
});

const highPriorities: readonly string[] = ['urgent', 'critical'];

export const isHighPriority = ({ priority }: NotificationRow): boolean => highPriorities.includes(priority);

export const NotificationService = {
  /** The newest notifications, or those older than the given one. */
  async list({
    before,
    limit = pageSize,
    unread = false,
    orLately,
    urgent = false,
  }: Wanted = {}): Promise<NotificationRow[]> {
    const { rest } = await readBackendClient();
    let query = rest
      .from('notifications')
      .select('id, category, priority, title_key, payload, created_at, read_at');
    if (unread && orLately) {
      const since = new Date(serverNow().getTime() - lately).toISOString();
      query = query.or(`read_at.is.null,and(category.eq.${orLately},created_at.gt."${since}")`);
    } else if (unread) query = query.is('read_at', null);
    if (urgent) query = query.in('priority', highPriorities);
    if (before) {
      // What was sent in one go shares its instant.
      const { createdAt, id } = before;
      query = query.or(`created_at.lt."${createdAt}",and(created_at.eq."${createdAt}",id.lt."${id}")`);
    }
    const { data, error } = await query
      .order('created_at', { ascending: false })
      .order('id', { ascending: false })
      .limit(limit);
    if (error) throw error;
    return data.map(readRow);
  },
  markRead: (id: string) => callAppRpc('mark_notification_read', { p_id: id }),
  markAllRead: () => callAppRpc('mark_all_notifications_read'),
  unreadCount: () => callAppRpc('unread_notification_count'),
};

/** All that changes once a notification has come or was read. */
export const unreadNotifications = { queryKey: ['unread_notifications'] };

/** For the badge of the bell: no number is known before the first answer. */
export const unreadNotificationCountProvider = queryOptions({
  queryKey: [...unreadNotifications.queryKey, 'count'],
  queryFn: NotificationService.unreadCount,
});

/** With what it says to its reader, and where it leads her. */
export interface ToldNotification extends NotificationRow {
  text: Wording;
  /** One above the other; none where there is nothing to open. */
  locations: readonly PageLocation[];
}

/** All sentences together are a large file, which thus comes only once there is something to tell. */
export async function listTold(holders: QueryClient, wanted: Wanted): Promise<ToldNotification[]> {
  const rows = await NotificationService.list(wanted);
  if (rows.length === 0) return [];
  const { tellNotifications } = await import('./told_notifications');
  return tellNotifications(holders, rows);
}

export const latestNotificationsProvider = queryOptions({
  queryKey: ['latest_notifications'],
  queryFn: ({ client }) => listTold(client, { limit: 5 }),
});

/** What is urgent and hasn't been read yet. */
export const urgentNewsProvider = queryOptions({
  queryKey: [...unreadNotifications.queryKey, 'urgent'],
  queryFn: ({ client }) => listTold(client, { unread: true, urgent: true }),
});

/** The same for a family: neither that somebody has read of a child's danger ends it, nor that the network is gone. */
export const familyDangersProvider = queryOptions({
  queryKey: [...unreadNotifications.queryKey, 'family'],
  queryFn: (query) => {
    const wanted = { unread: true, orLately: 'MEASUREMENT_ALERT', urgent: true } as const;
    return keptCopy('dangers', () => listTold(query.client, wanted), onlyOne)(query);
  },
  select: ({ data }) => data,
});

async function loadNotificationDisplay(): Promise<boolean> {
  return (await callAppRpc('my_notification_display')).show_message_preview === true;
}

/** Whether push messages show what somebody has written, or only who. */
export const messagePreviewProvider = queryOptions({
  queryKey: ['my_notification_display'],
  queryFn: loadNotificationDisplay,
});
