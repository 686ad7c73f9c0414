import { type GoTrueClient, isAuthError, type User } from '@supabase/auth-js';
import { queryOptions } from '@tanstack/react-query';
import { sayGoodbye } from '../../../core/account/device_goodbye';
import { readPasswordLink } from '../../../core/account/mail_link';
import { createPassingAuth } from '../../../core/backend/passing_auth';
import {
  forgetStoredSession,
  readStoredSession,
  type StoredSession,
} from '../../../core/backend/stored_session';
import { hasJustGotMail } from '../second_mail';

/** Mails a link to whoever has an account with the address; the answer is the same when nobody has. */
export async function mailPasswordLink(email: string): Promise<void> {
  const auth = createPassingAuth('tuvela.forgotten_password');
  const { error } = await auth.resetPasswordForEmail(email.trim().toLowerCase());
  // Only an address with an account is refused a second mail so soon.
  if (error && !hasJustGotMail(error)) throw error;
}

/** Somebody whom a mailed link lets choose a new password. */
export interface PasswordRecovery {
  auth: GoTrueClient;
  user: User;
  /** The link stays in the browser's history: whoever opens it there next must not find it open. */
  close(): void;
}

/** Opens a link; a page that loads again finds it open. Null when it is too old or has been used. */
async function openPasswordLink(proof: string): Promise<PasswordRecovery | null> {
  const keptAs = `tuvela.new_password.${proof}`;
  const auth = createPassingAuth(keptAs);
  const close = () => {
    const session: StoredSession | null = JSON.parse(sessionStorage.getItem(keptAs) ?? 'null');
    sessionStorage.removeItem(keptAs);
    if (session) void sayGoodbye(session, false).catch(() => {});
  };
  const opened = (await auth.getSession()).data.session;
  if (opened) return { auth, user: opened.user, close };
  const { data, error } = await auth.verifyOtp({ type: 'recovery', token_hash: proof });
  if (error && error.code !== 'otp_expired') throw error;
  // On a slow line she may have given it up meanwhile.
  if (readPasswordLink() !== proof) close();
  return data.user && { auth, user: data.user, close };
}

export const passwordRecoveryProvider = (proof: string) =>
  queryOptions({
    queryKey: ['password_recovery', proof],
    queryFn: () => openPasswordLink(proof),
    staleTime: Number.POSITIVE_INFINITY,
    retry: false,
  });

/** The authenticator application that has to agree to a new password; null when the account has none. */
export const factorOf = ({ user }: PasswordRecovery): string | null =>
  user.factors?.find(({ status }) => status === 'verified')?.id ?? null;

export const isWrongCode = (failure: unknown): boolean =>
  isAuthError(failure) && failure.code === 'mfa_verification_failed';

/** Gives the account its new password. It is then open to nobody until she signs in with it. */
export async function saveNewPassword(
  { auth, user, close }: PasswordRecovery,
  password: string,
  proof: { factorId: string; code: string } | null,
): Promise<void> {
  const level = await auth.mfa.getAuthenticatorAssuranceLevel();
  if (proof && level.data?.currentLevel !== 'aal2') {
    const { error } = await auth.mfa.challengeAndVerify(proof);
    if (error) throw error;
  }
  const { error } = await auth.updateUser({ password });
  if (error && error.code !== 'same_password') throw error;
  // She has chosen the old one, or an answer got lost. Only a new password ends all other sessions by itself.
  const { error: isUntold } = error ? await auth.signOut({ scope: 'others' }) : { error: null };
  if (isUntold) throw isUntold;
  if (readStoredSession()?.user?.id === user.id) forgetStoredSession();
  close();
}
