import { ringingTime } from '../../../contract/calls';
import type { PushPayload } from '../../../contract/connect/push';
import { closeNotification } from '../platform/shown_notifications';
import { type RingingCall, tuvelaBackgroundMessage } from './background_push';
import { followLocalPushes } from './local_push_worker';
import { type MessageNotificationPayload, sendNotificationReply } from './message_notifications';
import { keepNotificationTap, type NotificationTapIntent, notificationTapped } from './notification_taps';
import { ongoingCallTag, returnToCall } from './ongoing_call';
import { callAnswered, callTagOf, fetchActiveSystemCalls, keepAnsweredCall } from './system_calls';

/** How long an open page may take to refuse a call before it is woken. */
const longestSleep = 2_000;

const pause = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds));

/** What the service worker does about push messages and their notifications. */
export function answerPushes(worker: ServiceWorkerGlobalScope): void {
  const receive = (payload: PushPayload) => receivePush(worker, payload);
  worker.addEventListener('push', (event) => event.waitUntil(receive(event.data?.json() ?? {})));
  worker.addEventListener('notificationclick', (event) => event.waitUntil(answerTap(worker, event)));
  worker.addEventListener('message', (event) => {
    const { ringing } = event.data ?? {};
    if (ringing) event.waitUntil(pause(ringingTime).then(() => closeNotification(callTagOf(ringing))));
  });
  if (import.meta.env.MODE === 'sandbox') followLocalPushes(worker, receive);
}

/** The application's pages; a local backend has others at the same address. */
const openPages = async ({ clients }: ServiceWorkerGlobalScope) =>
  (await clients.matchAll({ type: 'window', includeUncontrolled: true })).filter(
    ({ url }) => new URL(url).pathname === '/',
  );

/** Whoever has the application before her eyes is told there, everybody else by a notification. */
async function receivePush(worker: ServiceWorkerGlobalScope, payload: PushPayload): Promise<void> {
  const seen = (await openPages(worker)).filter(({ visibilityState }) => visibilityState === 'visible');
  for (const page of seen) page.postMessage({ push: payload });
  if (seen.length > 0) return;
  await tuvelaBackgroundMessage(payload);
  const { kind, call_id: ringing } = payload.data ?? {};
  // As a part of this event, browsers would take the end of the ringing for a push message that showed nothing.
  if (kind === 'CALL_INCOMING' && ringing) worker.registration.active?.postMessage({ ringing });
}

async function answerTap(worker: ServiceWorkerGlobalScope, event: NotificationEvent): Promise<void> {
  const { action, notification } = event;
  const about: Partial<RingingCall & MessageNotificationPayload> = notification.data ?? {};
  const { reply } = event as { reply?: string | null };
  // Where a browser opens no field for it, the conversation has one.
  if (action === 'reply' && typeof reply === 'string') {
    return sendNotificationReply(about as MessageNotificationPayload, reply);
  }
  // It stays as long as its call.
  if (notification.tag === ongoingCallTag) return showApplication(worker, '/', returnToCall);
  notification.close();
  if (about.callId) return answerCall(worker, about as RingingCall, action);
  const intent: NotificationTapIntent = {
    action: action === 'call_audio' || action === 'call_video' ? action : 'open',
    conversationId: about.conv ?? null,
    sentence: notification.body,
  };
  await keepNotificationTap(intent);
  const location = about.conv ? `/connect/${encodeURIComponent(about.conv)}` : '/notifications';
  await showApplication(worker, location, notificationTapped);
}

async function answerCall(
  worker: ServiceWorkerGlobalScope,
  { callId: id, video }: RingingCall,
  action: string,
): Promise<void> {
  const isRefused = action === 'decline';
  if (isRefused || action === 'accept') await keepAnsweredCall({ id, video, isAccepted: !isRefused });
  if (isRefused) {
    // Only a page has the session with which a call is refused. It needn't come to the front for that.
    const pages = await openPages(worker);
    for (const page of pages.slice(0, 1)) page.postMessage(callAnswered);
    if (pages.length > 0) await pause(longestSleep);
    if (!(await fetchActiveSystemCalls()).some((call) => call.id === id)) return;
  }
  await showApplication(worker, '/', callAnswered);
}

/** Brings the application to the front, and tells it to look for what was chosen. */
async function showApplication(
  worker: ServiceWorkerGlobalScope,
  location: string,
  message: string,
): Promise<void> {
  const pages = await openPages(worker);
  const page = pages.find(({ visibilityState }) => visibilityState === 'visible') ?? pages[0];
  const shown = await page?.focus().catch(() => null);
  if (shown) shown.postMessage(message);
  else await worker.clients.openWindow(`/#${location}`);
}
