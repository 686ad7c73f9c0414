/** In characters. */
export const longestQuestion = 4000;

export interface AssistantProcedures {
  ai_provider_available: { answer: boolean };
  request_ai_assistance: {
    params: { p_patient: string; p_task: AiTask; p_purpose: string; p_user_input: string | null };
    answer: AiRequestAnswer;
  };
  /** What came of the latest request for the same task and the same text; null when there was none. */
  my_ai_assist: {
    params: { p_patient: string; p_task: AiTask; p_subject: string | null };
    answer: AiAssistRow | null;
  };
  /** Without a patient it is the caller's own record. */
  set_ai_self_use: { params: { p_patient: string | null; p_enabled: boolean }; answer: null };
}

export interface AssistantTables {
  ai_self_use_settings: { patient_id: string; enabled: boolean };
  ai_requests: AiRequestRow;
}

/** What the assistant advises somebody to do about her symptoms. */
export type Orientation = 'EMERGENCY' | 'SEE_DOCTOR_SOON' | 'CONTACT_YOUR_DOCTOR' | 'SELF_CARE_ADVICE';

export type AiTask =
  | 'SYMPTOM_STRUCTURING'
  | 'ADHERENCE_INSIGHT'
  | 'MEASUREMENT_TRENDS'
  | 'LAB_EXPLANATION'
  | 'PHOTO_CASE_HELP'
  | 'CYCLE_INSIGHT'
  | 'PRENATAL_SUMMARY'
  | 'PRESCRIPTION_CHECK'
  | 'PRESCRIPTION_EXPLANATION'
  | 'NURSING_HANDOFF'
  | 'PREHOSPITAL_HANDOVER';

export type AiRequestStatus = 'PENDING' | 'PROCESSING' | 'COMPLETED' | 'FAILED' | 'REFUSED';

export interface AiRequestAnswer {
  status: AiRequestStatus;
  /** "AI_SELF_USE_NOT_ENABLED", "AI_PROVIDER_NOT_CONFIGURED" or any other code of a refusal. */
  reason: string | null;
}

export interface AiAssistRow {
  status: AiRequestStatus;
  output: AiOutputRow | null;
}

export interface AiRequestRow {
  id: string;
  patient_id: string;
  task: AiTask;
  status: AiRequestStatus;
  refusal_reason: string | null;
  user_input: string | null;
  created_at: string;
  is_simulated: boolean;
  ai_outputs(): AiOutputRow[];
}

export interface AiOutputRow {
  /** Any JSON value, as the model made it. */
  content: unknown;
  explanation: string | null;
  limitations: string | null;
  /** There may be signs of an emergency. */
  urgent_orientation: boolean;
  is_simulated: boolean;
}
