import { cycleProcedures } from './cycle';
import { maternityDecisions } from './decisions';
import { pregnancyProcedures } from './pregnancies';
import { seedMaternity } from './seeds';

export const maternity = {
  procedures: [pregnancyProcedures, cycleProcedures],
  decisions: [maternityDecisions],
  seeds: seedMaternity,
};
