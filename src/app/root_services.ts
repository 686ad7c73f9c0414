import { touchSessionOnResume } from '../core/account/device_session';
import { sessionProvider } from '../core/account/session';
import type { KeptName } from '../core/offline/kept_names';
import { onResume, whenIdle } from '../core/platform/app_lifecycle';
import { onNetworkBack } from '../core/platform/network';
import { readSecure } from '../core/platform/secure_storage';

const flushInterval = 120_000;
/** A phone often says that the network is back before anything gets through. */
const untilNetworkHolds = 5_000;

/** Under the names of what waits, what sends it. Most phones have nothing to send, and needn't load it. */
const outboxes: { [Name in KeptName]?: () => Promise<{ flush: () => Promise<unknown> }> } = {
  'tuvela.connect_outbox.v1': async () =>
    (await import('../features/connect/messages/connect_outbox')).ConnectOutbox,
  'tuvela.photo_outbox.v1': async () => (await import('../features/photos/photo_outbox')).PhotoOutbox,
};

/** Sends what waits on this phone; what can't be sent now waits for the next time. */
async function flushOutboxes(): Promise<void> {
  if (sessionProvider.getState().phase !== 'active') return;
  for (const [name, load] of Object.entries(outboxes)) {
    try {
      const waiting = await readSecure(name);
      if (waiting && waiting !== '[]') await (await load()).flush();
    } catch {}
  }
}

/** Calls ring on any page, but the first one comes before them. */
const watchForCalls = async () =>
  (await import('../features/calls/incoming_call_watcher')).watchIncomingCalls();

/** Messages and taps on notifications reach the open application; without the file they wait for the next start. */
const watchNotifications = async () =>
  (await import('../features/connect/notifications/follow_notifications')).followNotifications();

/** What runs from the first session on, whatever page is open. */
export function startRootServices(): void {
  onResume(async () => {
    await touchSessionOnResume();
    await flushOutboxes();
  });
  onNetworkBack(async () => {
    await flushOutboxes();
    setTimeout(flushOutboxes, untilNetworkHolds);
  });
  // The first page comes before what was written earlier.
  whenIdle(flushOutboxes);
  whenIdle(() => void watchForCalls().catch(() => {}));
  whenIdle(() => void watchNotifications().catch(() => {}));
  // Also when the backend answers again that has been out of reach since the start.
  sessionProvider.subscribe(({ phase }) => {
    if (phase === 'active') whenIdle(flushOutboxes);
  });
  setInterval(flushOutboxes, flushInterval);
}
