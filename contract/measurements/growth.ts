export interface GrowthProcedures {
  growth_chart: { params: { p_patient: string; p_indicator: GrowthIndicator }; answer: GrowthChartAnswer };
}

/** Weight, length or height, head circumference and BMI by age; weight by length before, by height after the second birthday. */
export type GrowthIndicator = 'WFA' | 'LHFA' | 'HCFA' | 'BFA' | 'WFL' | 'WFH';

export interface GrowthChartAnswer {
  /** Without sex at birth and date of birth there is no reference. */
  available: boolean;
  points: GrowthPoint[] | null;
  curves: GrowthCurvePoint[] | null;
  /** What x is: a length or height, or an age in days. */
  x_unit: 'CM' | 'DAYS';
  unit: string;
  preterm: boolean;
  sources: GrowthSource[] | null;
  date_of_birth: string | null;
}

export interface GrowthPoint {
  at: string | null;
  age_days: number;
  x: number;
  value: number | null;
  /** Null outside of the reference. */
  z: number | null;
  percentile: number | null;
  /** For the age since the day on which a preterm child was due. */
  z_corrected: number | null;
  corrected_age_days: number | null;
  trajectory_change: boolean;
}

export interface GrowthCurvePoint {
  x: number;
  sd_m3: number;
  sd_m2: number;
  median: number;
  sd_p2: number;
  sd_p3: number;
}

export interface GrowthSource {
  title: string;
  version: string;
  origin: string;
  commit: string;
}
