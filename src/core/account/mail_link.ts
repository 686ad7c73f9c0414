import { create } from 'zustand';
import { withTimeLimit } from '../platform/time_limit';

/**
 * What a link from a mail has come to when it didn't sign the person in. "confirmed": the address is proved, but
 * the sign-up was made in another browser. "halfConfirmed": a change of address needs the other mailbox as well.
 * "refused": the link is too old or has been used. "failed": the backend hasn't answered, and the link can be opened
 * again. "newPassword": it has led to one.
 */
export type MailLinkOutcome = 'confirmed' | 'halfConfirmed' | 'refused' | 'failed' | 'newPassword';

export const mailLinkProvider = create<{ outcome: MailLinkOutcome | null }>(() => ({ outcome: null }));

/** Whoever is in needs to hear of a link only that there is another one to open. */
export const forgetOutcome = (): void =>
  mailLinkProvider.setState(({ outcome }) => ({
    outcome: outcome === 'halfConfirmed' ? outcome : null,
  }));

/** What a mailed link has written into the address; null when none has led here. */
export function readMailLink(): URLSearchParams | null {
  const link = new URLSearchParams(location.search);
  return ['token_hash', 'code', 'error'].some((name) => link.has(name)) ? link : null;
}

/** What lets a person choose a new password, when such a link has led here. Nothing else opens with it. */
export function readPasswordLink(): string | null {
  const link = readMailLink();
  return link?.get('type') === 'recovery' ? link.get('token_hash') : null;
}

/** Takes from the address what the link has left there, so that a reload doesn't begin with it again. */
export function forgetMailLink(): void {
  const isLocation = location.hash.startsWith('#/');
  history.replaceState(history.state, '', location.pathname + (isLocation ? location.hash : ''));
}

const longestOpening = 20_000;

/** Does what the link was mailed for, and tells what has come of it; it never fails. */
export async function openMailLink(link: URLSearchParams): Promise<void> {
  const prove = async () => (await import('./prove_address')).proveAddress(link);
  const outcome = await withTimeLimit(prove(), longestOpening).catch(() => 'failed' as const);
  mailLinkProvider.setState({ outcome });
  if (outcome !== 'failed') forgetMailLink();
}
