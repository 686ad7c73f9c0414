import type { AuthError, EmailOtpType } from '@supabase/auth-js';
import { readBackendClient } from '../backend/backend';
import { createPassingAuth } from '../backend/passing_auth';
import {
  forgetStoredSession,
  readStoredSession,
  storeSession,
  userIdOrNull,
} from '../backend/stored_session';
import { sayGoodbye } from './device_goodbye';
import type { MailLinkOutcome } from './mail_link';
import { hasSignedUpHere } from './signed_up_here';

/** Any other failure says nothing about the link. */
const isRefusal = ({ status = 0 }: AuthError): boolean => status >= 400 && status < 429;

/** Whoever is signed in here stays so, and so does whoever has signed in while the link was opened. */
const isFree = (): boolean => readStoredSession() == null;

const keptAs = 'tuvela.mail_link';

/**
 * Proves the address that a link was mailed to. Where it was signed up with, the form waits for its owner, and she is
 * signed in: then, and for whoever is so already, the answer is null. Elsewhere the link may have been opened on
 * somebody else's phone, or been sent to her by a stranger who wants her to write into his account.
 */
export async function proveAddress(link: URLSearchParams): Promise<MailLinkOutcome | null> {
  const proof = link.get('token_hash');
  if (!proof) {
    // The backend has opened this link itself, and its code is worth something only where the sign-up was made.
    const code = link.get('code');
    if (!code || !isFree()) return 'refused';
    const { auth } = await readBackendClient();
    const { data, error } = await auth.exchangeCodeForSession(code);
    if (error && !isRefusal(error)) throw error;
    if (error) return 'refused';
    if (await hasSignedUpHere(data.user.email ?? '')) return null;
    forgetStoredSession();
    void sayGoodbye(data.session, false).catch(() => {});
    return 'confirmed';
  }

  const type = link.get('type') as EmailOtpType;
  const auth = createPassingAuth(keptAs);
  const { data, error } = await auth.verifyOtp({ token_hash: proof, type });
  if (error && !isRefusal(error)) throw error;
  if (error) return 'refused';
  // A change of address is confirmed in both mailboxes.
  if (!data.session) return 'halfConfirmed';
  const isOwn = type === 'signup' && (await hasSignedUpHere(data.session.user.email ?? ''));
  if (isOwn && isFree()) {
    storeSession(data.session);
    sessionStorage.removeItem(keptAs);
    return null;
  }
  void auth.signOut({ scope: 'local' }).catch(() => {});
  return data.session.user.id === userIdOrNull() ? null : 'confirmed';
}
