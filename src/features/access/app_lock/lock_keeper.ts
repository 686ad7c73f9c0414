import { forgetOutcome } from '../../../core/account/mail_link';
import { sessionProvider } from '../../../core/account/session';
import { SessionNotifier } from '../../../core/account/session_notifier';
import { pageStack } from '../../../core/navigation/page_stack';
import { showMessageSnack } from '../../../core/navigation/snack';
// At hand when a session ends without a network.
import '../../../core/offline/leave_nothing';
import { onPause, onResume } from '../../../core/platform/app_lifecycle';
import {
  authenticateWithBiometrics,
  enrolBiometrics,
  isBiometricAvailable,
} from '../../../core/platform/biometrics';
import { currentCallId, currentCallProvider } from '../../../core/platform/current_call';
import { readPreference, writePreference } from '../../../core/state/preferences';
import { pickLocalized } from '../../../core/text/language';
import { appLock, isLockable, isLockExempt, isOnCallRoute, setLockHolder } from './app_lock';
import { deleteLock, isPinOf, readLock, writeBiometricChoice, writePin } from './stored_lock';

const longestAway = 60_000;
const callGraceTime = 45_000;
const mostWrongPins = 5;
/** Kept across starts and shared by all tabs: neither closing one nor opening more wins further guesses. */
const wrongPinsKey = 'tuvela.wrong_pins';

let isKeeping = false;
/** When another application came to lie over this one, by both clocks, and the call that was on then. */
let backgrounded: { at: number; steadyAt: number; callId: string | null } | null = null;
let graceTimer: ReturnType<typeof setTimeout> | undefined;
let wasExempt = false;

/** Follows the session, the calls and the application's own coming and going, as long as the page lives. */
export async function keepAppLock(): Promise<void> {
  if (!isKeeping) {
    isKeeping = true;
    sessionProvider.subscribe((now, before) => {
      // Not compared with what was lockable before: another tab may have set the first PIN in between.
      const isKnown = appLock.getState().loadedUser != null;
      if (now.userId !== before.userId || isLockable(now) !== isKnown) void loadLockSettings();
    });
    pageStack.subscribe(followExemption);
    currentCallProvider.subscribe(followExemption);
    onPause(() => {
      backgrounded ??= { at: Date.now(), steadyAt: performance.now(), callId: currentCallId() };
    });
    onResume(lockAfterAbsence);
  }
  await loadLockSettings();
}

async function loadLockSettings(): Promise<void> {
  const session = sessionProvider.getState();
  const { phase, userId } = session;
  if (phase === 'signedOut') {
    setLockHolder(null);
    writeWrongPins(0);
  }
  if (!isLockable(session) || !userId) {
    appLock.setState({ lockState: 'open', loadedUser: null });
    return;
  }
  const { lockState, loadedUser } = appLock.getState();
  if (loadedUser === userId && lockState !== 'unknown') return;
  appLock.setState({ lockState: 'unknown', loadedUser: userId, failure: null });
  await orFail(userId, async () => {
    const [lock, biometricAvailable] = await Promise.all([readLock(userId), isBiometricAvailable()]);
    if (!isLoaded(userId)) return;
    if (lock === 'lost') {
      SessionNotifier.signOutWithNotice('lockLost');
    } else if (lock === 'none') {
      appLock.setState({ lockState: 'setup', biometricEnabled: false, biometricAvailable });
    } else {
      appLock.setState({ lockState: 'locked', biometricEnabled: lock.biometricEnabled, biometricAvailable });
      offerBiometricUnlock();
    }
  });
}

const isLoaded = (userId: string): boolean => appLock.getState().loadedUser === userId;

/** Without its storage the lock can't tell who is there, so that the cover stays. */
async function orFail<Result>(userId: string, run: () => Promise<Result>): Promise<Result | undefined> {
  try {
    return await run();
  } catch (failure) {
    if (isLoaded(userId)) appLock.setState({ lockState: 'unknown', failure });
    return undefined;
  }
}

function openLock(userId: string): void {
  if (!isLoaded(userId)) return;
  writeWrongPins(0);
  forgetOutcome();
  appLock.setState({ lockState: 'open' });
}

