import type { DocumentParams, RequiredDocumentRow, SubmissionRow } from './documents';
import type { VerificationStatus } from './verification';

/** Nobody who works today has begun or finished training before. */
export const firstWorkingYear = 1950;

export interface ProfessionalApplicationProcedures {
  my_professional_application: { answer: ProfessionalApplicationRow };
  save_professional_application: {
    params: ProfessionalApplicationParams;
    answer: { missing: string[] | null };
  };
  submit_professional_credential: { params: DocumentParams; answer: null };
  submit_professional_application: { answer: SubmissionRow };
  my_professional_extras: { params: { p_lang: 'fr' | 'en' }; answer: ProfessionalExtras | null };
  save_professional_extras: { params: { p: ProfessionalExtrasParams }; answer: ProfessionalExtras };
}

/** Before the first save there is nothing but `exists: false`. */
export interface ProfessionalApplicationRow {
  exists: boolean;
  status: VerificationStatus | null;
  rejection_reason: string | null;
  license_number: string | null;
  licensing_body: string | null;
  specialty: string | null;
  zone_code: string | null;
  languages: string[] | null;
  details: Record<string, unknown> | null;
  documents: RequiredDocumentRow[] | null;
}

export interface ProfessionalApplicationParams {
  p_profession: string;
  p_license_number: string | null;
  p_licensing_body: string | null;
  /** Of doctors. */
  p_specialty: string | null;
  p_zone_code: string | null;
  p_languages: string[];
  p_details: Record<string, unknown>;
}

/** What is left out stays as it was. */
export interface ProfessionalExtrasParams {
  /** A calendar day; without it the year alone may be known. */
  practice_start_date?: string | null;
  practice_start_year?: number | null;
  affiliations?: WorkplaceParams[];
  specialties?: SpecialtyEntry[];
  /** All but those that have been verified. */
  education?: EducationEntry[];
}

/** A facility of the platform by its id, or another one by its name. */
export interface WorkplaceParams {
  org_id?: string | null;
  other_name?: string | null;
  other_city?: string | null;
  other_type?: string | null;
  member_number?: string | null;
  is_primary: boolean;
}

export interface SpecialtyEntry {
  code: string;
  is_primary: boolean;
  areas: string[];
  complementary?: string | null;
}

/** Codes of the catalogue of training, or the person's own words. */
export interface EducationEntry {
  id?: string | null;
  country: string;
  field_code: string | null;
  field_other?: string | null;
  diploma_code: string | null;
  diploma_other?: string | null;
  institution_code?: string | null;
  institution_other?: string | null;
  unit_code?: string | null;
  unit_other?: string | null;
  year: number | null;
  diploma_number?: string | null;
  missing_details?: string | null;
}

export interface ProfessionalExtras {
  profession: string;
  license_number: string | null;
  license_verified: boolean;
  /** The platform's own number. */
  tuvela_number: string | null;
  practice_start_date: string | null;
  practice_start_year: number | null;
  specialties: Required<SpecialtyEntry>[];
  education: EducationRow[];
  affiliations: WorkplaceRow[];
}

/** With the names behind its codes. */
export interface EducationRow extends Required<EducationEntry> {
  id: string;
  status: 'VERIFIED' | 'REJECTED' | null;
  institution: string | null;
  unit: string | null;
  field: string | null;
  diploma: string | null;
}

export interface WorkplaceRow extends Required<WorkplaceParams> {
  name: string;
  type: string | null;
  city: string | null;
  /** "CONFIRMED" once the facility has said so too. */
  status: string | null;
}
