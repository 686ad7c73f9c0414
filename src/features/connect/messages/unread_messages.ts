import { queryOptions } from '@tanstack/react-query';
import { callAppRpc } from '../../../core/backend/backend';

/** The unread messages of all conversations; read again every 20 seconds while somebody sees the number. */
export const unreadMessageTotalProvider = queryOptions({
  queryKey: ['my_unread_total'],
  queryFn: async () => (await callAppRpc('my_unread_total')) ?? 0,
  refetchInterval: 20_000,
  retry: false,
});
