import { careTeamDecisions } from './decisions';
import { careTeamProcedures } from './procedures';
import { seedCareTeams } from './seeds';
import { careTeamViews } from './views';

export const careTeam = {
  procedures: [careTeamProcedures],
  views: [careTeamViews],
  decisions: [careTeamDecisions],
  seeds: [seedCareTeams],
};
