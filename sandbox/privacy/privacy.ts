import { privacyDecisions } from './decisions';
import { privacyProcedures } from './procedures';
import { seedPrivacy } from './seeds';

export const privacy = {
  procedures: [privacyProcedures],
  decisions: [privacyDecisions],
  seeds: [seedPrivacy],
};
