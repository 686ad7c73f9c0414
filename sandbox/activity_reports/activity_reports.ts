/*
 * Gathers the procedures, requests and seeds behind activity reports and facility exports into one
 * object.
 */
import { exportProcedures } from './exports';
import { reportProcedures } from './reports';
import { seedActivityReports } from './seeds';
import { summaryRequests } from './summaries';

export const activityReports = {
  procedures: [reportProcedures, exportProcedures],
  requests: summaryRequests,
  seeds: seedActivityReports,
};
