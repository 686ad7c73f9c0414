import { closeNotification } from '../platform/shown_notifications';

/**
 * All messages of one conversation share one notification. The service worker, another tab and a later start must find
 * the same number for it.
 */
export function notificationIdFor(conversationId: string): number {
  let hash = 0;
  for (let index = 0; index < conversationId.length; index++) {
    hash = (Math.imul(hash, 31) + conversationId.charCodeAt(index)) | 0;
  }
  return hash & 0x7fffffff;
}

/** For a conversation that is being read. */
export const cancelMessageNotification = (conversationId: string): Promise<void> =>
  closeNotification(String(notificationIdFor(conversationId)));
