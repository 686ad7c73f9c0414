export const sessionStorageKey = 'tuvela.session';

export interface StoredSession {
  access_token?: string;
  refresh_token?: string;
  /** In seconds since 1970. */
  expires_at?: number;
  user?: { id?: string; email?: string; user_metadata?: { account_kind?: unknown } };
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

/** Signs in whom another client of the authentication service has let in; the session ends by this phone's own clock. */
export function storeSession(session: StoredSession & { expires_in: number }): void {
  const expires_at = Math.floor(Date.now() / 1000) + session.expires_in;
  localStorage.setItem(sessionStorageKey, JSON.stringify({ ...session, expires_at }));
}

/** Null when nobody is signed in. */
export const userIdOrNull = (): string | null => readStoredSession()?.user?.id ?? null;

/** For what only somebody who is signed in can do. */
export function signedInUserId(): string {
  const id = userIdOrNull();
  if (!id) throw new Error('Nobody is signed in');
  return id;
}

/** The address by which forms know their owner, in small letters. */
export const signedInEmail = (): string => readStoredSession()?.user?.email?.toLowerCase() ?? '';

/** For work of several requests: whoever signs in meanwhile must not get what somebody else has begun. */
export function mustStillBe(userId: string): void {
  if (signedInUserId() !== userId) throw new Error('Somebody else is signed in');
}

/** For what began before a wait: on a shared phone the next person would sign what the last one has written. */
export function mustBeNobodyElse(userId: string | null): void {
  const present = userIdOrNull();
  if (userId && present && present !== userId) throw new Error('Somebody else is signed in');
}

/**
 * The backend says that a token has ended. By the clock of this phone, which somebody may have put back, it still holds
 * for long; whoever needs one next renews it.
 */
export function noteTokenEnded(token: string): void {
  const session = readStoredSession();
  if (session?.access_token !== token) return;
  localStorage.setItem(sessionStorageKey, JSON.stringify({ ...session, expires_at: 1 }));
}

/** Removes the session at once, without asking the client, which may be waiting for the network. */
export function forgetStoredSession(): void {
  try {
    localStorage.removeItem(sessionStorageKey);
  } catch {}
}

/** Another tab has ended the session that all tabs share. */
export function onSessionEndedElsewhere(run: () => void): void {
  window.addEventListener('storage', ({ key, newValue }) => {
    if (key === sessionStorageKey && newValue == null) run();
  });
}
