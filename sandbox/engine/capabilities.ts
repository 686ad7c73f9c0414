import type { Bucket } from '../../contract/bucket';
import type { Row } from '../tables';
import type { User } from './auth/tables';
import type { Decision, Listing } from './implementation';
import type { BucketRules } from './storage/bucket_rules';
import type { World } from './world';

/** What the engine serves and doesn't know itself; `everything.ts` lists it. */
export interface Capabilities {
  /** By name, as the contract types them. */
  procedures: object;
  requests: object;
  /** By schema and name. */
  views: object;
  inserts: object;
  decisions: Record<string, Decision>;
  listings: Record<string, Listing>;
  buckets: Record<Bucket, BucketRules>;
  /** Begins what somebody has who has just signed up. */
  welcome(world: World, user: Readonly<User>): void;
  /** Lets somebody's phones know of a new line in her notification centre. */
  announce(world: World, line: Readonly<Row<'notifications'>>): void;
}
