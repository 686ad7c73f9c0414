/** Beyond it a child has long been born; in days since the last period began. */
export const longestPregnancy = 300;
/** From the first day of the last period to the day on which a child is due. */
export const dueAfter = 280;
/** Whoever is born earlier is premature. */
export const fullTerm = 37 * 7;
/** Whether a woman of that age, in years, is asked for a pregnancy of which nobody knows. */
export const mayBePregnantAt = (age: number): boolean => age >= 12 && age <= 55;
/** For so many days of her life the weeks that were missing are taken off her age. */
export const correctedUntil = 730;

/**
 * What professionals write down about a pregnancy. Its texts are "" where nothing was typed. What the overview doesn't
 * give back in a field of its own also stands in words in `observations`, `mother_observations`, `newborn_observations`
 * and `mother_outcome`.
 */
export interface PregnancyProcedures {
  pregnancy_overview: { params: { p_patient: string }; answer: PregnancySummary[] | null };
  open_pregnancy: { params: { p_patient: string; p: NewPregnancy }; answer: null };
  add_prenatal_visit: { params: { p_pregnancy: string; p: PrenatalVisit }; answer: null };
  add_labour_observation: { params: LabourObservation & { p_pregnancy: string }; answer: null };
  /** Each newborn gets a record of her own; a stillborn child isn't among them. */
  record_delivery: { params: { p_pregnancy: string; p: Delivery }; answer: null };
  add_postnatal_visit: { params: { p_pregnancy: string; p: PostnatalVisit }; answer: null };
}

/** What a record lacks, and what is overdue. */
export type PregnancyGap =
  'LMP_DATE' | 'EDD' | 'GRAVIDA' | 'NO_PRENATAL_VISIT' | 'NEXT_VISIT_PASSED' | 'NO_POSTNATAL_VISIT';

export type DueDateMethod = 'LMP' | 'ULTRASOUND' | 'CLINICAL' | 'OTHER';

export interface NewPregnancy {
  lmp_date: string;
  /** "" where it follows from the last period. */
  edd: string;
  edd_method: DueDateMethod;
  gravida: string;
  para: string;
  obstetric_history: string;
  risk_factors: string[];
}

/** Its numbers travel as texts, with a point. */
export interface PrenatalVisit {
  weight_kg: string;
  bp_systolic: string;
  bp_diastolic: string;
  fundal_height_cm: string;
  fetal_heart_rate: string;
  urine_protein: string;
  complaints: string;
  observations: string;
  exams_requested: string;
  treatments: string;
  next_visit_on: string;
  /** Null where nobody has said. */
  fetal_movements: boolean | null;
  edema: boolean | null;
}

export type LabourObservationKind =
  | 'MATERNAL_VITALS'
  | 'CERVIX'
  | 'CONTRACTIONS'
  | 'FETAL_HEART'
  | 'MEMBRANES'
  | 'INTERVENTION'
  | 'DECISION'
  | 'EVENT'
  | 'HANDOVER';

export type MotherValue = 'bp_systolic' | 'bp_diastolic' | 'heart_rate' | 'temperature';
export type LabourValue = MotherValue | 'dilation_cm' | 'contractions_per_10min' | 'fetal_heart_rate';
export type NewbornValue = 'nb_temperature' | 'nb_heart_rate' | 'nb_respiratory_rate' | 'nb_weight_g';

/** Only what was measured stands in it. */
export type Values<Name extends string> = Partial<Record<Name, number>>;

/** It is filed under the time at which it arrives. */
export interface LabourObservation {
  p_kind: LabourObservationKind;
  p_note: string;
  p_values: Values<LabourValue>;
}

export type DeliveryMode = 'VAGINAL' | 'ASSISTED_VAGINAL' | 'CAESAREAN' | 'OTHER';
export type NewbornSex = 'FEMALE' | 'MALE' | 'INTERSEX' | 'UNDISCLOSED';

export interface Delivery {
  delivered_at: string;
  mode: DeliveryMode;
  mother_outcome: string;
  notes: string;
  newborns: Newborn[];
}

export interface Newborn {
  sex: NewbornSex;
  birth_weight_g: number | null;
  apgar_1: number | null;
  apgar_5: number | null;
  notes: string;
}

export type InfantFeeding = 'EXCLUSIVE_BREASTFEEDING' | 'MIXED' | 'FORMULA' | 'OTHER';

export interface PostnatalVisit {
  mother_observations: string;
  newborn_patient_id: string | null;
  newborn_observations: string;
  feeding: InfantFeeding | null;
  advice_given: string;
  danger_signs_explained: boolean;
  next_visit_on: string;
  mother_values: Values<MotherValue>;
  newborn_values: Values<NewbornValue>;
}

export interface PregnancySummary {
  id: string | number;
  /** "ONGOING", "DELIVERED", or how else it has ended. */
  status: string | null;
  /** Whole days since the last period; of a birth, on its day. */
  gestational_days: number | null;
  lmp_date: string | null;
  edd: string | null;
  edd_method: string | null;
  gravida: string | number | null;
  para: string | number | null;
  risk_factors: string[] | null;
  obstetric_history: string | null;
  /** Sentences of the backend, the gravest first. */
  alerts: { why: string }[] | null;
  /** What the record lacks, and what is overdue. */
  missing: PregnancyGap[] | null;
  visits: PrenatalVisitRow[] | null;
  labour: LabourObservationRow[] | null;
  delivery: DeliveryRow | null;
  newborns: NewbornRow[] | null;
  postnatal: PostnatalVisitRow[] | null;
}

export interface PrenatalVisitRow {
  visit_at: string;
  author: string | null;
  bp_systolic: number | null;
  bp_diastolic: number | null;
  weight_kg: number | null;
  fundal_height_cm: number | null;
  fetal_heart_rate: number | null;
  observations: string | null;
  next_visit_on: string | null;
}

export interface LabourObservationRow {
  observed_at: string;
  kind: string;
  obs_values: Record<string, number> | null;
  note: string | null;
}

export interface DeliveryRow {
  delivered_at: string;
  mode: string;
  attendant: string | null;
  mother_outcome: string | null;
}

export interface NewbornRow {
  /** Her own record. */
  patient_id: string;
  label: string | null;
  sex: string;
  birth_weight_g: number | null;
  apgar_1: number | null;
  apgar_5: number | null;
}

export interface PostnatalVisitRow {
  visit_at: string;
  mother_observations: string | null;
  newborn_observations: string | null;
  danger_signs_explained: boolean;
}
