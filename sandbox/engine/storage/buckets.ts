import type { Bucket } from '../../../contract/bucket';
import { mayReadCase } from '../../photos/photo_access';
import type { Caller } from '../caller';
import type { World } from '../world';

interface BucketRules {
  contentTypes: string[];
  maxBytes: number;
  mayAdd(caller: Caller, owner: string): boolean;
  mayRead(caller: Caller, owner: string, path: string, world: World): boolean;
}

const megabyte = 1_048_576;
const pictures = ['image/jpeg', 'image/png', 'image/webp'];
const isOwn = (caller: Caller, owner: string): boolean => caller.userId === owner;

export const buckets: Record<Bucket, BucketRules> = {
  'identity-documents': {
    contentTypes: ['image/jpeg'],
    maxBytes: 10 * megabyte,
    mayAdd: isOwn,
    mayRead: isOwn,
  },
  'profile-photos': {
    contentTypes: pictures,
    maxBytes: 10 * megabyte,
    mayAdd: isOwn,
    mayRead: (caller) => caller.userId !== null,
  },
  'compliance-documents': {
    contentTypes: ['image/jpeg'],
    maxBytes: 10 * megabyte,
    mayAdd: (caller, owner) => isOwn(caller, owner) || caller.manages(owner),
    mayRead: (caller, owner) => isOwn(caller, owner) || caller.manages(owner),
  },
  'connect-attachments': {
    contentTypes: ['audio/mp4', 'image/png', 'image/jpeg'],
    maxBytes: 10 * megabyte,
    // Whether somebody may still write is decided with the message.
    mayAdd: (caller, owner) => caller.hasTakenPartIn(owner),
    mayRead: (caller, owner) => caller.takesPartIn(owner),
  },
  'staff-documents': {
    contentTypes: ['application/pdf', 'image/png', 'image/jpeg'],
    maxBytes: 10 * megabyte,
    mayAdd: (caller, owner) => caller.manages(owner),
    mayRead: (caller, owner) => caller.manages(owner),
  },
  'medical-documents': {
    contentTypes: ['application/pdf', 'image/png', 'image/jpeg'],
    maxBytes: 20 * megabyte,
    mayAdd: (caller, owner) => caller.actsFor(owner) || caller.caresFor(owner),
    mayRead: (caller, owner) => caller.actsFor(owner) || caller.caresFor(owner),
  },
  'dermatology-images': {
    contentTypes: ['image/jpeg'],
    maxBytes: 10 * megabyte,
    mayAdd: (caller, owner) => caller.actsFor(owner),
    mayRead: (caller, owner, path, world) =>
      caller.actsFor(owner) || mayReadCase(world, caller, path.split('/')[1] ?? ''),
  },
};
