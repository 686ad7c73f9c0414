import type { Leaver, SessionEnd } from '../offline/leave_nothing';

/**
 * Removes what the end of a session leaves nobody on this phone. The sign-in page doesn't wait for the file that does
 * it. The lock has it, and nobody leaves anything here without having opened that, so it is there without a network too.
 */
export async function cleanUpAfterSignOut(end: SessionEnd, leaver?: Leaver): Promise<void> {
  try {
    const { leaveNothing } = await import('../offline/leave_nothing');
    await leaveNothing(end, leaver);
  } catch {
    // She leaves all the same.
  }
}
