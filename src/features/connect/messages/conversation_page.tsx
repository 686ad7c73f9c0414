import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useCallback, useEffect, useRef, useState } from 'react';
import IcOutlineLock from '~icons/ic/outline-lock';
import IcRoundCall from '~icons/ic/round-call';
import IcRoundVideocam from '~icons/ic/round-videocam';
import { AppError } from '../../../core/errors/app_error';
import { push } from '../../../core/navigation/page_stack';
import { useLanguage, usePickLocalized } from '../../../core/text/language';
import { IconButton } from '../../../core/ui/buttons/icon_button';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { ErrorBanner } from '../../../core/ui/facts/error_banner';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { WrongClockNote } from '../../../core/ui/facts/wrong_clock_note';
import { AppTopBar } from '../../../core/ui/pages/app_top_bar';
import { EmptyNote } from '../../../core/ui/pages/empty_note';
import { OfflineCopyBanner } from '../../../core/ui/pages/offline_copy_banner';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { Spinner } from '../../../core/ui/pages/spinner';
import { startCallFromConversation } from '../../calls/start_call';
import { ConversationHeader } from '../inbox/conversation_header';
import { inboxProvider } from '../inbox/inbox';
import type { ConversationMessage } from './connect_service';
import styles from './conversation_page.module.css';
import { openMessageActions } from './message_actions';
import { MessageComposer } from './message_composer';
import { MessageList } from './message_list';
import { PendingBubble } from './pending_bubble';
import { useConversation } from './use_conversation';

interface ConversationPageProps {
  conversationId: string;
}

/** The id can come from any link, and becomes part of the paths of files. */
const isId = (text: string): boolean => /^[A-Za-z0-9_-]+$/.test(text);

export function ConversationPage({ conversationId }: ConversationPageProps) {
  const pickLocalized = usePickLocalized();
  if (isId(conversationId)) return <OpenConversation conversationId={conversationId} />;
  return (
    <SimplePage title="Tuvela Connect">
      <EmptyNote>{pickLocalized('Conversation introuvable.', 'Conversation not found.')}</EmptyNote>
    </SimplePage>
  );
}

function OpenConversation({ conversationId }: ConversationPageProps) {
  const pickLocalized = usePickLocalized();
  const language = useLanguage();
  const holders = useQueryClient();
  const conversation = useConversation(conversationId);
  const { groups, pending, isForbidden, failure, flushFromConversation } = conversation;

  const { data: inbox } = useQuery(inboxProvider);
  const isClosed =
    inbox?.data.find(({ id }) => id === conversationId)?.isClosed ||
    pending.some(({ rejectedCode }) => rejectedCode === 'CONVERSATION_CLOSED');

  const isShown = useRef(false);
  useEffect(() => {
    isShown.current = true;
    return () => {
      isShown.current = false;
    };
  }, []);
  const [calling, setCalling] = useState<'audio' | 'video' | null>(null);
  const call = useCallback(
    async (video: boolean) => {
      setCalling(video ? 'video' : 'audio');
      await startCallFromConversation(conversationId, video, () => isShown.current);
      setCalling(null);
    },
    [conversationId],
  );
  const canCall = !isForbidden && !isClosed && !calling;
  const openActions = useCallback(
    (message: ConversationMessage, mine: boolean) =>
      void openMessageActions(holders, conversationId, message, mine),
    [holders, conversationId],
  );

  const list = useRef<HTMLElement>(null);
  const showNewest = () => list.current?.scrollTo({ top: 0 });
  return (
    <>
      <AppTopBar
        title={<ConversationHeader conversationId={conversationId} />}
        icons={
          <>
            <IconButton
              label={pickLocalized('Appel audio', 'Audio call')}
              icon={calling === 'audio' ? <Spinner /> : <IcRoundCall />}
              disabled={!canCall}
              onPress={() => call(false)}
            />
            <IconButton
              label={pickLocalized('Appel vidéo', 'Video call')}
              icon={calling === 'video' ? <Spinner /> : <IcRoundVideocam />}
              disabled={!canCall}
              onPress={() => call(true)}
            />
          </>
        }
      />
      <WrongClockNote />
      <MessageList
        ref={list}
        groups={groups}
        older={conversation.hasMore ? conversation.older : null}
        onMessage={openActions}
        onCall={canCall ? call : null}
      >
        {conversation.isComing && (
          <div className={styles.coming}>
            <Spinner label={pickLocalized('Chargement…', 'Loading…')} />
          </div>
        )}
        <OfflineCopyBanner savedAt={conversation.savedAt} busy={false} onRetry={conversation.readNow} />
        {pending.map((message) => (
          <PendingBubble key={message.clientId} pending={message} onRetry={flushFromConversation} />
        ))}
      </MessageList>
      {failure && (
        <div className={styles.failure}>
          <ErrorBanner
            message={
              isForbidden
                ? pickLocalized(
                    "Vous n'avez plus accès à cette conversation (relation ou consentement terminé).",
                    'You no longer have access to this conversation (relationship or consent ended).',
                  )
                : failure.messageIn(language)
            }
          />
        </div>
      )}
      {isClosed && !failure && (
        <div className={styles.failure}>
          <InfoNote icon={<IcOutlineLock />} tone="orange">
            {new AppError('conversationClosed', null).messageIn(language)}{' '}
            <TextButton
              label={pickLocalized('Nouvelle conversation', 'New conversation')}
              onPress={() => push('/connect-new')}
            />
          </InfoNote>
        </div>
      )}
      <MessageComposer
        conversationId={conversationId}
        disabled={isForbidden || isClosed}
        onSend={(text) => conversation.sendComposerText(text).then(showNewest)}
        onSendVoice={(note) => conversation.sendVoiceNote(note).then(showNewest)}
        onSendPicture={(picture) => conversation.sendPicture(picture).then(showNewest)}
      />
    </>
  );
}
