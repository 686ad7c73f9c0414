import { assistantDecisions } from './decisions';
import { assistantProcedures } from './procedures';
import { tellUnseenAnswers } from './requests';
import { seedAssistant } from './seeds';
import { assistantViews } from './views';

export const assistant = {
  procedures: [assistantProcedures],
  views: [assistantViews],
  decisions: [assistantDecisions],
  seeds: [seedAssistant],
  routines: [tellUnseenAnswers],
};
