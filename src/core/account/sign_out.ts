import { backendSettings } from '../backend/settings';
import { forgetStoredSession, readStoredSession } from '../backend/stored_session';

/** How long the backend may take to hear that a session is over; nobody waits for it. */
const longestGoodbye = 15_000;

/** A request in the name of a session that this device no longer has. The application may be closed meanwhile. */
async function sendGoodbye(path: string, token: string): Promise<void> {
  const { url, publishableKey } = backendSettings();
  await fetch(`${url}/${path}`, {
    method: 'POST',
    keepalive: true,
    headers: {
      apikey: publishableKey,
      Authorization: `Bearer ${token}`,
      'Content-Type': 'application/json',
      'Content-Profile': 'app',
    },
    body: '{}',
    signal: AbortSignal.timeout(longestGoodbye),
  }).catch(() => {});
}

/** Removes the session from this device at once and hands out its token, with which the backend hears of it. */
export function removeSession(): string | undefined {
  const token = readStoredSession()?.access_token;
  forgetStoredSession();
  return token;
}

/** Frees the account for other devices, which would be asked to take it over otherwise. */
export const logoutSession = (token: string): Promise<void> =>
  sendGoodbye('rest/v1/rpc/logout_session', token);

export const endLogin = (token: string): Promise<void> => sendGoodbye('auth/v1/logout?scope=local', token);
