import { sessionProvider, touchSessionOnResume } from '../core/account/session';
import { onResume, whenIdle } from '../core/platform/app_lifecycle';
import { onNetworkBack } from '../core/platform/network';

const flushInterval = 120_000;

/** Sends what waits on this phone; what can't be sent now waits for the next time. */
async function flushOutboxes(): Promise<void> {
  if (sessionProvider.getState().phase !== 'active') return;
  try {
    const { ConnectOutbox } = await import('../features/connect/messages/connect_outbox');
    await ConnectOutbox.flush();
  } catch {}
}

/** What runs as long as the application does, whatever page is open. */
export function startRootServices(): void {
  onResume(async () => {
    await touchSessionOnResume();
    await flushOutboxes();
  });
  onNetworkBack(flushOutboxes);
  sessionProvider.subscribe(({ phase }, before) => {
    // The first page comes before what was written earlier.
    if (phase === 'active' && before.phase !== 'active') whenIdle(flushOutboxes);
  });
  setInterval(flushOutboxes, flushInterval);
}
