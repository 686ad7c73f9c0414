import type { DeviceModelRow } from '../../contract/measurements/devices';
import type { MonitoringProgram, PlanItem } from '../../contract/measurements/plans';
import type { MeasurementEvaluation, MeasurementSource } from '../../contract/measurements/readings';
import type { SensorSession } from '../../contract/measurements/sensor_sessions';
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
  source: MeasurementSource;
  /** A reading is never removed, only marked as wrong. */
  status: 'ACTIVE' | 'ENTERED_IN_ERROR';
  /** Of the patient's own measuring device. */
  deviceId?: string;
  quality: 'GOOD' | 'QUESTIONABLE' | 'INVALID' | 'UNKNOWN';
  context: Record<string, unknown> | null;
  /** Who entered or sent it. */
  recordedBy: string;
  /** What was answered when it came, for whoever didn't get that answer. */
  evaluation: MeasurementEvaluation | null;
}

/** How a phone has measured; the readings that came of it name it in their context. */
export interface RecordedSession extends SensorSession {
  patientId: string;
  recordedBy: string;
}

/** What a phone has told of its sensors, for each person who has used it. */
export interface PhoneCapabilities {
  id: string;
  userId: string;
  deviceKey: string;
  /** "TECNO Spark 10". */
  label: string;
  system: string;
  sensors: Readonly<Record<string, unknown>>;
  toldAt: string;
}

/** What a professional wants to be measured regularly. */
export interface MonitoringPlan {
  id: string;
  patientId: string;
  authorUserId: string;
  program: MonitoringProgram;
  title: string;
  instructions: string | null;
  items: PlanItem[];
  createdAt: string;
  reminders: PlanReminders | null;
}

export interface PlanReminders {
  toleranceMinutes: number;
  most: number;
  intervalMinutes: number;
  toPatient: boolean;
  toRepresentatives: boolean;
  /** Otherwise an escalation reaches only the author of the plan. */
  toCareTeam: boolean;
  /** Null for never. */
  escalateAfter: number | null;
}

/** A measuring device of a patient's own. What it has sent stays when it goes. */
export interface PatientDevice {
  id: string;
  patientId: string;
  label: string | null;
  modelId: string;
  hardwareIdHash: string;
  pairedAt: string;
  revokedAt: string | null;
}

/** That a reading needs somebody to look. A worse one gets an alert of its own, which nobody has seen yet. */
export interface MeasurementAlert {
  id: string;
  patientId: string;
  readingId: string;
  /** Not safe; or unusual again within a day. */
  severity: 'URGENT' | 'WARNING';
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
  planId: string;
  type: string;
  status: 'OPEN' | 'ESCALATED' | 'COMPLETED' | 'EXPIRED';
  dueAt: string;
  /** For each reminder, how it went on each way it was sent. */
  reminders: ('DELIVERED' | 'FAILED')[][];
}

export const createMeasurementTables = () => ({
  deviceModels: new Table<DeviceModelRow>(),
  patientDevices: new Table<PatientDevice>(),
  measurements: new Table<Measurement>(),
  sensorSessions: new Table<RecordedSession>(),
  phoneCapabilities: new Table<PhoneCapabilities>(),
  monitoringPlans: new Table<MonitoringPlan>(),
  measurementAlerts: new Table<MeasurementAlert>(),
  missedReadings: new Table<MissedReading>(),
});
