import type { Caller } from '../engine/caller';
import { type BucketRules, isOwn, megabyte } from '../engine/storage/bucket_rules';

const isOwnOrManaged = (caller: Caller, owner: string): boolean =>
  isOwn(caller, owner) || caller.manages(owner);

export const dossierBuckets = {
  'compliance-documents': {
    contentTypes: ['image/jpeg'],
    maxBytes: 10 * megabyte,
    mayAdd: isOwnOrManaged,
    mayRead: isOwnOrManaged,
  },
} satisfies Record<string, BucketRules>;
