/** What nurses do and note at the bed of one patient. */
export interface NursingProcedures {
  /** The doses planned from so many hours before now to so many after. */
  patient_dose_schedule: {
    params: { p_patient: string; p_hours: number };
    answer: ScheduledDose[] | null;
  };
  /** What has to be looked at before a dose is given. */
  dose_safety_check: { params: { p_dose: string }; answer: DoseSafetyCheck | null };
  /** Records a dose once; whoever comes second is refused. */
  administer_dose: {
    params: { p_dose: string; p_given: boolean; p_at: string; p_reason: string | null };
    answer: null;
  };

  patient_handoffs: { params: { p_patient: string }; answer: HandoffRow[] | null };
  /** What was really recorded over the last hours. */
  handoff_prefill: { params: { p_patient: string; p_hours: number }; answer: HandoffPrefillRow };
  /** Answers the identifier of the hand-over. A validated one refuses changes. */
  save_handoff: {
    params: {
      /** Null for a new one. */
      p_id: string | null;
      p_patient: string;
      p_content: Record<HandoffSection, string>;
      p_validate: boolean;
      p_hours: number;
      p_ai: boolean;
    };
    answer: string;
  };
}

export type DoseStatus = 'SCHEDULED' | 'TAKEN' | 'TAKEN_LATE' | 'SKIPPED' | 'MISSED';

/** Whether it can still be recorded: late is better than never. */
export const isOpenDose = (status: string): boolean => status === 'SCHEDULED' || status === 'MISSED';

/** How far from its hour a dose is on time. Later it is late, and as long as nobody has recorded it, missed. */
export const onTimeHours = 2;

export interface ScheduledDose {
  dose_id: string;
  status: DoseStatus;
  medication: string | null;
  strength: string | null;
  scheduled_at: string;
  dose: string | null;
  /** The name of whoever recorded it. */
  recorded_by: string | null;
  skip_reason: string | null;
}

export type DoseWarning = 'PLAN_NOT_ACTIVE' | 'ALREADY_RECORDED' | 'TOO_EARLY';

export interface DoseSafetyCheck {
  patient: { name: string | null; birth_date: string | null } | null;
  medication: string | null;
  strength: string | null;
  form: string | null;
  dose: string | null;
  frequency: string | null;
  scheduled_at: string;
  allergies: { substance: string; reaction: string | null }[] | null;
  warnings: DoseWarning[] | null;
  /** The medicine's name resembles a known allergy. */
  allergy_match: boolean;
}

export type HandoffSection = 'state' | 'vitals' | 'care_done' | 'meds_given' | 'incidents' | 'todo';

export interface HandoffRow {
  author: string;
  status: 'DRAFT' | 'VALIDATED';
  validated_at: string | null;
  created_at: string;
  content: Partial<Record<HandoffSection, string>> | null;
}

export type HandoffPrefillRow = Record<
  'vitals' | 'care_done' | 'care_not_done' | 'meds_given' | 'incidents' | 'todo',
  string[] | null
>;
