import { type BucketRules, isOwn, megabyte } from '../engine/storage/bucket_rules';

export const accountBuckets = {
  'profile-photos': {
    contentTypes: ['image/jpeg', 'image/png', 'image/webp'],
    maxBytes: 10 * megabyte,
    mayAdd: isOwn,
    mayRead: (caller) => caller.userId !== null,
  },
} satisfies Record<string, BucketRules>;
