import { QueryObserver } from '@tanstack/react-query';
import { currentHolders } from '../../core/account/holders';
import { pickLocalized } from '../../core/text/language';
import { placeText } from '../connect/messages/place_in_text';
import type { EmergencyAlert } from './emergency_alert';
import { findResponderConversation, writeToOther } from './emergency_conversation';
import { emergencyStatusProvider, isAwaited, isOver } from './emergency_service';

const followed = new Set<string>();
/** Each goes to somebody to whom nobody has written yet, so one waits for the other. */
let writing: Promise<unknown> = Promise.resolve();

/**
 * Writes to whoever takes the emergency where the person is, as soon as that is known, whatever page she reads
 * meanwhile. Its message has the alert's own identifier: sent again after a reload, it is still the same one.
 */
export function tellPlaceOnceTaken(alert: EmergencyAlert): void {
  const { result, position, clientEventId, earlierConversations } = alert;
  if (!result || !position || followed.has(clientEventId)) return;
  followed.add(clientEventId);
  const holders = currentHolders();
  let isSending = false;
  const send = async () => {
    const conversation = await findResponderConversation(earlierConversations);
    // The next reading of the status tries again.
    if (!conversation || currentHolders() !== holders) return;
    await writeToOther(conversation, placeText(pickLocalized, position), clientEventId);
    end();
  };
  // Also while the phone lies in a pocket.
  const observed = { ...emergencyStatusProvider(result.eventId), refetchIntervalInBackground: true };
  const end = new QueryObserver(holders, observed).subscribe(({ data }) => {
    const hasLeft = currentHolders() !== holders;
    if (hasLeft) followed.delete(clientEventId);
    if (hasLeft || isOver(data?.status)) end();
    else if (isAwaited(data?.status) && !isSending) {
      isSending = true;
      writing = writing
        .then(send)
        .catch(() => {})
        .finally(() => {
          isSending = false;
        });
    }
  });
}
