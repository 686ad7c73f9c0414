import type { PushPayload } from '../../../../contract/connect/push';
import { sessionProvider } from '../../../core/account/session';
import { untilNextTry } from '../../../core/platform/network';
import { onWorkerMessage } from '../../../core/platform/worker_messages';
import { onNotificationTap } from '../../../core/push/notification_taps';
import { PushService } from '../../../core/push/push_service';
import { pushStatusProvider } from '../../../core/push/push_status';
import { handleForegroundPush } from './foreground_push';
import { routeNotificationTap } from './tapped_notification';

const isActive = (): boolean => sessionProvider.getState().phase === 'active';

let latest = 0;

/** Tries until messages reach this phone: one lost answer would keep all of them away until it starts anew. */
async function registerPushForSession(): Promise<void> {
  latest += 1;
  const own = latest;
  while (isActive()) {
    const status = await PushService.register();
    // Somebody else may have signed in.
    if (own !== latest) return;
    pushStatusProvider.setState({ status });
    // Once she has given her permission this begins again.
    if (status !== 'failed' || !PushService.mayTryAgain()) return;
    await untilNextTry();
    if (own !== latest) return;
  }
}

/** Lets push messages reach whoever is signed in, and does what she chooses in their notifications. */
export function followNotifications(): void {
  onWorkerMessage((message) => {
    const { push } = (message ?? {}) as { push?: PushPayload };
    if (push && isActive()) void handleForegroundPush(push);
  });
  onNotificationTap(routeNotificationTap);
  sessionProvider.subscribe(({ phase }, before) => {
    if (phase === 'active' && before.phase !== 'active') void registerPushForSession();
  });
  void registerPushForSession();
  void routeNotificationTap();
  // The checklist asks for the permission, and the browser's own settings may take it back.
  void navigator.permissions
    .query({ name: 'notifications' })
    .then((permission) => permission.addEventListener('change', registerPushForSession))
    .catch(() => {});
}
