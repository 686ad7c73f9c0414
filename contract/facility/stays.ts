/** The administrative side of the stays that clinicians begin and end, and the admissions that are planned. */
export interface StayProcedures {
  facility_stays: {
    params: {
      p_org: string;
      p_scope: StayScope;
      /** Calendar days, for a period. */
      p_from?: string | null;
      p_to?: string | null;
    };
    answer: StayRow[] | null;
  };
  move_admission: {
    params: { p_admission: string; p_to_department: string; p_note: string | null };
    answer: null;
  };
  plan_discharge: { params: { p_admission: string; p_date: string }; answer: null };
  /** Refused while the patient is still there. */
  close_admission_admin: {
    params: { p_admission: string; p_destination: DischargeDestination; p_reason: string | null };
    answer: null;
  };
  /** From a day on. */
  facility_planned_admissions: {
    params: { p_org: string; p_from: string };
    answer: PlannedAdmissionRow[] | null;
  };
  save_planned_admission: {
    params:
      | { p_org: string; p_id: null; p: NewPlannedAdmission }
      | { p_org: string; p_id: string; p: PlannedAdmissionOutcome };
    answer: null;
  };
}

export type StayScope = 'CURRENT' | 'TO_CLOSE' | 'PERIOD';
export type StayStatus = 'ADMITTED' | 'DISCHARGED' | 'TRANSFERRED' | 'LEFT_AGAINST_ADVICE' | 'DECEASED';
export const dischargeDestinations = ['HOME', 'OTHER_FACILITY', 'OTHER'] as const;
export type DischargeDestination = (typeof dischargeDestinations)[number];
export type PlannedAdmissionStatus = 'PLANNED' | 'ADMITTED' | 'NO_SHOW' | 'CANCELLED';

export interface StayRow {
  id: string;
  patient: string;
  department: string;
  department_id: string;
  status: StayStatus;
  admitted_at: string;
  ended_at: string | null;
  length_days: number;
  /** The bed's label. */
  bed: string | null;
  discharge_planned_on: string | null;
  /** Nothing is left to do for the administration. */
  admin_closed: boolean;
}

export interface PlannedAdmissionRow {
  id: string;
  /** A name or a reference, never a medical reason. */
  patient_label: string;
  department: string;
  planned_for: string;
  status: PlannedAdmissionStatus;
  bed: string | null;
  status_reason: string | null;
}

export interface NewPlannedAdmission {
  department_id: string;
  patient_label: string;
  planned_for: string;
  admin_note: string;
}

export interface PlannedAdmissionOutcome {
  status: Exclude<PlannedAdmissionStatus, 'PLANNED'>;
  /** Why it was called off. */
  status_reason: string | null;
}
