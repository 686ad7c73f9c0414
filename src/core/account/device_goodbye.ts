import { sendGoodbye } from '../backend/send_goodbye';
import { type StoredSession, userIdOrNull } from '../backend/stored_session';
import { untilNextTry } from '../platform/network';

/**
 * Tells the backend that a session has ended on this device, or the person's next phone would be asked to take the
 * account over. Without a network it is told as soon as there is one. The tokens open her account: until then they lie
 * in this page's memory and nowhere else, so that whoever uses the phone next can't find them.
 */
export async function sayGoodbye(session: StoredSession, hasAccount: boolean): Promise<void> {
  let { access_token: token = '', refresh_token } = session;
  let isRenewed = false;

  const tell = async (path: string, isTrue = () => true) => {
    while (isTrue()) {
      const reply = await sendGoodbye(path, token);
      const hasEnded = reply?.status === 401 || reply?.status === 403;
      if (reply && (!hasEnded || isRenewed)) return;
      // The token has ended while there was no network; or the whole session has, and nobody needs to be told.
      const renewal = hasEnded
        ? await sendGoodbye('auth/v1/token?grant_type=refresh_token', undefined, { refresh_token })
        : null;
      if (renewal && [400, 401, 403].includes(renewal.status)) return;
      if (!renewal?.ok) {
        await untilNextTry();
        continue;
      }
      ({ access_token: token = '', refresh_token } = await renewal.json());
      isRenewed = true;
    }
  };

  // Once she has signed in here again, the account belongs to that session.
  await tell('rest/v1/rpc/logout_session', () => hasAccount && userIdOrNull() !== session.user?.id);
  await tell('auth/v1/logout?scope=local');
}
