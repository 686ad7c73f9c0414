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
