import { Table } from '../engine/table';

export interface Measurement {
  id: string;
  patientId: string;
  type: string;
  /** In the unit in which it was read; so is the second value. */
  value: number;
  /** The diastolic pressure. */
  secondaryValue: number | null;
  unit: string;
  measuredAt: string;
  source:
    | 'VALIDATED_MEDICAL_DEVICE'
    | 'CONSUMER_DEVICE'
    | 'MANUAL_ENTRY'
    | 'PROFESSIONAL_ENTRY'
    | 'ESTIMATE'
    | 'IMPORTED'
    | 'PHONE_SENSOR';
  /** A reading is never removed, only marked as wrong. */
  status: 'ACTIVE' | 'ENTERED_IN_ERROR';
  quality: 'GOOD' | 'QUESTIONABLE' | 'INVALID' | 'UNKNOWN';
  context: Record<string, unknown> | null;
  /** Who entered or sent it. */
  recordedBy: string;
}

/** A measuring device of a patient's own. What it has sent stays when it goes. */
export interface PatientDevice {
  id: string;
  patientId: string;
  label: string | null;
  model: string | null;
  pairedAt: string;
  revokedAt: string | null;
}

/** That a reading lies outside of what was agreed for the patient. */
export interface MeasurementAlert {
  id: string;
  patientId: string;
  type: string;
  severity: 'URGENT' | 'WARNING' | 'WATCH';
  value: number;
  unit: string | null;
  /** What was agreed. */
  lowThreshold: number | null;
  highThreshold: number | null;
  raisedAt: string;
  /** Somebody has seen it; it stays open until it is resolved. */
  acknowledgedByUserId: string | null;
  note: string | null;
  resolvedAt: string | null;
}

/** A reading that was due and didn't come in time. */
export interface MissedReading {
  id: string;
  patientId: string;
  type: string;
  status: 'OPEN' | 'ESCALATED' | 'COMPLETED' | 'EXPIRED';
  dueAt: string;
  /** For each reminder, how it went on each way it was sent. */
  reminders: ('DELIVERED' | 'FAILED')[][];
}

export const createMeasurementTables = () => ({
  patientDevices: new Table<PatientDevice>(),
  measurements: new Table<Measurement>(),
  measurementAlerts: new Table<MeasurementAlert>(),
  missedReadings: new Table<MissedReading>(),
});
