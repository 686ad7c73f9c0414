import { create } from 'zustand';

/**
 * What a link from a mail has come to when it didn't sign the person in. "confirmed": the address is proved, but
 * the sign-up was made in another browser. "refused": the link is too old or has been used.
 */
export type MailLinkOutcome = 'confirmed' | 'refused';

export const mailLinkProvider = create<{ outcome: MailLinkOutcome | null }>(() => ({ outcome: null }));

/** The code that signs the person in, or why there is none; null when no link has led here. */
export function readMailLink(): { code: string | null } | null {
  const query = new URLSearchParams(location.search);
  const code = query.get('code');
  return code !== null || query.has('error') ? { code } : null;
}

/** Takes from the address what the link has left there, so that a reload doesn't begin with it again. */
export function forgetMailLink(): void {
  const isLocation = location.hash.startsWith('#/');
  history.replaceState(history.state, '', location.pathname + (isLocation ? location.hash : ''));
}
