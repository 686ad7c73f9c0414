import { laboratoryDecisions } from './decisions';
import { seedLaboratory } from './seeds';
import { laboratoryViews } from './views';

export const laboratory = {
  views: [laboratoryViews],
  decisions: [laboratoryDecisions],
  seeds: [seedLaboratory],
};