const readWrongPins = (): number => Number(readPreference(wrongPinsKey)) || 0;
const writeWrongPins = (count: number): void => writePreference(wrongPinsKey, String(count));
/** How often somebody can still try. */
export const pinsLeft = (): number => mostWrongPins - readWrongPins();

function lockAfterAbsence(): void {
  if (!backgrounded) return;
  const { at, steadyAt, callId } = backgrounded;
  backgrounded = null;
  const away = Date.now() - at;
  // Nobody can set the steady clock back, but on many phones it stands still while they sleep.
  const isShort = away >= 0 && Math.max(away, performance.now() - steadyAt) < longestAway;
  const { lockState, loadedUser } = appLock.getState();
  if (lockState !== 'open' || !loadedUser || isShort) return;
  appLock.setState({ lockState: 'locked' });
  resumeAppLock(callId);
}

/** Whether the application is locked, or will be as soon as somebody comes back to it. */
export const isLeftAlone = (): boolean =>
  appLock.getState().lockState === 'locked' ||
  (backgrounded != null && Date.now() - backgrounded.at >= longestAway);

/** Only a call that she left for a moment lets her in: anybody can make the phone ring. */
function resumeAppLock(callId: string | null): void {
  if (callId != null && callId === currentCallId()) startCallGrace();
  else offerBiometricUnlock();
}

function startCallGrace(): void {
  clearTimeout(graceTimer);
  graceTimer = setTimeout(() => endCallGrace(), callGraceTime);
  appLock.setState({ callGrace: true });
  followExemption();
}

function endCallGrace(): void {
  clearTimeout(graceTimer);
  appLock.setState({ callGrace: false });
  followExemption();
}

/** The page of a call keeps the lock open by itself; once it has been left, the lock shows again. */
function followExemption(): void {
  if (isOnCallRoute() && appLock.getState().callGrace) {
    endCallGrace();
    return;
  }
  const isExempt = isLockExempt();
  const hasEnded = wasExempt && !isExempt;
  wasExempt = isExempt;
  if (hasEnded) offerBiometricUnlock();
}

function offerBiometricUnlock(): void {
  const { lockState, biometricEnabled } = appLock.getState();
  if (lockState === 'locked' && biometricEnabled) void promptBiometricUnlock();
}

export async function promptBiometricUnlock(): Promise<void> {
  const { loadedUser, biometricAvailable } = appLock.getState();
  if (!loadedUser || !biometricAvailable || isLockExempt()) return;
  try {
    await authenticateWithBiometrics(loadedUser);
    openLock(loadedUser);
  } catch {
    // The PIN remains the way in.
  }
}

export async function savePin(pin: string, biometricWanted: boolean): Promise<void> {
  const { loadedUser } = appLock.getState();
  if (!loadedUser) return;
  await orFail(loadedUser, async () => {
    if ((await readLock(loadedUser)) !== 'none') {
      // Another tab was first; whoever sits here has to know the PIN that was set there.
      appLock.setState({ lockState: 'locked' });
      return;
    }
    await writePin(loadedUser, pin);
    const biometricEnabled = biometricWanted && (await hasEnrolled(loadedUser));
    await writeBiometricChoice(loadedUser, biometricEnabled);
    appLock.setState({ biometricEnabled });
    openLock(loadedUser);
  });
}

async function hasEnrolled(userId: string): Promise<boolean> {
  try {
    await enrolBiometrics(userId);
    return true;
  } catch {
    const message = pickLocalized(
      "L'empreinte n'a pas été activée : votre code PIN déverrouille l'application.",
      'The fingerprint was not turned on: your PIN unlocks the app.',
    );
    showMessageSnack(message);
    return false;
  }
}

export async function checkPin(pin: string): Promise<boolean> {
  const { loadedUser } = appLock.getState();
  if (!loadedUser) return false;
  const isRight = await orFail(loadedUser, () => isPinOf(loadedUser, pin));
  if (isRight) openLock(loadedUser);
  if (isRight !== false) return isRight ?? false;
  writeWrongPins(readWrongPins() + 1);
  if (pinsLeft() <= 0) {
    // The session goes first, without waiting for anything: whoever restarts the application now finds neither
    // it nor, later, a session without a lock.
    SessionNotifier.signOutWithNotice('none');
    await deleteLock(loadedUser).catch(() => {});
  }
  return false;
}
