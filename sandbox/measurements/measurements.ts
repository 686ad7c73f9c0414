import { seedMonitoredPatient } from './monitored_patient';
import { monitoringProcedures } from './monitoring';
import { measurementProcedures } from './procedures';
import { seedMeasurements } from './seeds';
import { measurementViews } from './views';

export const measurements = {
  procedures: [measurementProcedures, monitoringProcedures],
  views: [measurementViews],
  seeds: [seedMeasurements, seedMonitoredPatient],
};
