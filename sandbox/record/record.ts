import { recordBuckets } from './buckets';
import { seedComingDue, tellWhatComesDue } from './coming_due';
import { recordDecisions } from './decisions';
import { recordProcedures } from './procedures';
import { seedRecords } from './seeds';
import { vaccinationProcedures } from './vaccinations';
import { recordInserts, recordViews } from './views';

export const record = {
  procedures: [recordProcedures, vaccinationProcedures],
  views: [recordViews],
  inserts: [recordInserts],
  decisions: [recordDecisions],
  seeds: [seedRecords, seedComingDue],
  routines: [tellWhatComesDue],
  buckets: [recordBuckets],
};
