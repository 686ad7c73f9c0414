/** What an applicant chooses from, before she has an account as well. */

export interface ReferenceProcedures {
  facility_search: { params: { p_q: string; p_limit: number }; answer: FacilityRow[] | null };
}

export interface ReferenceRequests {
  /** The same search for who isn't signed in. */
  'GET /reference/facilities?q={q}': { answer: FacilityRow[] | null };
}

export interface FacilityRow {
  id: string;
  name: string;
  type: string | null;
  city: string | null;
  /** Whether the facility's own registration is complete. */
  verified: boolean;
}

export interface ReferenceTables {
  specialties: SpecialtyRow;
  specialty_areas: SpecialtyAreaRow;
  training_fields: TrainingFieldRow;
  diploma_types: DiplomaTypeRow;
  training_institutions: TrainingInstitutionRow;
  training_units: TrainingUnitRow;
}

interface NamedRow {
  code: string;
  name_fr: string;
  name_en: string;
  /** The highest comes first. */
  sort: number | null;
  active: boolean;
}

export interface SpecialtyRow extends NamedRow {}

export interface SpecialtyAreaRow extends NamedRow {
  specialty_code: string;
  /** An official title, not only an interest. */
  recognized: boolean;
}

export interface TrainingFieldRow extends NamedRow {}

export interface DiplomaTypeRow extends NamedRow {
  nature: string;
  /** The codes of the fields in which it is awarded. */
  fields: string[] | null;
}

export interface TrainingInstitutionRow {
  code: string;
  country: string;
  name: string;
  acronym: string | null;
  city: string | null;
  kind: string;
  /** "OFFICIAL" when an official source names it. */
  status: string;
  active: boolean;
}

export interface TrainingUnitRow {
  code: string;
  institution_code: string;
  name: string;
  kind: string;
  /** What is taught there; anything when it is empty. */
  fields: string[] | null;
  active: boolean;
}
