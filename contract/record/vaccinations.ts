/** In characters. */
export const longestDeferralReason = 500;

export interface VaccinationProcedures {
  patient_vaccination_plan: { params: { p_patient: string }; answer: VaccinationPlanRow };
  record_vaccination: { params: VaccinationParams; answer: null };
  record_vaccination_deferral: { params: DeferralParams; answer: null };
  birth_info: { params: { p_patient: string }; answer: BirthInfoRow };
  /** What a professional has entered can be changed by professionals alone. */
  save_birth_record: { params: { p_patient: string; p_data: BirthRecordParams }; answer: null };
}

export interface VaccinationPlanRow {
  /** The official schedule; null while there is none. */
  schedule: { name: string; version: string; source: string } | null;
  date_of_birth: string | null;
  doses: VaccinationDoseRow[] | null;
  other_vaccinations: { name: string; dose: string | null; on: string; center: string | null }[] | null;
}

export type PlannedDoseStatus =
  | 'DONE'
  | 'DEFERRED'
  | 'WAITING_PREVIOUS_DOSE'
  | 'PAST_CATCH_UP_LIMIT'
  | 'UPCOMING'
  | 'DUE_SOON'
  | 'DUE'
  | 'OVERDUE';

export interface VaccinationDoseRow {
  vaccine_code: string;
  dose_number: number;
  name_fr: string;
  name_en: string;
  dose_label: string | null;
  /** A `PlannedDoseStatus`, or one that a newer backend knows. */
  status: string;
  due_on: string | null;
  /** Late, but still to be had. */
  catch_up: boolean;
  given: GivenDoseRow | null;
  deferral: { kind: string; reason: string; until: string | null } | null;
}

export interface GivenDoseRow {
  on: string;
  lot: string | null;
  center: string | null;
  by: string | null;
  /** "CONFIRMED" when a professional has entered or confirmed it. */
  verification: string | null;
}

interface DoseParams {
  p_patient: string;
  p_vaccine_code: string;
  p_dose_number: number;
}

export interface VaccinationParams extends DoseParams {
  p_administered_on: string;
  p_lot: string | null;
  p_center: string | null;
  p_administered_by_name: string | null;
}

export interface DeferralParams extends DoseParams {
  p_kind: 'DEFERRAL' | 'CONTRAINDICATION';
  p_reason: string;
  p_until: string | null;
}

export interface BirthRecordParams {
  gestational_age_days: number | null;
  birth_weight_g: number | null;
  birth_length_cm: number | null;
  birth_head_circ_cm: number | null;
  apgar_1: number | null;
  apgar_5: number | null;
  apgar_10: number | null;
  neonatal_history: string;
}

export interface BirthInfoRow extends Omit<BirthRecordParams, 'neonatal_history'> {
  neonatal_history: string | null;
  preterm: boolean | null;
  corrected_age_days: number | null;
}
