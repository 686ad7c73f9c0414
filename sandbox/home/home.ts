import { homeDecisions } from './decisions';
import { homeProcedures } from './procedures';

export const home = {
  procedures: [homeProcedures],
  decisions: [homeDecisions],
};
