import { missionProcedures } from './missions';
import { seedTransport } from './seeds';
import { cancelUntakenMissions, serviceProcedures } from './services';

export const transport = {
  procedures: [serviceProcedures, missionProcedures],
  routines: [cancelUntakenMissions],
  seeds: [seedTransport],
};
