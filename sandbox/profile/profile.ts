import { profileDecisions } from './decisions';
import { profileProcedures } from './procedures';
import { profileViews } from './views';

export const profile = {
  procedures: [profileProcedures],
  views: [profileViews],
  decisions: [profileDecisions],
};
