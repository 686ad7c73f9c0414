/** A draft is known to its writer alone. */
export type PrescriptionStatus =
  'DRAFT' | 'SIGNED' | 'PARTIALLY_DISPENSED' | 'DISPENSED' | 'REVOKED' | 'EXPIRED';

export interface PrescriptionTables {
  /** Those of the signed-in person and of whom she represents; never what she wrote or sold for others. */
  prescriptions: {
    id: string;
    patient_id: string;
    status: PrescriptionStatus;
    created_at: string;
  };
  prescription_versions: PrescriptionVersionRow;
}

export interface PrescriptionVersionRow {
  id: string;
  prescription_id: string;
  /** "SIGNED", or "DRAFT" as long as it isn't. */
  status: string;
  /** A calendar day; it is valid until that day ends. */
  valid_until: string;
  signed_at: string | null;
  /** What the code holds that a pharmacy reads. */
  qr_token: string | null;
  prescription_items(): PrescriptionItemRow[];
}

export interface PrescriptionItemRow {
  id: string;
  line_no: number;
  medication_name: string;
  strength: string | null;
  form: string | null;
  dose_text: string | null;
  frequency_text: string;
  duration_days: number | null;
}
