import { type BucketRules, isOwn } from '../engine/storage/bucket_rules';

export const accountBuckets = {
  'profile-photos': {
    contentTypes: ['image/jpeg', 'image/png', 'image/webp'],
    mayAdd: isOwn,
    mayRead: (caller) => caller.userId !== null,
  },
} satisfies Record<string, BucketRules>;
