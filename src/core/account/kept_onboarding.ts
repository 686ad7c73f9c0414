import { signedInUserId } from '../backend/stored_session';
import type { KeptName } from '../offline/kept_names';
import { readSecureMap, writeSecureMap } from '../offline/secure_map';

const keptOnboarding: KeptName = 'tuvela.onboarding';

/** Where the account stood the last time. A start without a network leads there, to all that this phone keeps. */
export const keepOnboarding = (answer: object): Promise<void> =>
  writeSecureMap(keptOnboarding, { userId: signedInUserId(), answer });

export async function recallOnboarding(): Promise<unknown> {
  const kept = await readSecureMap(keptOnboarding);
  return kept?.userId === signedInUserId() ? kept.answer : null;
}
