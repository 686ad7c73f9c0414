import { getApps, initializeApp } from '@firebase/app';
import { getMessaging, getToken } from '@firebase/messaging';
import { withTimeLimit } from '../platform/time_limit';

const longestInstallation = 30_000;

/** The address at which the push service reaches this phone; the same one until the service changes it. */
export async function readDeviceToken(): Promise<string> {
  const { VITE_PUSH_API_KEY, VITE_PUSH_APP_ID, VITE_PUSH_SENDER_ID, VITE_PUSH_PROJECT_ID, VITE_PUSH_KEY } =
    import.meta.env;
  const serviceWorkerRegistration = await withTimeLimit(navigator.serviceWorker.ready, longestInstallation);
  const [app] = getApps();
  const client = getMessaging(
    app ??
      initializeApp({
        apiKey: VITE_PUSH_API_KEY,
        appId: VITE_PUSH_APP_ID,
        messagingSenderId: VITE_PUSH_SENDER_ID,
        projectId: VITE_PUSH_PROJECT_ID,
      }),
  );
  return getToken(client, { vapidKey: VITE_PUSH_KEY, serviceWorkerRegistration });
}
