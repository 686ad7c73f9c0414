/** What a patient says about the medicines that she takes, and what her care team sees of it. */
export interface MyMedicineProcedures {
  /** Records a dose once, also when a nurse was first. The same event, sent again, is still the same record. */
  record_dose: {
    params: {
      p_dose: string;
      p_taken: boolean;
      p_taken_at: string;
      p_skip_reason: string | null;
      p_client_event_id: string;
    };
    /** What has become of the dose. */
    answer: string;
  };
  report_adverse_event: {
    params: {
      p_patient: string;
      p_description: string;
      p_severity: SideEffectSeverity;
      /** Null when she doesn't know which treatment it comes from. */
      p_plan: string | null;
    };
    /** The key is "adviceAdverseSevere" when she has to find help now. */
    answer: { advice_key: string; treatment_changed: boolean };
  };
  /** The doses of the last days, today's included. */
  patient_adherence_board: { params: { p_patient: string; p_days: number }; answer: IntakeRow[] | null };
}

export type SideEffectSeverity = 'MILD' | 'MODERATE' | 'SEVERE';

/** How a patient has taken one of her treatments. */
export interface IntakeRow {
  medication: string | null;
  strength: string | null;
  dose: string | null;
  taken: number;
  missed: number | null;
  /** The earliest first. */
  doses: { at: string; status: string }[] | null;
}

export interface MyMedicineTables {
  medication_plans: MedicationPlanRow;
  medication_doses: MedicationDoseRow;
}

/** Who says that she takes it. */
export type PlanSource = 'PRESCRIPTION' | 'PATIENT';

export type PlanStatus = 'ACTIVE' | 'INTERRUPTION_REPORTED' | 'COMPLETED' | 'STOPPED';

export interface MedicationPlanRow {
  id: string;
  patient_id: string;
  medication_name: string;
  strength: string | null;
  dose_text: string;
  source: PlanSource;
  status: PlanStatus;
  /** Calendar days. */
  start_date: string | null;
  end_date: string | null;
  /** "08:00:00" */
  reminder_times: string[] | null;
  created_at: string;
}

export interface MedicationDoseRow {
  id: string;
  plan_id: string;
  patient_id: string;
  scheduled_at: string;
  status: string;
}
