import { coverageDecisions } from './decisions';
import { seedInsurersAndPlans } from './insurer_seeds';
import { coverageListings } from './listings';
import { seedMembers } from './member_seeds';
import { membershipProcedures, membershipViews } from './memberships';
import { myCoverageProcedures } from './my_coverage';
import { planProcedures, planViews } from './plans';

export const coverage = {
  procedures: [planProcedures, membershipProcedures, myCoverageProcedures],
  views: [planViews, membershipViews],
  decisions: [coverageDecisions],
  listings: [coverageListings],
  seeds: [seedInsurersAndPlans, seedMembers],
};
