/// <reference lib="webworker" />
import type { PushPayload } from '../../../contract/connect/push';

/** The local backend's push messages come by way of an open page; a real build has a push service instead. */
export function followLocalPushes(
  worker: ServiceWorkerGlobalScope,
  receive: (payload: PushPayload) => Promise<void>,
): void {
  worker.addEventListener('message', (event) => {
    if (event.data?.localPush) event.waitUntil(receive(event.data.localPush));
  });
}
