import type { PushPayload } from '../../../contract/connect/push';
import { userIdOrNull } from '../backend/stored_session';
import { isOffline } from '../platform/network';
import { readPreference, writePreference } from '../state/preferences';

const tokenKey = 'tuvela.local_push_token';
const fetchEvery = 2_000;

let timer: ReturnType<typeof setInterval> | undefined;

/** Gives the messages to the service worker as the browser would; where none is installed, to the page itself. */
async function fetchPushes(token: string): Promise<void> {
  if (isOffline() || !userIdOrNull()) return;
  const waiting: PushPayload[] = await (await fetch(`/push/${token}`)).json();
  const worker = (await navigator.serviceWorker.getRegistration())?.active;
  for (const push of waiting) {
    if (worker) worker.postMessage({ localPush: push });
    else navigator.serviceWorker.dispatchEvent(new MessageEvent('message', { data: { push } }));
  }
}

/** Stands in for the push service: an open page fetches what the local backend has for this phone. */
export async function readDeviceToken(): Promise<string> {
  const token = readPreference(tokenKey) ?? crypto.randomUUID();
  writePreference(tokenKey, token);
  clearInterval(timer);
  timer = setInterval(() => fetchPushes(token).catch(() => {}), fetchEvery);
  return token;
}
