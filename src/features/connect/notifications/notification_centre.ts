import { type InfiniteData, infiniteQueryOptions, useMutation, useQueryClient } from '@tanstack/react-query';
import { showErrorSnack } from '../../../core/navigation/snack';
import { isShort } from '../../../core/state/newest_page';
import {
  listTold,
  type NotificationRow,
  NotificationService,
  pageSize,
  type ToldNotification,
  unreadNotifications,
} from './notification_service';

type Pages = InfiniteData<ToldNotification[], NotificationRow | null>;

/** All notifications, the newest first, as far as somebody has scrolled. */
export const notificationsProvider = infiniteQueryOptions({
  queryKey: ['notifications'],
  queryFn: ({ client, pageParam }) => listTold(client, { before: pageParam ?? undefined }),
  initialPageParam: null as NotificationRow | null,
  getNextPageParam: (page) => (page.length === pageSize ? page.at(-1) : undefined),
  staleTime: 0,
  refetchOnMount: isShort,
});

/** What the notification centre does with them. */
export function useNotificationActions() {
  const holders = useQueryClient();

  const change = (update: (pages: Pages) => Pages) =>
    holders.setQueryData(notificationsProvider.queryKey, (pages) => pages && update(pages));

  const showAsRead = (isMeant: (row: NotificationRow) => boolean) => {
    change(({ pages, pageParams }) => ({
      pages: pages.map((rows) => rows.map((row) => (isMeant(row) ? { ...row, read: true } : row))),
      pageParams,
    }));
    return holders.invalidateQueries(unreadNotifications);
  };

  const { mutate: markRead } = useMutation({
    mutationFn: (rows: readonly NotificationRow[]) =>
      Promise.all(rows.filter(({ read }) => !read).map(({ id }) => NotificationService.markRead(id))),
    onSuccess: (_answer, rows) => showAsRead(({ id }) => rows.some((row) => row.id === id)),
  });
  const markAllNotificationsRead = useMutation({
    mutationFn: NotificationService.markAllRead,
    onSuccess: () => showAsRead(() => true),
    onError: showErrorSnack,
  });
  return { markRead, markAllNotificationsRead };
}
