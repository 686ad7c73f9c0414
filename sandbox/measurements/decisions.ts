/*
 * Offers the latest active manual readings, the last in the table first, and withdraws the one
 * that is chosen.
 */
import type { Decision } from '../engine/implementation';
import { isOpenAlert } from './alerts';

/** What somebody has measured lately; older mistakes are rarely noticed. */
const mostReadings = 100;

export const measurementDecisions: Record<string, Decision> = {
  refuse_reading: {
    title: 'Mark a reading as wrong',
    subjects: ({ measurements, patients }) =>
      measurements
        .where(({ source, status }) => source === 'MANUAL_ENTRY' && status === 'ACTIVE')
        .slice(-mostReadings)
        .reverse()
        .map(({ id, patientId, type, value, unit }) => ({
          id,
          label: `${patients.get(patientId)?.fullName}: ${type} ${value} ${unit}`,
        })),
    // The row stays and changes its status, so that whoever asks for ACTIVE readings passes over
    // it. Its open alerts are resolved too, or they would outlive the reading they rest on.
    decide(id, { tables, clock }) {
      tables.measurements.update(id, { status: 'ENTERED_IN_ERROR' });
      const raised = tables.measurementAlerts.where((alert) => alert.readingId === id && isOpenAlert(alert));
      for (const alert of raised) tables.measurementAlerts.update(alert.id, { resolvedAt: clock.now() });
    },
  },
};
