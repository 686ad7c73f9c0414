import { readBackendClient } from '../../core/backend/backend';
import { sendGoodbye } from '../../core/backend/send_goodbye';
import { noteTokenEnded, readStoredSession, userIdOrNull } from '../../core/backend/stored_session';
import { untilNextTry } from '../../core/platform/network';

/** A token that outlives a sign-out, for what is said after it. */
export const currentToken = (): string | undefined => readStoredSession()?.access_token;

/** Undefined once nobody is signed in; fails without a network. */
async function renewedToken(ended: string): Promise<string | undefined> {
  noteTokenEnded(ended);
  return (await readBackendClient()).accessToken();
}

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
  const speaker = userIdOrNull();
  let present = token;
  // Somebody else who has signed in here meanwhile has no part in the call.
  while (present && userIdOrNull() === speaker) {
    const reply = await sendGoodbye(`rest/v1/rpc/${path}`, present, { p_call: id, ...more });
    if (reply && reply.status !== 401) return;
    const next = reply ? await renewedToken(present).catch(() => null) : null;
    // What is refused with a new token too, nobody will hear.
    if (next === present) return;
    if (next === null) await untilNextTry();
    else present = next;
  }
}
