import { emergencyDecisions } from './decisions';
import { regulationProcedures } from './regulation';
import { emergencyViews, requestProcedures } from './requests';
import { responseProcedures } from './responses';
import { seedBeds } from './seeds';

export const emergency = {
  procedures: [requestProcedures, responseProcedures, regulationProcedures],
  views: [emergencyViews],
  decisions: [emergencyDecisions],
  seeds: [seedBeds],
};
