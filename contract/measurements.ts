export interface MeasurementProcedures {
  /** One answer for each reading. A reading that is known already by its client id is no second one. */
  record_measurements: {
    params: { p_patient: string; p_items: MeasurementItem[] };
    answer: MeasurementVerdict[];
  };
  /** Removes a measuring device; its readings stay. */
  revoke_patient_device: { params: { p_device: string }; answer: null };
}

export interface MeasurementItem {
  client_id: string;
  type: string;
  value: number;
  /** The diastolic pressure. */
  value_secondary?: number;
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

export interface MeasurementVerdict {
  client_id: string | null;
  status: 'RECORDED' | 'DUPLICATE' | 'REJECTED';
  /** Why a reading was rejected. */
  reason: string | null;
  evaluation: string | null;
}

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
  source: string;
  status: 'ACTIVE' | 'ENTERED_IN_ERROR';
  context: Record<string, unknown> | null;
}
