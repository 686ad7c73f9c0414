import type { BucketRules } from '../engine/storage/bucket_rules';

export const messageBuckets = {
  'connect-attachments': {
    contentTypes: ['audio/mp4', 'image/png', 'image/jpeg'],
    // Whether somebody may still write is decided with the message.
    mayAdd: (caller, owner) => caller.hasTakenPartIn(owner),
    mayRead: (caller, owner) => caller.takesPartIn(owner),
  },
} satisfies Record<string, BucketRules>;
