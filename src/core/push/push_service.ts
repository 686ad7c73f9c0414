import { callAppRpc } from '../backend/backend';
import { mustStillBe, signedInUserId } from '../backend/stored_session';
import { toAppError } from '../errors/app_error';
import type { PushStatus } from './push_status';

/** What finds the way to this phone; none where the build names no push service. */
const loadPushClient =
  import.meta.env.MODE === 'sandbox'
    ? () => import('./local_push')
    : import.meta.env.VITE_PUSH_API_KEY
      ? () => import('./hosted_push')
      : null;

/** Whether the backend itself has said no: it would say the same a moment later. */
let isRefused = false;

export const PushService = {
  mayTryAgain: (): boolean => Notification.permission === 'granted' && !isRefused,

  /** Lets push messages for whoever is signed in reach this phone. It never fails. */
  async register(): Promise<PushStatus> {
    isRefused = false;
    if (!loadPushClient) return 'notConfigured';
    try {
      // The checklist asks for it, from a tap: browsers hide a question that comes by itself.
      if (Notification.permission === 'denied') return 'permissionDenied';
      if (Notification.permission !== 'granted') return 'failed';
      const userId = signedInUserId();
      const { readDeviceToken } = await loadPushClient();
      const token = await readDeviceToken();
      if (!token) return 'failed';
      mustStillBe(userId);
      await callAppRpc('register_push_token', { p_token: token }).catch((failure) => {
        isRefused = toAppError(failure).kind !== 'network';
        throw failure;
      });
      return 'active';
    } catch (failure) {
      console.debug(`Push indisponible : ${failure}`);
      return 'failed';
    }
  },
};
