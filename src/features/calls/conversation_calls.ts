import { queryOptions } from '@tanstack/react-query';
import { callAppRpc } from '../../core/backend/backend';

const readEvery = 30_000;

export const allConversationCalls = { queryKey: ['conversation_calls'] };

export const conversationCallsProvider = (conversationId: string) =>
  queryOptions({
    queryKey: [...allConversationCalls.queryKey, conversationId],
    queryFn: async () => (await callAppRpc('conversation_calls', { p_conv: conversationId })) ?? [],
    refetchInterval: readEvery,
    gcTime: Number.POSITIVE_INFINITY,
    retry: false,
  });
