import { reportProcedures } from './reports';

export const teleconsultation = {
  procedures: [reportProcedures],
};
