import { backendSettings } from './settings';

/** How long the backend may take to hear that something is over; nobody waits for it. */
const longestGoodbye = 15_000;

/**
 * A request that goes out at once and arrives even when the application is being closed, in the name of a session that
 * this device may no longer have. It answers whether the backend has heard of it, and never fails.
 */
export async function sendGoodbye(path: string, token: string, body: object = {}): Promise<boolean> {
  const { url, publishableKey } = backendSettings();
  const reply = await fetch(`${url}/${path}`, {
    method: 'POST',
    keepalive: true,
    headers: {
      apikey: publishableKey,
      Authorization: `Bearer ${token}`,
      'Content-Type': 'application/json',
      'Content-Profile': 'app',
    },
    body: JSON.stringify(body),
    signal: AbortSignal.timeout(longestGoodbye),
  }).catch(() => null);
  return reply !== null && reply.status < 500;
}
