import { staffDecisionProcedures } from './decisions';
import { staffReadingProcedures } from './detail';
import { staffBuckets, staffDocumentProcedures } from './documents';
import { followPeriods } from './engagement';
import { staffInvitationProcedures } from './invitations';
import { followOwnDepartures } from './own_departures';
import { staffRegisterProcedures } from './register';
import { remindOfStaff } from './reminders';
import { staffRuleProcedures } from './rules';
import { seedStaff } from './seeds';

/** The people of a facility: declared, invited, checked, moved and ended. */
export const facilityStaff = {
  procedures: [
    staffRegisterProcedures,
    staffRuleProcedures,
    staffReadingProcedures,
    staffDecisionProcedures,
    staffDocumentProcedures,
    staffInvitationProcedures,
  ],
  buckets: [staffBuckets],
  routines: [followOwnDepartures, followPeriods, remindOfStaff],
  seeds: [seedStaff],
};
