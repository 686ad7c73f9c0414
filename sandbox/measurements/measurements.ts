import { deviceProcedures, deviceViews, seedDevices } from './devices';
import { growthProcedures } from './growth/growth';
import { keepMissedReadingsCurrent } from './missed_readings';
import { seedMonitoredPatient } from './monitored_patient';
import { monitoringProcedures } from './monitoring';
import { planProcedures } from './plans';
import { measurementProcedures } from './procedures';
import { seedMeasurements } from './seeds';
import { sensorSessionProcedures } from './sensor_sessions';
import { measurementViews } from './views';

export const measurements = {
  routines: [keepMissedReadingsCurrent],
  procedures: [
    measurementProcedures,
    monitoringProcedures,
    planProcedures,
    deviceProcedures,
    growthProcedures,
    sensorSessionProcedures,
  ],
  views: [measurementViews, deviceViews],
  seeds: [seedDevices, seedMeasurements, seedMonitoredPatient],
};
