import { sendGoodbye } from '../../core/backend/send_goodbye';
import { readStoredSession } from '../../core/backend/stored_session';
import { untilNextTry } from '../../core/platform/network';

/** A token that outlives a sign-out, for what is said after it. */
export const currentToken = (): string | undefined => readStoredSession()?.access_token;

/**
 * Refuses a call, or hangs up. Whoever does so in a tunnel leaves the other one waiting until the backend hears of it;
 * it is told in a way that works while the page is being closed.
 */
export async function sendLastWord(
  id: string,
  word: 'refuse' | 'hang up',
  token = currentToken(),
): Promise<void> {
  const [path, more] = word === 'refuse' ? ['respond_call', { p_accept: false }] : ['end_call', {}];
  if (!token) return;
  while (!(await sendGoodbye(`rest/v1/rpc/${path}`, token, { p_call: id, ...more }))) await untilNextTry();
}
