/** In days; what an estimate rests on until her own cycles are known. */
export const usualCycle = 28;

/** Both are about the signed-in woman herself. */
export interface CycleProcedures {
  cycle_report: { params: { p_months: number }; answer: CycleReport | null };
  /** Without `p_on` the day is no longer one of her period; the flow is then null. */
  set_menstrual_day: {
    params: { p_day: string; p_on: boolean; p_flow: MenstrualFlow | null; p_pain: boolean };
    answer: null;
  };
}

export type MenstrualFlow = 'SPOTTING' | 'LIGHT' | 'MEDIUM' | 'HEAVY';

export interface CycleReport {
  /** Every day that she has logged; all the rest is made of the periods of the chosen months. */
  days: { day: string }[] | null;
  next_start: string | null;
  next_end: string | null;
  fertile_start: string | null;
  fertile_end: string | null;
  ovulation: string | null;
  avg_cycle: number | null;
  avg_period: number | null;
  shortest: number | null;
  longest: number | null;
  periods: PeriodRow[] | null;
  flags: CycleFlagRow[] | null;
  recommendations: CycleRecommendation[] | null;
}

export interface PeriodRow {
  start: string;
  end: string;
  length: number;
  /** Days until the next one begins; null for the last. */
  cycle: number | null;
}

/** What should be looked at. */
export type CycleFlag =
  'SHORT_CYCLE' | 'LONG_CYCLE' | 'IRREGULAR' | 'LONG_PERIOD' | 'HEAVY_FLOW' | 'NO_PERIOD' | 'LATE';

/** By its key the application knows the sentence. */
export type CycleRecommendation =
  | 'recoStartLogging'
  | 'recoMoreData'
  | 'recoRegular'
  | 'recoSeeDoctor'
  | 'recoPregnancyTest'
  | 'recoAnemia'
  | 'recoNotContraception';

export interface CycleFlagRow {
  code: CycleFlag;
  value: number | null;
  limit: number | null;
}
