import { signedInUserId } from '../../core/backend/stored_session';
import { keptByPerson } from '../../core/offline/kept_by_person';

const asked = keptByPerson('tuvela.asked_name.v1', ({ userId }) => String(userId));

export interface DecidedName {
  name: string;
  isAccepted: boolean;
}

const isSameName = (one: string, other: string) =>
  one.localeCompare(other, 'fr', { sensitivity: 'accent' }) === 0;

/**
 * What became of the name that she asked for. The backend only tells that a request waits: once none does, her name
 * shows whether it was accepted. It is told until she has read it, or asks again.
 */
export async function decidedName(present: string, pending: string | null): Promise<DecidedName | null> {
  const userId = signedInUserId();
  if (pending) {
    await asked.save({ userId, name: pending });
    return null;
  }
  const name = (await asked.load(userId))?.name;
  // Whoever runs an organisation and has no record has no name here that could tell.
  if (typeof name !== 'string' || !present) return null;
  return { name, isAccepted: isSameName(name, present) };
}

export const forgetAskedName = (): Promise<void> => asked.clear(signedInUserId());
