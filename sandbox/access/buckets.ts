import { type BucketRules, isOwn, megabyte } from '../engine/storage/bucket_rules';

export const identityBuckets = {
  'identity-documents': {
    contentTypes: ['image/jpeg'],
    maxBytes: 10 * megabyte,
    mayAdd: isOwn,
    mayRead: isOwn,
  },
} satisfies Record<string, BucketRules>;
