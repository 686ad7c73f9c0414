import { accountBuckets } from './buckets';
import { accountDecisions } from './decisions';
import { accountListings } from './listings';
import { personProcedures } from './person';
import { seedPeople } from './seeds';
import { sessionProcedures } from './sessions';

export const account = {
  procedures: [sessionProcedures, personProcedures],
  decisions: [accountDecisions],
  seeds: [seedPeople],
  buckets: [accountBuckets],
  listings: [accountListings],
};
