import { sendDirectly } from './direct_request';
import { mustBeOwnAnswer } from './own_answer';

/** How long the backend may take to hear that something is over; nobody waits for it. */
const longestGoodbye = 15_000;

/**
 * A request that goes out at once and arrives even when the application is being closed, in the name of a session that
 * this device may no longer have. Null when the backend hasn't heard of it; it never fails.
 */
export async function sendGoodbye(
  path: string,
  token: string | undefined,
  body: object = {},
): Promise<Response | null> {
  const options = { keepalive: true, signal: AbortSignal.timeout(longestGoodbye) };
  const reply = sendDirectly(path, token, body, options);
  return reply.then(mustBeOwnAnswer).catch(() => null);
}
