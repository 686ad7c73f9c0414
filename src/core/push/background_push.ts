import { ringingTime } from '../../../contract/calls';
import type { PushDataMessage, PushNotification, PushPayload } from '../../../contract/connect/push';
import { backendSettings } from '../backend/settings';
import { showNotification } from '../platform/shown_notifications';
import { showMessageNotification } from './message_notifications';
import { callTagOf, endSystemCallUi } from './system_calls';

/** How long the backend may take to hear that a call rings here, in milliseconds. */
const longestReport = 10_000;

/** What the notification of a call gives back when somebody answers it. */
export interface RingingCall {
  callId: string;
  video: boolean;
}

/**
 * Shows a push message while nobody sees the application. There is no session here, so that everything comes from the
 * message itself.
 */
export async function tuvelaBackgroundMessage({ data = {}, notification }: PushPayload): Promise<void> {
  switch (data.kind) {
    case 'CALL_INCOMING':
      await showIncomingCallScreen(data);
      await reportRinging(data);
      return;
    case 'MESSAGE':
      await showMessageNotification(data);
      return;
    case 'CALL_MISSED':
      if (data.call_id) await endSystemCallUi(data.call_id);
  }
  if (notification) await showPlainNotification(notification, data);
}

/** What the backend has worded itself. */
async function showPlainNotification({ title, body }: PushNotification, data: PushDataMessage) {
  await showNotification(title || 'Tuvela', { body, tag: data.notification_id });
}

async function showIncomingCallScreen(data: PushDataMessage): Promise<void> {
  const { call_id: callId, call_type, caller_name, locale } = data;
  if (!callId) return;
  const isEnglish = locale === 'en';
  const video = call_type === 'VIDEO';
  const call: RingingCall = { callId, video };
  const kind = isEnglish ? `${video ? 'Video' : 'Audio'} call` : `Appel ${video ? 'vidéo' : 'audio'}`;
  await showNotification(caller_name?.trim() || 'Tuvela', {
    body: kind,
    tag: callTagOf(callId),
    data: call,
    lang: isEnglish ? 'en' : 'fr',
    requireInteraction: true,
    vibrate: Array.from({ length: 2 * Math.floor(ringingTime / 2000) }, () => 1000),
    actions: [
      { action: 'accept', title: isEnglish ? 'Answer' : 'Répondre' },
      { action: 'decline', title: isEnglish ? 'Decline' : 'Refuser' },
    ],
  }).catch((failure) => console.debug(`Écran d'appel indisponible : ${failure}`));
}

/** Lets the caller know that the phone rings. */
async function reportRinging({ notification_id, ring_sig: sig }: PushDataMessage): Promise<void> {
  if (!notification_id || !sig) return;
  await fetch(`${backendSettings().serviceUrl}/calls/ringing`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify({ notification_id, sig }),
    signal: AbortSignal.timeout(longestReport),
  }).catch(() => {});
}
