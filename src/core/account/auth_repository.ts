import { callAppRpc, readBackendClient } from '../backend/backend';
import { forgetStoredSession, readStoredSession } from '../backend/stored_session';
import type { DeviceIdentity } from './device_identity';
import { parseSessionRegistration, type SessionRegistration } from './session_registration';

const applicationVersion = '0.24.1';

/** The sign-outs of which the backend has yet to hear; a new session must not fall victim to them. */
let leaving: Promise<void> = Promise.resolve();

/** Sign-in and the device session, as the backend offers them. */
export const AuthRepository = {
  async signInWithPassword(email: string, password: string): Promise<void> {
    const { auth } = await readBackendClient();
    await leaving;
    const { error } = await auth.signInWithPassword({ email: email.trim(), password });
    if (error) throw error;
  },

  /** Removes the session from this device at once; the backend and other tabs hear of it when they can. */
  signOut(): void {
    const token = readStoredSession()?.access_token;
    forgetStoredSession();
    const tell = async () => {
      const { auth } = await readBackendClient();
      await auth.signOut({ scope: 'local' });
      if (token) await auth.admin.signOut(token, 'local');
    };
    leaving = leaving.then(tell).catch(() => {});
  },

  async logoutSession(): Promise<void> {
    await callAppRpc('logout_session');
  },

  async registerSession(identity: DeviceIdentity, confirmReplace: boolean): Promise<SessionRegistration> {
    return parseSessionRegistration(
      await callAppRpc('register_session', {
        p_device_identifier: identity.identifier,
        p_platform: identity.platform,
        p_model: null,
        p_os_version: null,
        p_app_version: applicationVersion,
        p_ip_metadata: {},
        p_confirm_replace: confirmReplace,
      }),
    );
  },

  async hasCurrentUser(): Promise<boolean> {
    return (await callAppRpc('current_user_id')) !== null;
  },

  async touchSession(): Promise<void> {
    await callAppRpc('touch_session');
  },
};
