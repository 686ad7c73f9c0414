import { useMutation, useQuery, useQueryClient } from '@tanstack/react-query';
import { useCallback, useEffect, useEffectEvent, useState } from 'react';
import { signedInUserId } from '../../../core/backend/stored_session';
import { toAppError } from '../../../core/errors/app_error';
import { arePagesCovered, onPagesUncovered } from '../../../core/navigation/back_guards';
import { showErrorSnack } from '../../../core/navigation/snack';
import { isInSight, onResume } from '../../../core/platform/app_lifecycle';
import type { RecordedSound } from '../../../core/platform/sound_recorder';
import { cancelMessageNotification } from '../../../core/push/message_notifications';
import { messageTickProvider, openConversationProvider } from '../../../core/push/message_tick';
import { pickIn, useLanguage } from '../../../core/text/language';
import { useSettled } from '../../../core/ui/buttons/use_settled';
import { conversationCallsProvider } from '../../calls/conversation_calls';
import { inboxProvider } from '../inbox/inbox';
import { PictureOutbox } from './attachments/picture_outbox';
import { ConnectOutbox } from './connect_outbox';
import {
  conversationCopyProvider,
  conversationProvider,
  loadOlderMessages,
  pendingMessagesProvider,
} from './conversation';
import { type Conversation, conversationTimeline } from './conversation_timeline';
import { isWithOtherParent, otherSenders, senderLabels, senderNamesProvider } from './sender_names';

const none: never[] = [];

const pollInterval = 3_000;
/** With a copy at hand nobody waits longer for a line that may hang. */
const longestWait = 5_000;
/** By then the lock lies over the page, if there is one. */
const lockDelay = 500;

/** Whoever has written is told what was read: that is true only of what somebody could see. */
const isSeen = (): boolean => isInSight() && !arePagesCovered();

/** Reads now and every few seconds, and at once when the page can be seen again. */
function pollWhileSeen(read: () => void): () => void {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const readAfter = (pause: number) => {
    clearTimeout(timer);
    timer = setTimeout(() => {
      read();
      readAfter(pollInterval);
    }, pause);
  };
  read();
  readAfter(pollInterval);
  const ends = [onResume(() => readAfter(lockDelay)), onPagesUncovered(read)];
  return () => {
    clearTimeout(timer);
    for (const end of ends) end();
  };
}

/** One conversation as its page shows it: what has been read, what waits to be sent, and what can be done. */
export function useConversation(conversationId: string) {
  const holders = useQueryClient();
  const language = useLanguage();
  const [userId] = useState(signedInUserId);
  const { data: waiting = none } = useQuery(pendingMessagesProvider(conversationId));
  const { data: calls = none } = useQuery(conversationCallsProvider(conversationId));
  const { data: isFamily = false } = useQuery({
    ...inboxProvider,
    select: ({ data: rows }) => rows.some((row) => row.id === conversationId && isWithOtherParent(row)),
  });
  const { data: hasSeveral = false } = useQuery({
    ...conversationProvider(conversationId),
    select: (read) => otherSenders(read, userId).length > 1,
  });
  const isGroup = isFamily || hasSeveral;
  const { data: names } = useQuery({ ...senderNamesProvider(conversationId), enabled: isGroup });
  const show = useCallback(
    (read: Conversation) => ({
      groups: conversationTimeline(
        read,
        calls,
        waiting,
        userId,
        isGroup ? senderLabels(pickIn(language), otherSenders(read, userId), names?.data) : {},
      ),
      // What has been sent stands there until the list holds it.
      pending: waiting.filter(({ messageId }) => !read.messages.some(({ id }) => id === messageId)),
      hasMore: read.hasMore && read.messages.length > 0,
    }),
    [calls, waiting, userId, isGroup, names, language],
  );
  const { data, error, dataUpdatedAt, refetch } = useQuery({
    ...conversationProvider(conversationId),
    select: show,
  });
  const hasNothing = dataUpdatedAt === 0;
  const isSlow = useSettled(longestWait);
  const { data: copy } = useQuery({
    ...conversationCopyProvider(conversationId),
    enabled: hasNothing && (isSlow || error != null),
  });
  const older = useMutation({ mutationFn: () => loadOlderMessages(holders, conversationId) });

  /** When the reader last asked for the messages; a poll that fails says nothing. */
  const [askedAt, setAskedAt] = useState(Date.now);
  const readNow = async () => {
    // What was sent may have arrived long after she has left: then nobody reads the answers to it.
    if (!isSeen() || openConversationProvider.getState().id !== conversationId) return;
    setAskedAt(Date.now());
    // What an earlier read misses comes with the next one.
    await refetch({ cancelRefetch: false });
  };
  const flushFromConversation = async () => {
    if ((await ConnectOutbox.flush().catch(() => 0)) > 0) await readNow();
  };

  const flushNow = useEffectEvent(flushFromConversation);
  const refreshConversationSilently = useEffectEvent(() => {
    if (!isSeen()) return;
    void refetch({ cancelRefetch: false });
    void cancelMessageNotification(conversationId).catch(() => {});
  });
  useEffect(() => {
    openConversationProvider.setState({ id: conversationId });
    const reloadPendingEntries = () => holders.invalidateQueries(pendingMessagesProvider(conversationId));
    const read = () => refreshConversationSilently();
    const ends = [
      pollWhileSeen(read),
      messageTickProvider.subscribe(read),
      ConnectOutbox.onChange(reloadPendingEntries),
    ];
    void reloadPendingEntries();
    void flushNow();
    return () => {
      for (const end of ends) end();
      if (openConversationProvider.getState().id === conversationId) {
        openConversationProvider.setState({ id: null });
      }
    };
  }, [holders, conversationId]);

  const send = async (enqueue: () => Promise<unknown>) => {
    setAskedAt(0);
    await enqueue();
    await holders.invalidateQueries(pendingMessagesProvider(conversationId));
    void flushFromConversation();
  };

  const failure = error && toAppError(error);
  const isForbidden = failure?.kind === 'forbidden';
  const olderFailure = older.submittedAt > dataUpdatedAt ? older.error : null;
  const shownCopy = hasNothing && !isForbidden && copy ? copy : null;
  return {
    ...(shownCopy ? show(shownCopy.data) : data),
    /** When the phone's copy was made that stands there instead of an answer. */
    savedAt: shownCopy?.savedAt ?? null,
    /** Nothing has been read yet, and nothing has failed. */
    isComing: hasNothing && !failure && !shownCopy,
    isForbidden,
    failure: shownCopy
      ? null
      : isForbidden || askedAt > dataUpdatedAt
        ? failure
        : olderFailure && toAppError(olderFailure),
    older: { isLoading: older.isPending, load: () => older.mutate() },
    flushFromConversation,
    readNow,

    /** These answer once the message is safe on this phone. */
    sendComposerText: (text: string) => send(() => ConnectOutbox.enqueueText(conversationId, text)),
    sendVoiceNote: ({ file, duration }: RecordedSound) =>
      send(() => ConnectOutbox.enqueueVoice(conversationId, file, duration)),
    async sendPicture(picture: Blob): Promise<void> {
      await PictureOutbox.keep(conversationId, picture);
      void PictureOutbox.flush().then(readNow, showErrorSnack);
    },
  };
}
