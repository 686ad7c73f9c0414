import { cycleProcedures } from './cycle';
import { pregnancyProcedures } from './pregnancies';
import { seedMaternity } from './seeds';

export const maternity = {
  procedures: [pregnancyProcedures, cycleProcedures],
  seeds: seedMaternity,
};
