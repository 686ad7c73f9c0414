import { teleconsultationProcedures } from './procedures';

export const teleconsultation = {
  procedures: [teleconsultationProcedures],
};
