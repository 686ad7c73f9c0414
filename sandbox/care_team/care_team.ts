import { careTeamDecisions } from './decisions';
import { careTeamProcedures } from './procedures';
import { seedCareTeams } from './seeds';

export const careTeam = {
  procedures: [careTeamProcedures],
  decisions: [careTeamDecisions],
  seeds: [seedCareTeams],
};
