import { closeNotification, showNotification } from '../platform/shown_notifications';
import { onWorkerMessage } from '../platform/worker_messages';

/** The notification that leads back to the call that goes on; there is one at most. */
export const ongoingCallTag = 'ongoing-call';

/** The message by which the service worker tells the page with the call that somebody wants to see it. */
export const returnToCall = 'tuvela.return_to_call';

export const startOngoingCallNotification = (title: string, body: string): Promise<boolean> =>
  showNotification(title, { body, tag: ongoingCallTag, silent: true, requireInteraction: true }).catch(
    () => false,
  );

export const stopOngoingCallNotification = (): Promise<void> =>
  closeNotification(ongoingCallTag).catch(() => {});

/** Runs when the notification has been touched, until the answer is called. */
export const onReturnToCall = (run: () => void): (() => void) =>
  onWorkerMessage((message) => {
    if (message === returnToCall) run();
  });
