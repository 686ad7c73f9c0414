import type { Caller } from '../caller';
import type { World } from '../world';

/** Files lie in folders that are named for their owner: a user, a patient, an organisation or a conversation. */
export interface BucketRules {
  contentTypes: string[];
  mayAdd(caller: Caller, owner: string): boolean;
  mayRead(caller: Caller, owner: string, path: string, world: World): boolean;
}

export const isOwn = (caller: Caller, owner: string): boolean => caller.userId === owner;
