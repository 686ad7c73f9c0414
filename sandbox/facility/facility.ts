import { bedProcedures } from './beds';
import { documentProcedures } from './documents';
import { facilityProcedures } from './facilities';
import { plannedAdmissionProcedures } from './planned_admissions';
import { remindManagers } from './reminders';
import { seedFacility } from './seeds';
import { serviceProcedures } from './services';
import { facilityStaff } from './staff/staff';
import { stayProcedures } from './stays';

export const facility = {
  procedures: [
    facilityProcedures,
    documentProcedures,
    serviceProcedures,
    bedProcedures,
    stayProcedures,
    plannedAdmissionProcedures,
    ...facilityStaff.procedures,
  ],
  buckets: facilityStaff.buckets,
  routines: [remindManagers, ...facilityStaff.routines],
  seeds: [...seedFacility, ...facilityStaff.seeds],
};
