import { callAppRpc, readBackendClient, repeatable } from '../backend/backend';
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

/** Sign-in and the device session, as the backend offers them. */
export const AuthRepository = {
  async signInWithPassword(email: string, password: string): Promise<void> {
    const { auth } = await readBackendClient();
    const { error } = await auth.signInWithPassword({ email: email.trim(), password });
    if (error) throw error;
  },

  /**
   * Opens an account, which is signed in unless its address has to be confirmed first. It keeps the kind that was asked
   * for first with that address.
   */
  async signUp(account: NewAccount): Promise<{ isSignedIn: boolean; accountKind: unknown }> {
    const { auth } = await readBackendClient();
    const { data, error } = await auth.signUp({
      email: addressOf(account.email),
      password: account.password,
      options: { data: metadataOf(account) },
    });
    if (error) throw error;
    // The backend doesn't say outright that an address has an account.
    if (!data.session && data.user?.identities?.length === 0) throw new AppError('emailAlreadyUsed', null);
    return { isSignedIn: data.session != null, accountKind: data.user?.user_metadata.account_kind };
  },

  async resendSignupConfirmation(email: string): Promise<void> {
    const { auth } = await readBackendClient();
    const { error } = await auth.resend({ type: 'signup', email: addressOf(email) });
    if (error) throw error;
  },

  async registerSession(identity: DeviceIdentity, confirmReplace: boolean): Promise<SessionRegistration> {
    return parseSessionRegistration(
      await repeatable(() =>
        callAppRpc('register_session', {
          p_device_identifier: identity.identifier,
          p_platform: identity.platform,
          p_model: null,
          p_os_version: null,
          p_app_version: applicationVersion,
          p_ip_metadata: {},
          p_confirm_replace: confirmReplace,
        }),
      ),
    );
  },

  async hasCurrentUser(): Promise<boolean> {
    return (await repeatable(() => callAppRpc('current_user_id'))) != null;
  },

  async touchSession(): Promise<void> {
    await repeatable(() => callAppRpc('touch_session'));
  },
};
