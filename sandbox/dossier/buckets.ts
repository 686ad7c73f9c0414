import type { Caller } from '../engine/caller';
import { type BucketRules, isOwn } from '../engine/storage/bucket_rules';

const isOwnOrManaged = (caller: Caller, owner: string): boolean =>
  isOwn(caller, owner) || caller.manages(owner);

export const dossierBuckets = {
  'compliance-documents': {
    contentTypes: ['image/jpeg'],
    mayAdd: isOwnOrManaged,
    mayRead: isOwnOrManaged,
  },
} satisfies Record<string, BucketRules>;
