import { recordBuckets } from './buckets';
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
  seeds: [seedRecords],
  buckets: [recordBuckets],
};
