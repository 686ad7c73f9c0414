import { sendGoodbye } from '../backend/send_goodbye';
import { type StoredSession, userIdOrNull } from '../backend/stored_session';
import { untilNextTry } from '../platform/network';

/**
 * Tells the backend that a session has ended on this device, or the person's next phone would be asked to take the
 * account over. Without a network it is told as soon as there is one. The token opens her account for up to an hour:
 * until then it lies in this page's memory and nowhere else, so that whoever uses the phone next can't find it.
 */
export async function sayGoodbye(
  { access_token: token = '', user }: StoredSession,
  hasAccount: boolean,
): Promise<void> {
  // Once she has signed in here again, the account belongs to that session.
  const holdsAccount = () => hasAccount && userIdOrNull() !== user?.id;
  while (holdsAccount() && !(await sendGoodbye('rest/v1/rpc/logout_session', token))) await untilNextTry();
  while (!(await sendGoodbye('auth/v1/logout?scope=local', token))) await untilNextTry();
}
