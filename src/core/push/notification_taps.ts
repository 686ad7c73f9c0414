import { onWorkerMessage } from '../platform/worker_messages';
import { forgetKeptForPage, keepForPage, readKeptForPage } from './kept_for_page';

/** What somebody wants who has tapped a notification, or one of its buttons. */
export interface NotificationTapIntent {
  action: 'open' | 'call_audio' | 'call_video';
  /** None for what isn't about a conversation; the notification centre tells more. */
  conversationId: string | null;
  /** What the notification said. */
  sentence?: string;
}

const address = '/tapped-notification';
/** Whoever has to sign in first still gets there within this time. */
const longestKept = 60_000;
/** The message by which the service worker tells one open page to look for it. */
export const notificationTapped = 'tuvela.notification_tapped';

export const keepNotificationTap = (intent: NotificationTapIntent): Promise<void> =>
  keepForPage(address, intent);

/** The last tap, once. */
export async function takeNotificationTap(): Promise<NotificationTapIntent | null> {
  const [intent] = await readKeptForPage<NotificationTapIntent>(address, longestKept);
  return intent && (await forgetKeptForPage(address)) ? intent : null;
}

export const onNotificationTap = (run: () => void): (() => void) =>
  onWorkerMessage((message) => {
    if (message === notificationTapped) run();
  });
