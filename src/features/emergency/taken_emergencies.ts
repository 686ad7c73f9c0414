import { type QueryClient, useQuery, useQueryClient } from '@tanstack/react-query';
import { useEffect } from 'react';
import type { WorklistItem } from '../../core/account/professional_worklist';
import { contentKey } from '../../core/backend/same_content';
import { userIdOrNull } from '../../core/backend/stored_session';
import { writeCachedSnapshot } from '../../core/offline/kept_copy';
import { allergiesProvider } from '../../core/patient/known_allergies';
import { usePickLocalized } from '../../core/text/language';
import { findRequesterConversation } from './emergency_conversation';
import { copyName, type TakenEmergency, takenProvider } from './kept_taken';

function changeTaken(holders: QueryClient, change: (taken: TakenEmergency[]) => TakenEmergency[]): void {
  const taken = holders.setQueryData(takenProvider.queryKey, (before) => before && change(before));
  const owner = userIdOrNull();
  if (taken && owner) void writeCachedSnapshot(copyName, owner, taken).catch(() => {});
}

export const noteAbout = (holders: QueryClient, itemId: string, known: Partial<TakenEmergency>): void =>
  changeTaken(holders, (taken) =>
    taken.map((each) => (each.itemId === itemId ? { ...each, ...known } : each)),
  );

/** For what she knows the end of. */
export function forgetTaken(holders: QueryClient, itemId: string): void {
  changeTaken(holders, (taken) => taken.filter((item) => item.itemId !== itemId));
  // A hospital may send the person back to her, who is then looked for again.
  holders.removeQueries({ queryKey: ['requester_conversation', itemId] });
}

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
      noteAbout(holders, itemId, {
        conversationId: found.id,
        requesterName: found.otherName ?? undefined,
      });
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

/** What somebody mustn't be given, also where the network ends. */
export function useKeptAllergies({ itemId, patientId }: WorklistItem) {
  const holders = useQueryClient();
  const isKept = useQuery(takenProvider).data?.some((each) => each.itemId === itemId);
  const allergies = useQuery({ ...allergiesProvider(patientId ?? ''), enabled: patientId != null });
  const { data } = allergies;
  useEffect(() => {
    if (isKept && data) noteAbout(holders, itemId, { allergies: data });
  }, [holders, itemId, isKept, data]);
  return allergies;
}

/** What changes about one that she has taken: whoever called may say that it is the child, and not herself. */
const factsOf = ({ detail, patientId, patientLabel }: WorklistItem): string =>
  contentKey([detail, patientId, patientLabel]);

/** Remembers what she has taken, and tells what of it isn't in her list any more. */
export function useTakenEmergencies(list: WorklistItem[] | undefined) {
  const holders = useQueryClient();
  const { data: taken = [], isSuccess } = useQuery(takenProvider);
  useEffect(() => {
    const known = new Map(taken.map((item) => [item.itemId, factsOf(item)]));
    const news = list?.filter(
      (item) => item.kind === 'EMERGENCY_IN_PROGRESS' && known.get(item.itemId) !== factsOf(item),
    );
    if (!isSuccess || !news?.length) return;
    changeTaken(holders, (before) => [
      ...before.map(({ allergies, ...each }) => {
        const now = { ...each, ...news.find(({ itemId }) => itemId === each.itemId) };
        return now.patientId === each.patientId ? { ...now, allergies } : now;
      }),
      ...news.filter(({ itemId }) => !known.has(itemId)),
    ]);
  }, [holders, list, taken, isSuccess]);
  const running = new Set(list?.map(({ itemId }) => itemId));
  return { taken, gone: list ? taken.filter(({ itemId }) => !running.has(itemId)) : [] };
}
