import type { BucketRules } from '../engine/storage/bucket_rules';
import { mayReadCase } from './photo_access';

export const photoBuckets = {
  'dermatology-images': {
    contentTypes: ['image/jpeg'],
    mayAdd: (caller, owner) => caller.actsFor(owner),
    mayRead: (caller, owner, path, world) =>
      caller.actsFor(owner) || mayReadCase(world, caller, path.split('/')[1] ?? ''),
  },
} satisfies Record<string, BucketRules>;
