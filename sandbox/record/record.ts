import { recordBuckets } from './buckets';
import { recordProcedures } from './procedures';
import { seedRecords } from './seeds';
import { vaccinationProcedures } from './vaccinations';
import { recordInserts, recordViews } from './views';

export const record = {
  procedures: [recordProcedures, vaccinationProcedures],
  views: [recordViews],
  inserts: [recordInserts],
  seeds: [seedRecords],
  buckets: [recordBuckets],
};
