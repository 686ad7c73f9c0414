import type { PushDataMessage, ReplyStatus } from '../../../contract/connect/push';
import { backendSettings } from '../backend/settings';
import {
  closeNotification,
  type NotificationButton,
  showNotification,
} from '../platform/shown_notifications';

/**
 * All messages of one conversation share one notification. The service worker, another tab and a later start must find
 * the same number for it.
 */
function notificationIdFor(conversationId: string): number {
  let hash = 0;
  for (let index = 0; index < conversationId.length; index++) {
    hash = (Math.imul(hash, 31) + conversationId.charCodeAt(index)) | 0;
  }
  return hash & 0x7fffffff;
}

const tagOf = (conversationId: string): string => String(notificationIdFor(conversationId));

/** For a conversation that is being read. */
export const cancelMessageNotification = (conversationId: string): Promise<void> =>
  closeNotification(tagOf(conversationId));

/** What the notification of a message gives back when somebody taps it or answers in it. */
export interface MessageNotificationPayload {
  conv: string;
  /** The notification's identifier and the signature for one reply, as they came. */
  nid: string | null;
  sig: string | null;
  name: string;
  en: boolean;
}

const longestReply = 20_000;
const resultShownFor = 8_000;

export async function showMessageNotification(data: PushDataMessage): Promise<void> {
  const { conversation_id: conv, notification_id: nid = null, reply_sig: sig = null } = data;
  if (!conv) return;
  const en = data.locale === 'en';
  const name = data.sender_name?.trim() || 'Tuvela';
  const payload: MessageNotificationPayload = { conv, nid, sig, name, en };
  const reply: NotificationButton = {
    action: 'reply',
    type: 'text',
    title: en ? 'Reply' : 'Répondre',
    placeholder: en ? 'Your reply' : 'Votre réponse',
  };
  const calls: NotificationButton[] = [
    { action: 'call_audio', title: en ? 'Call' : 'Appel audio' },
    { action: 'call_video', title: en ? 'Video' : 'Appel vidéo' },
  ];
  await showNotification(name, {
    body: data.body ?? (en ? 'New message' : 'Nouveau message'),
    tag: tagOf(conv),
    data: payload,
    lang: en ? 'en' : 'fr',
    renotify: true,
    actions: sig ? [reply, ...calls] : calls,
  }).catch((failure) => console.debug(`Notification de message impossible : ${failure}`));
}

/** Sends what somebody has written in the notification, and tells her there what has become of it. */
export async function sendNotificationReply(
  payload: MessageNotificationPayload,
  typed: string,
): Promise<void> {
  const { conv, nid, sig, name, en } = payload;
  const text = typed.trim();
  if (!text) return;
  const status = await postReply({ notification_id: nid, sig, text }).catch(() => 'FAILED' as const);
  await showNotification(name, {
    body: replyResult(status, text, en),
    tag: tagOf(conv),
    data: payload,
    lang: en ? 'en' : 'fr',
    silent: true,
  }).catch(() => {});
  if (status !== 'SENT') return;
  await new Promise((resolve) => setTimeout(resolve, resultShownFor));
  // The next message has taken its place, and stays.
  await closeNotification(tagOf(conv), ({ silent }) => silent === true);
}

async function postReply(reply: object): Promise<ReplyStatus> {
  const answer = await fetch(`${backendSettings().serviceUrl}/calls/reply`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify(reply),
    signal: AbortSignal.timeout(longestReply),
  });
  if (answer.status !== 200) throw new Error(`The reply was answered with ${answer.status}`);
  return (await answer.json()).status;
}

function replyResult(status: ReplyStatus | 'FAILED', text: string, en: boolean): string {
  switch (status) {
    case 'SENT':
      return en ? `Reply sent: ${text}` : `Réponse envoyée : ${text}`;
    case 'FORBIDDEN':
    case 'MFA_REQUIRED':
    case 'NOT_SIGNED_IN':
      return en
        ? 'Reply not sent: open Tuvela to reply.'
        : 'Réponse non envoyée : ouvrez Tuvela pour répondre.';
    default:
      return en
        ? 'Reply not sent (no connection?). Open Tuvela to try again.'
        : 'Réponse non envoyée (pas de connexion ?). Ouvrez Tuvela pour réessayer.';
  }
}
