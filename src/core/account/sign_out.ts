import { sendGoodbye } from '../backend/send_goodbye';
import { forgetStoredSession, readStoredSession } from '../backend/stored_session';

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
