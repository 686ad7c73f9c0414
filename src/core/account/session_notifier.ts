import { readStoredSession, userIdOrNull } from '../backend/stored_session';
import { tellFailure } from '../errors/tell_failure';
import { loadOnce } from '../platform/late_files';
import { withTimeLimit } from '../platform/time_limit';
import { mailLinkProvider, readMailLink } from './mail_link';
import {
  beginRequest,
  isLatest,
  leave,
  longestStart,
  type SignOutNotice,
  setPhase,
  setSignedOut,
} from './session';
import { cleanUpAfterSignOut } from './sign_out_clean_up';

/** What only somebody needs who signs in or is signed in; the first page opens without it. */
export const loadDeviceSession = loadOnce(async () =>
  (await import('./device_session')).openDeviceSession(SessionNotifier.start),
);

export const SessionNotifier = {
  /** Finds out who is signed in when the application starts, and when another tab has changed it. */
  async start(): Promise<void> {
    const link = readMailLink();
    const hasSession = readStoredSession() != null;
    if (!hasSession && !link) {
      setSignedOut();
      return;
    }
    const own = beginRequest();
    setPhase('registering');
    const loading = loadDeviceSession();
    try {
      const session = await withTimeLimit(loading, longestStart);
      await session.start(own, link, hasSession);
    } catch {
      if (!isLatest(own)) return;
      if (link) mailLinkProvider.setState({ outcome: 'failed' });
      if (!userIdOrNull()) {
        setSignedOut();
        return;
      }
      // Somebody who was signed in stays so while the file can't be had.
      setPhase('active');
      loading.then(
        (session) => session.repeatRegistration(own),
        () => {},
      );
    }
  },

  /** Signs in and registers this device. */
  async signIn(email: string, password: string): Promise<void> {
    const session = await loadDeviceSession();
    await session.signIn(email, password);
    await SessionNotifier.registerSession();
  },

  /** Registers this device after a sign-in. */
  async registerSession(confirmReplace = false): Promise<void> {
    const own = beginRequest();
    setPhase('registering');
    try {
      const session = await loadDeviceSession();
      await session.register(own, confirmReplace);
    } catch (failure) {
      const error = await tellFailure(failure);
      if (isLatest(own)) leave({ error });
    }
  },

  /** The sign-out that a person asks for. */
  async signOut(): Promise<void> {
    const leaver = readStoredSession()?.user;
    leave();
    await cleanUpAfterSignOut('asked', leaver);
  },

  /** Leaves the account to the device that has it. */
  cancelTakeover: (): void => leave({}, false),

  signOutWithNotice: (notice: SignOutNotice): void => leave({ notice }),
};
