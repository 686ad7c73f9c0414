import { helpDecisions } from './decisions';
import { helpProcedures } from './procedures';
import { seedSupport } from './seeds';
import { helpViews } from './views';

export const help = {
  procedures: [helpProcedures],
  views: [helpViews],
  decisions: [helpDecisions],
  seeds: [seedSupport],
};
