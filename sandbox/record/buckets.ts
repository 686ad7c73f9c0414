import type { Caller } from '../engine/caller';
import type { BucketRules } from '../engine/storage/bucket_rules';

const actsOrCaresFor = (caller: Caller, patientId: string): boolean =>
  caller.actsFor(patientId) || caller.caresFor(patientId);

export const recordBuckets = {
  'medical-documents': {
    contentTypes: ['application/pdf', 'image/png', 'image/jpeg'],
    mayAdd: actsOrCaresFor,
    mayRead: actsOrCaresFor,
  },
} satisfies Record<string, BucketRules>;
