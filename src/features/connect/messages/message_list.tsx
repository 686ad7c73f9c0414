import { Fragment, memo, type ReactNode, type Ref, useDeferredValue } from 'react';
import IcRoundCall from '~icons/ic/round-call';
import IcRoundVideocam from '~icons/ic/round-videocam';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { IconButton } from '../../../core/ui/buttons/icon_button';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { PictureButton } from './attachments/picture_button';
import { VoiceNotePlayer } from './attachments/voice_note_player';
import type { ConversationMessage } from './connect_service';
import type { CallItem, MessageItem, TimelineGroup } from './conversation_timeline';
import { DaySeparatorPill } from './day_separator_pill';
import { DeliveryStateIcon } from './delivery_state_icon';
import { LastCallLine } from './last_call_line';
import { MessageBubble } from './message_bubble';
import styles from './message_list.module.css';

/** These stay the same for as long as the page is open, so that only groups that have changed are drawn again. */
export interface MessageListActions {
  onMessage: (message: ConversationMessage, mine: boolean) => void;
  /** Null while nobody can be called. */
  onCall: ((video: boolean) => void) | null;
}

interface MessageListProps extends MessageListActions {
  groups: readonly TimelineGroup[];
  /** Null when the conversation begins with what is shown. */
  older: { isLoading: boolean; load: () => void } | null;
  /** What stands after the last message. */
  children: ReactNode;
  ref: Ref<HTMLElement>;
}

const groupsAtFirst = 2;

/**
 * The newest messages stand at the bottom, where the box begins: so the browser itself keeps the reader's place, whatever
 * comes before or after it.
 */
export function MessageList({ groups, older, children, ref, ...actions }: MessageListProps) {
  const pickLocalized = usePickLocalized();
  // A long conversation opens with its end; the rest follows without keeping anybody waiting.
  const isComplete = useDeferredValue(true, false);
  const shown = isComplete ? groups : groups.slice(-groupsAtFirst);
  return (
    <main ref={ref} className={styles.box}>
      <div className={styles.messages}>
        {older && (
          <div className={styles.older}>
            <TextButton
              label={pickLocalized('Afficher plus', 'Show more')}
              busy={older.isLoading}
              onPress={older.load}
            />
          </div>
        )}
        {shown.map((group) => (
          <MessageGroup key={group.key} group={group} {...actions} />
        ))}
        {children}
      </div>
    </main>
  );
}

const MessageGroup = memo(({ group, ...actions }: MessageListActions & { group: TimelineGroup }) => {
  const format = useFormat();
  return (
    <div className={styles.group}>
      {group.items.map((item) => (
        // The browser holds on to a message, above which its day may come to stand with the older ones.
        <Fragment key={item.key}>
          {item.opensDay && <DaySeparatorPill text={format.dayTitle(new Date(item.at))} />}
          {'call' in item ? <CallRow item={item} {...actions} /> : <MessageRow item={item} {...actions} />}
        </Fragment>
      ))}
    </div>
  );
});

function MessageRow({ item, onMessage }: MessageListActions & { item: MessageItem }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const { message, state, sender, voice } = item;
  const isPicture = message.messageType === 'FILE' && message.body === '' && !message.withdrawn;
  const text = () => {
    if (message.withdrawn) return pickLocalized('Message retiré', 'Message withdrawn');
    if (message.messageType === 'VOICE') return pickLocalized('Message vocal', 'Voice message');
    return message.body;
  };
  return (
    <MessageBubble
      mine={state != null}
      sender={sender}
      text={text()}
      content={
        isPicture ? <PictureButton messageId={message.id} /> : voice && <VoiceNotePlayer attachment={voice} />
      }
      italic={message.withdrawn}
      footer={
        <>
          {format.time(new Date(item.at))}
          {message.edited && ` · ${pickLocalized('modifié', 'edited')}`}
          {state && <DeliveryStateIcon state={state} />}
        </>
      }
      action={
        message.withdrawn
          ? undefined
          : {
              label: `${pickLocalized('Actions du message', 'Message actions')}, ${format.time(new Date(item.at))}`,
              onPress: () => onMessage(message, state != null),
            }
      }
    />
  );
}

function CallRow({ item: { call, at }, onCall }: MessageListActions & { item: CallItem }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const isVideo = call.type === 'VIDEO';
  return (
    <div className={styles.call}>
      <LastCallLine call={call} seconds={call.seconds} />
      <span className={styles.time}>{format.time(new Date(at))}</span>
      <IconButton
        label={pickLocalized('Rappeler', 'Call back')}
        icon={isVideo ? <IcRoundVideocam /> : <IcRoundCall />}
        disabled={!onCall}
        onPress={() => onCall?.(isVideo)}
      />
    </div>
  );
}
