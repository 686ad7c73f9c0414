import { cycleProcedures } from './cycle';
import { pregnancyProcedures } from './pregnancies';

export const maternity = {
  procedures: [pregnancyProcedures, cycleProcedures],
};
