export const sessionStorageKey = 'tuvela.session';

interface StoredSession {
  access_token?: string;
  user?: { id?: string; email?: string };
}

/**
 * The session that the backend's client keeps between starts. Read without the client, so that the sign-in page
 * needn't wait for it and a start without network knows who is here.
 */
export function readStoredSession(): StoredSession | null {
  try {
    return JSON.parse(localStorage.getItem(sessionStorageKey) ?? 'null');
  } catch {
    return null;
  }
}

/** Removes the session at once, without asking the client, which may be waiting for the network. */
export function forgetStoredSession(): void {
  try {
    localStorage.removeItem(sessionStorageKey);
  } catch {}
}

/** An address to which a link in a mail has led, with the code that signs the person in. */
export const isSignInLink = (): boolean => new URLSearchParams(location.search).has('code');
