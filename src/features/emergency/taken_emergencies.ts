import { type QueryClient, queryOptions, useQuery, useQueryClient } from '@tanstack/react-query';
import { useEffect } from 'react';
import type { WorklistItem } from '../../core/account/professional_worklist';
import { userIdOrNull } from '../../core/backend/stored_session';
import { readCachedSnapshot, writeCachedSnapshot } from '../../core/offline/kept_copy';
import { usePickLocalized } from '../../core/text/language';
import { findRequesterConversation } from './emergency_conversation';

const copyName = 'taken';

interface TakenEmergency extends WorklistItem {
  /** With whoever has called for help, once it is clear which one it is. */
  conversationId?: string;
  /** Who that is. */
  requesterName?: string;
}

/** What a responder has taken: the phone may close the page while she is on her way. */
const takenProvider = queryOptions({
  queryKey: ['taken_emergencies'],
  async queryFn() {
    const copy = await readCachedSnapshot(copyName, userIdOrNull() ?? '').catch(() => null);
    const items = (copy?.data ?? []) as TakenEmergency[];
    return items.map((item) => ({ ...item, createdAt: new Date(item.createdAt) }));
  },
  staleTime: Number.POSITIVE_INFINITY,
  gcTime: Number.POSITIVE_INFINITY,
});

function changeTaken(holders: QueryClient, change: (taken: TakenEmergency[]) => TakenEmergency[]): void {
  const taken = holders.setQueryData(takenProvider.queryKey, (before) => before && change(before));
  const owner = userIdOrNull();
  if (taken && owner) void writeCachedSnapshot(copyName, owner, taken).catch(() => {});
}

/** For what she knows the end of. */
export const forgetTaken = (holders: QueryClient, itemId: string): void =>
  changeTaken(holders, (taken) => taken.filter((item) => item.itemId !== itemId));

/**
 * Finds the conversation with whoever has called for help. That is done as soon as an emergency is taken: nothing in a
 * conversation names it, and where several people wait for her nobody could tell any more who means whom.
 */
export function useRequesterConversation(
  item: WorklistItem,
  isOnlyOne: boolean,
): () => Promise<string | undefined> {
  const holders = useQueryClient();
  const { itemId } = item;
  const { data: taken } = useQuery(takenProvider);
  const find = async () => {
    const all = holders.getQueryData(takenProvider.queryKey) ?? [];
    const known = all.find((each) => each.itemId === itemId)?.conversationId;
    if (known) return known;
    const others = all.filter((each) => each.itemId !== itemId);
    const elsewhere = others.flatMap(({ conversationId }) => conversationId ?? []);
    const isClear = isOnlyOne || elsewhere.length === others.length;
    const found = await findRequesterConversation(item, isClear, elsewhere);
    if (found) {
      const known = { conversationId: found.id, requesterName: found.otherName ?? undefined };
      changeTaken(holders, (before) =>
        before.map((each) => (each.itemId === itemId ? { ...each, ...known } : each)),
      );
    }
    return found?.id;
  };
  useQuery({
    queryKey: ['requester_conversation', itemId],
    queryFn: async () => (await find()) ?? null,
    enabled: taken?.some((each) => each.itemId === itemId) ?? false,
    staleTime: Number.POSITIVE_INFINITY,
  });
  return find;
}

/** Names the people who wait for her; one whom nobody has identified, by whoever has raised the alert. */
export function useNameOf(): (item: WorklistItem) => string {
  const pickLocalized = usePickLocalized();
  const { data: taken } = useQuery(takenProvider);
  return ({ itemId, patientLabel }) => {
    const requester = taken?.find((each) => each.itemId === itemId)?.requesterName;
    const unidentified = requester
      ? pickLocalized(
          `Patient non identifié (alerte de ${requester})`,
          `Unidentified patient (alert from ${requester})`,
        )
      : pickLocalized('Patient non identifié', 'Unidentified patient');
    return patientLabel ?? unidentified;
  };
}

/** Remembers what she has taken, and answers what of it isn't in her list any more. */
export function useGoneEmergencies(list: WorklistItem[] | undefined): WorklistItem[] {
  const holders = useQueryClient();
  const { data: taken } = useQuery(takenProvider);
  useEffect(() => {
    const known = new Set(taken?.map(({ itemId }) => itemId));
    const added = list?.filter((item) => item.kind === 'EMERGENCY_IN_PROGRESS' && !known.has(item.itemId));
    if (taken && added?.length) changeTaken(holders, (before) => [...before, ...added]);
  }, [holders, list, taken]);
  const running = new Set(list?.map(({ itemId }) => itemId));
  return (list && taken?.filter(({ itemId }) => !running.has(itemId))) ?? [];
}
