import type { MeasurementTypeCode } from './measurement_types';

export interface MonitoringPlanProcedures {
  /** Answers the identifier of the new plan. */
  create_monitoring_plan: {
    params: {
      p_patient: string;
      p_program: MonitoringProgram;
      p_title: string;
      /** In the order in which they were chosen. */
      p_items: PlanItem[];
      p_instructions: string | null;
    };
    answer: string;
  };
  configure_monitoring_reminders: {
    params: {
      p_plan: string;
      p_items: null;
      /** How late a reading may be before it counts as missed. */
      p_tolerance_minutes: number;
      p_max_reminders: number;
      p_interval_minutes: number;
      p_notify_patient: boolean;
      p_notify_representatives: boolean;
      /** Otherwise only whoever has made the plan hears of an escalation. */
      p_notify_care_team: boolean;
      /** After how many missed readings in a row; null for never. */
      p_escalate_after: number | null;
    };
    answer: null;
  };
  /** The plans of a patient, with what has been measured of them today or over seven days. */
  monitoring_plan_status: { params: { p_patient: string }; answer: MonitoringPlanRow[] | null };
  /** From the latest weight and height. */
  patient_bmi: { params: { p_patient: string }; answer: { available: boolean; bmi: number | null } };
}

export type MonitoringProgram =
  | 'HYPERTENSION'
  | 'DIABETES'
  | 'CARDIOVASCULAR'
  | 'CHRONIC_RESPIRATORY'
  | 'KIDNEY_DISEASE'
  | 'WEIGHT'
  | 'PREGNANCY'
  | 'PEDIATRIC'
  | 'POST_HOSPITAL'
  | 'OTHER';

export interface PlanItem {
  type: MeasurementTypeCode;
  /** One of the two says how often. */
  per_day?: number;
  per_week?: number;
  /** Check times, "08:00", for what is measured every day. */
  times?: string[];
}

export interface MonitoringPlanRow {
  id: string;
  title: string | null;
  /** Who has made it. */
  author: string | null;
  instructions: string | null;
  items: PlanProgress[] | null;
}

export interface PlanProgress {
  type: string;
  per_day: number | null;
  per_week: number | null;
  done: number | null;
}
