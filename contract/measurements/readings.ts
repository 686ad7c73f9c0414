export interface MeasurementProcedures {
  /** One answer for each reading. A reading that is known already by its client id is no second one. */
  record_measurements: {
    params: { p_patient: string; p_items: MeasurementItem[] };
    answer: MeasurementSubmitResult[];
  };
  measurement_summary: { params: Period & { p_type: string }; answer: MeasurementSummaryRow };
  adherence_summary: { params: Period; answer: { plans: AdherenceRow[] } };
  /** The open ones, the gravest first. */
  patient_measurement_alerts: { params: { p_patient: string }; answer: MeasurementAlertRow[] | null };
  monitoring_notification_log: {
    params: { p_patient: string; p_days: number };
    answer: { missed: MissedReadingRow[] | null; notifications: MonitoringNotificationRow[] | null };
  };
  /** Writes a report of that time into the patient's record. */
  generate_monitoring_report: { params: Period; answer: null };
}

interface Period {
  p_patient: string;
  /** Instants in UTC. */
  p_from: string;
  p_to: string;
}

export interface MeasurementSummaryRow {
  type: string;
  count: number;
  min: number | null;
  avg: number | null;
  max: number | null;
  unit: string | null;
  open_alerts: number;
}

export interface AdherenceRow {
  medication: string;
  /** In per cent of the doses that were due; none when there were none. */
  adherence_rate: number | null;
  missed: number;
}

/** Where a reading comes from, which says how far to trust it. */
export type MeasurementSource =
  | 'VALIDATED_MEDICAL_DEVICE'
  | 'CONSUMER_DEVICE'
  | 'MANUAL_ENTRY'
  | 'PROFESSIONAL_ENTRY'
  | 'ESTIMATE'
  | 'IMPORTED'
  | 'PHONE_SENSOR';

export interface MeasurementAlertRow {
  /** "URGENT", "WARNING" or a lower one. */
  severity: string;
  type: string;
  value: number;
  /** The diastolic pressure, which may be what is wrong. */
  value_secondary: number | null;
  unit: string | null;
  raised_at: string;
}

export interface MissedReadingRow {
  type: string;
  /** "OPEN", "ESCALATED", "COMPLETED" or "EXPIRED". */
  status: string;
  due_at: string;
  reminders_sent: number;
}

/** One reminder, and whether it arrived on each way it was sent. */
export interface MonitoringNotificationRow {
  deliveries: { status: string }[] | null;
}

export interface MeasurementItem {
  client_id: string;
  type: string;
  value: number;
  /** The diastolic pressure. */
  value_secondary?: number | null;
  unit: string;
  /** An instant in UTC. */
  measured_at: string;
  device_id?: string;
  quality: 'GOOD' | 'QUESTIONABLE' | 'INVALID' | 'UNKNOWN';
  quality_reason?: string;
  context?: Record<string, unknown>;
  /** Made with the phone's camera. */
  estimate?: true;
}

export interface MeasurementSubmitResult {
  client_id: string | null;
  status: 'RECORDED' | 'DUPLICATE' | 'REJECTED';
  /** Why a reading was rejected. */
  reason: string | null;
  evaluation: MeasurementEvaluation | null;
}

/**
 * What a value says about the patient: outside of what her doctor has set once more, and the care team knows;
 * dangerous, and the care team knows; or to be measured again.
 */
export type MeasurementEvaluation = 'ALERT_RAISED' | 'URGENT_VALUE' | 'ISOLATED_BREACH_REMEASURE';

export interface MeasurementTables {
  measurements: MeasurementRow;
}

export interface MeasurementRow {
  id: string;
  patient_id: string;
  measurement_type: string;
  value_primary: number;
  /** The diastolic pressure. */
  value_secondary: number | null;
  unit: string;
  /** The primary value in the one unit in which all readings of its type are compared. */
  value_canonical: number;
  measured_at: string;
  source: MeasurementSource;
  status: 'ACTIVE' | 'ENTERED_IN_ERROR';
  context: Record<string, unknown> | null;
}
