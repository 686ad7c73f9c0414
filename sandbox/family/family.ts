import { familyDecisions } from './decisions';
import { familyProcedures } from './procedures';
import { seedOtherParent } from './seeds';
import { familyViews } from './views';

export const family = {
  procedures: [familyProcedures],
  views: [familyViews],
  decisions: [familyDecisions],
  seeds: [seedOtherParent],
};
