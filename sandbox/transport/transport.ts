import { missionProcedures } from './missions';
import { seedTransport } from './seeds';
import { cancelUntakenMissions, replaceLostCrews, serviceProcedures } from './services';

export const transport = {
  procedures: [serviceProcedures, missionProcedures],
  routines: [replaceLostCrews, cancelUntakenMissions],
  seeds: [seedTransport],
};
