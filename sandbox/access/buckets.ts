import { type BucketRules, isOwn } from '../engine/storage/bucket_rules';

export const identityBuckets = {
  'identity-documents': {
    contentTypes: ['image/jpeg'],
    mayAdd: isOwn,
    mayRead: isOwn,
  },
} satisfies Record<string, BucketRules>;
