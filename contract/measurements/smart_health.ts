import type { MeasurementTypeCode } from './measurement_types';

export interface SmartHealthProcedures {
  /** The newest reading of each type. */
  smart_health_overview: {
    params: { p_patient: string };
    answer: { latest: LatestReadingRow[] | null; open_alerts: number | null };
  };
  /** What can be seen in the readings of the last days. */
  measurement_observations: { params: { p_patient: string; p_days: number }; answer: ObservationsAnswer };
  measurement_report_rows: {
    params: {
      p_patient: string;
      /** Instants in UTC. */
      p_from: string;
      p_to: string;
      /** Null for all. */
      p_types: MeasurementTypeCode[] | null;
    };
    answer: ReportAnswer;
  };
}

/** How far to trust a reading. */
export interface Provenance {
  category: 'A_DEVICE' | 'B_PHONE_SENSOR' | 'C_ESTIMATE' | 'D_IMPORTED' | 'E_MANUAL';
  validation:
    | 'VALIDATED_MEDICAL_DEVICE'
    | 'DEVICE_NOT_MEDICALLY_VALIDATED'
    | 'PHONE_SENSOR_NOT_VALIDATED'
    | 'ESTIMATE_NOT_VALIDATED'
    | 'IMPORTED_UNVERIFIED'
    | 'PROFESSIONAL_ENTRY'
    | 'PATIENT_REPORTED';
  /** From 0 to 1, where a phone has measured. */
  signal_quality: number | null;
  device: string | null;
}

export interface LatestReadingRow extends Provenance {
  type: string;
  value: number;
  /** The diastolic pressure. */
  value_secondary: number | null;
  unit: string;
  measured_at: string;
}

export interface ReportReadingRow extends LatestReadingRow {
  method: string | null;
  algorithm_version: string | null;
  quality: string;
}

export interface ReportAnswer {
  patient: { name: string | null; date_of_birth: string | null } | null;
  /** In the order in which they are printed. */
  rows: ReportReadingRow[] | null;
}

export interface ObservationsAnswer {
  urgent_alerts: number | null;
  medical_alerts: number;
  /** What a plan had asked for and nobody has measured. */
  missing: number;
  data_quality: { low_quality_estimates: number | null; inconsistent_pairs: number | null } | null;
  statistics: MeasurementStatistic[] | null;
  note: string | null;
}

export interface MeasurementStatistic {
  type: string;
  count: number;
  mean: number;
  unit: string | null;
  min: number;
  max: number;
  first: number;
  last: number;
  /** Far from what this patient usually has. */
  unusual_last_value: boolean;
}
