import type { AuthError, EmailOtpType } from '@supabase/auth-js';
import { readBackendClient } from '../backend/backend';
import { createPassingAuth } from '../backend/passing_auth';
import { readStoredSession } from '../backend/stored_session';
import type { MailLinkOutcome } from './mail_link';

/** Any other failure says nothing about the link. */
const isRefusal = ({ status = 0 }: AuthError): boolean => status >= 400 && status < 429;

/**
 * Proves the address that a link was mailed to. Where the person has signed up, her form waits for her, and she is
 * signed in: then the answer is null. Elsewhere the link may have been opened on somebody else's phone.
 */
export async function proveAddress(
  link: URLSearchParams,
  hasSignedUpHere: boolean,
): Promise<MailLinkOutcome | null> {
  const isFree = readStoredSession() === null;
  const proof = link.get('token_hash');
  if (!proof) {
    const code = link.get('code');
    if (!code || !isFree) return 'refused';
    const { auth } = await readBackendClient();
    const { error } = await auth.exchangeCodeForSession(code);
    if (error && !isRefusal(error)) throw error;
    return error ? 'refused' : null;
  }

  const type = link.get('type') as EmailOtpType;
  const signsIn = isFree && type === 'signup' && hasSignedUpHere;
  const auth = signsIn ? (await readBackendClient()).auth : createPassingAuth('tuvela.mail_link');
  const { data, error } = await auth.verifyOtp({ token_hash: proof, type });
  if (error && !isRefusal(error)) throw error;
  if (error) return 'refused';
  // A change of address is confirmed in both mailboxes.
  if (!data.session) return 'halfConfirmed';
  if (signsIn) return null;
  void auth.signOut({ scope: 'local' }).catch(() => {});
  return 'confirmed';
}
