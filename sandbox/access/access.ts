import { accountSecurityProcedures } from './account_security';
import { identityBuckets } from './buckets';
import { identityProcedures } from './identity';
import { accessListings } from './listings';
import { recoveryDecisions } from './recovery_decisions';
import { identityRequests } from './requests';
import { identityViews } from './views';

export const access = {
  procedures: [identityProcedures, accountSecurityProcedures],
  identityViews: [identityViews],
  requests: [identityRequests],
  decisions: [recoveryDecisions],
  listings: [accessListings],
  buckets: [identityBuckets],
};
