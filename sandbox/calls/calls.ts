import { callDecisions } from './call_decisions';
import { callProcedures, callRequests, callViews } from './call_procedures';

export const calls = {
  procedures: [callProcedures],
  views: [callViews],
  requests: [callRequests],
  decisions: [callDecisions],
};
