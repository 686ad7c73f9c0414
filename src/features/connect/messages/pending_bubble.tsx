import { toAppError } from '../../../core/errors/app_error';
import { Refusal } from '../../../core/errors/refusal';
import { showErrorSnack } from '../../../core/navigation/snack';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { wordingText } from '../../../core/text/wording';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { formatClipDuration } from './clip_duration';
import { ConnectOutbox, type PendingMessage } from './connect_outbox';
import { DeliveryStateIcon } from './delivery_state_icon';
import { MessageBubble } from './message_bubble';
import styles from './pending_bubble.module.css';

interface PendingBubbleProps {
  pending: PendingMessage;
  onRetry: () => void;
}

/** A message of the reader's own that the list of the conversation doesn't hold yet. */
export function PendingBubble({ pending, onRetry }: PendingBubbleProps) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const isRejected = pending.rejectedCode != null;
  const isHeldUp = ConnectOutbox.failures((failures) => pending.clientId in failures);
  const isWaiting = !isRejected && isHeldUp;
  const text =
    pending.kind === 'voice'
      ? `${pickLocalized('Message vocal', 'Voice message')} · ${formatClipDuration(pending.durationMs ?? 0)}`
      : pending.body;
  if (pending.messageId != null) {
    const time = format.time(pending.createdAt);
    return (
      <MessageBubble
        mine
        text={text}
        footer={
          <>
            {time} <DeliveryStateIcon state="sent" />
          </>
        }
      />
    );
  }

  const state = () => {
    if (isRejected) {
      const refused = pickLocalized('Refusé par le serveur : non envoyé', 'Refused by the server: not sent');
      const why = toAppError(new Refusal(pending.rejectedCode ?? ''));
      return why.kind === 'generic' ? refused : `${refused}. ${wordingText(pickLocalized, why.sentence)}`;
    }
    if (!isWaiting) return pickLocalized('Envoi…', 'Sending…');
    return pickLocalized(
      'En attente de réseau : sera envoyé automatiquement',
      'Waiting for network: will be sent automatically',
    );
  };
  return (
    <div className={styles.pending}>
      <MessageBubble
        mine
        text={text}
        footer={
          <>
            {state()} <DeliveryStateIcon state={isRejected || isWaiting ? 'failed' : 'local'} />
          </>
        }
      />
      {(isRejected || isWaiting) && (
        <div className={styles.actions}>
          {isWaiting && <TextButton label={pickLocalized('Réessayer', 'Try again')} onPress={onRetry} />}
          <TextButton
            label={pickLocalized('Supprimer', 'Delete')}
            onPress={() => ConnectOutbox.discard(pending.clientId).catch(showErrorSnack)}
          />
        </div>
      )}
    </div>
  );
}
