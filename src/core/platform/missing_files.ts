/** Whoever waits to be told what is wrong doesn't wait longer for this. */
const longestWait = 5_000;

/**
 * Whether the host lacks files that this page has asked for, as while a new version is being uploaded. It fails where
 * the host can't be reached.
 */
export async function doesHostLackFiles(): Promise<boolean> {
  const asked = document.querySelectorAll<HTMLLinkElement>('link[href*="/assets/"]');
  const signal = AbortSignal.timeout(longestWait);
  const replies = await Promise.all([...asked].map(({ href }) => fetch(href, { method: 'HEAD', signal })));
  // Many hosts answer with the application's page for a file that they don't have.
  return replies.some(({ ok, headers }) => !ok || headers.get('content-type')?.includes('html'));
}
