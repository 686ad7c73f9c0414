import { signedInUserId } from '../backend/stored_session';
import { readSecureMap, writeSecureMap } from '../platform/secure_map';
import { deleteSecure } from '../platform/secure_storage';

/** Where the account stood the last time. A start without a network leads there, to all that this phone keeps. */
const name = 'tuvela.onboarding';

export const keepOnboarding = (answer: object): Promise<void> =>
  writeSecureMap(name, { userId: signedInUserId(), answer });

export async function recallOnboarding(): Promise<unknown> {
  const kept = await readSecureMap(name);
  return kept?.userId === signedInUserId() ? kept.answer : null;
}

export const forgetOnboarding = (): Promise<void> => deleteSecure(name);
