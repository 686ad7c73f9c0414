import { callAppRpc, readBackendClient } from '../backend/backend';
import { forgetStoredSession, readStoredSession } from '../backend/stored_session';
import { AppError } from '../errors/app_error';
import type { DeviceIdentity } from './device_identity';
import { parseSessionRegistration, type SessionRegistration } from './session_registration';

const applicationVersion = '0.24.1';

interface NewAccount {
  accountKind: string;
  email: string;
  password: string;
  fullName: string;
  languageCode: string;
  /** None for an organisation. */
  lastName?: string;
  middleName?: string;
  firstName?: string;
}

const metadataOf = ({
  accountKind,
  fullName,
  languageCode,
  lastName,
  middleName,
  firstName,
}: NewAccount) => ({
  full_name: fullName.trim(),
  locale: languageCode === 'en' ? 'en' : 'fr',
  ...(lastName !== undefined && { last_name: lastName.trim() }),
  ...(middleName?.trim() && { middle_name: middleName.trim() }),
  ...(firstName !== undefined && { first_name: firstName.trim() }),
  account_kind: accountKind,
});

const addressOf = (email: string): string => email.trim().toLowerCase();

/** The sign-outs that the backend's client has yet to carry out; a new session must not fall victim to them. */
let leaving: Promise<void> = Promise.resolve();

/** Sign-in and the device session, as the backend offers them. */
export const AuthRepository = {
  async signInWithPassword(email: string, password: string): Promise<void> {
    const { auth } = await readBackendClient();
    await leaving;
    const { error } = await auth.signInWithPassword({ email: email.trim(), password });
    if (error) throw error;
  },

  /** Opens an account; true when it is signed in, false when its address has to be confirmed first. */
  async signUp(account: NewAccount): Promise<boolean> {
    const { auth } = await readBackendClient();
    await leaving;
    const { data, error } = await auth.signUp({
      email: addressOf(account.email),
      password: account.password,
      options: { data: metadataOf(account) },
    });
    if (error) throw error;
    if (data.session) return true;
    // The backend doesn't say outright that an address has an account.
    if (data.user?.identities?.length === 0) throw new AppError('emailAlreadyUsed', null);
    return false;
  },

  async resendSignupConfirmation(email: string): Promise<void> {
    const { auth } = await readBackendClient();
    const { error } = await auth.resend({ type: 'signup', email: addressOf(email) });
    if (error) throw error;
  },

  /** Removes the session from this device at once; the backend and other tabs hear of it when they can. */
  signOut(): void {
    const token = readStoredSession()?.access_token;
    forgetStoredSession();
    const tell = async () => {
      const { auth } = await readBackendClient();
      await auth.signOut({ scope: 'local' });
      // A renewal that was under way may have brought it back, and the network may have gone since.
      forgetStoredSession();
      if (token) void auth.admin.signOut(token, 'local').catch(() => {});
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
