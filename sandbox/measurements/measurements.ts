/*
 * Joins what the modules of this folder offer into one object, sorted by kind, for whoever
 * assembles the sandbox.
 */
import { measurementDecisions } from './decisions';
import { deviceProcedures, deviceViews, seedDevices } from './devices';
import { growthProcedures } from './growth/growth';
import { keepMissedReadingsCurrent } from './missed_readings';
import { seedMonitoredPatient } from './monitored_patient';
import { monitoringProcedures } from './monitoring';
import { planProcedures } from './plans';
import { measurementProcedures } from './procedures';
import { seedMeasurements } from './seeds';
import { seedNights, sensorListings, sensorSessionProcedures, sensorSessionViews } from './sensor_sessions';
import { smartHealthProcedures } from './smart_health';
import { measurementViews } from './views';

/**
 * A new group of procedures, views or seeds has to be added to its list to be part of this object.
 * Routines and seeds stand here as functions that haven't been called; they need a world to work
 * on.
 */
export const measurements = {
  routines: [keepMissedReadingsCurrent],
  procedures: [
    measurementProcedures,
    monitoringProcedures,
    planProcedures,
    deviceProcedures,
    growthProcedures,
    sensorSessionProcedures,
    smartHealthProcedures,
  ],
  views: [measurementViews, deviceViews, sensorSessionViews],
  listings: [sensorListings],
  decisions: [measurementDecisions],
  seeds: [seedDevices, seedMeasurements, seedMonitoredPatient, seedNights],
};
