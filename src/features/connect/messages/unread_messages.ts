import { queryOptions, useQuery } from '@tanstack/react-query';
import { useEffect } from 'react';
import { callAppRpc } from '../../../core/backend/backend';
import { messageTickProvider } from '../../../core/push/message_tick';

/** The unread messages of all conversations; read again every 20 seconds while somebody sees the number. */
export const unreadMessageTotalProvider = queryOptions({
  queryKey: ['my_unread_total'],
  queryFn: async () => (await callAppRpc('my_unread_total')) ?? 0,
  refetchInterval: 20_000,
  retry: false,
});

/** The same, and at once when a message has come. */
export function useUnreadTotal(): number {
  const { data = 0, refetch } = useQuery(unreadMessageTotalProvider);
  useEffect(() => messageTickProvider.subscribe(() => void refetch()), [refetch]);
  return data;
}
