import type { DirectoryRow } from '../care_team';

/** Who treats cancer, and where it is looked for. All of them have been verified. */
export interface OncologyNetworkProcedures {
  onco_specialty_list: { params: { p_lang: 'fr' | 'en' }; answer: OncologySpecialtyRow[] | null };
  onco_specialists: {
    params: { p_onco: string; p_lang: 'fr' | 'en' };
    answer: { items: OncologySpecialistRow[] | null; linked: boolean };
  };
  onco_exam_centers: { params: { p_kind: ExamKind }; answer: ExamCentreRow[] | null };
  onco_network: {
    params: { p_q: string | null; p_lang: 'fr' | 'en' };
    answer: { specialists: OncologySpecialistRow[] | null; facilities: OncologyFacility[] | null };
  };
}

export interface OncologySpecialtyRow {
  code: string;
  name: string;
  /** Doctors of the directory can have it. */
  linked: boolean;
}

/** A doctor of the directory, with what she does against cancer. */
export interface OncologySpecialistRow extends DirectoryRow {
  /** The names of her oncology specialties. */
  onco: string[] | null;
  accepting_patients: boolean | null;
}

export type ExamKind = 'IMAGING' | 'LAB';

export interface ExamCentreRow {
  name: string;
  city: string | null;
  address: string | null;
  phone: string | null;
}

export interface OncologyFacility {
  name: string;
  /** In words. */
  type: string | null;
  address: string | null;
  city: string | null;
  opening_hours: string | null;
  /** How many doctors of the network work there. */
  specialists: number | null;
  phone: string | null;
}
