import { missionProcedures } from './missions';
import { seedTransport } from './seeds';
import { serviceProcedures } from './services';

export const transport = {
  procedures: [serviceProcedures, missionProcedures],
  seeds: [seedTransport],
};
