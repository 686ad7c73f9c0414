import { careTeamProcedures } from './procedures';
import { seedCareTeams } from './seeds';

export const careTeam = {
  procedures: [careTeamProcedures],
  seeds: [seedCareTeams],
};
