import type { CareRole } from './care_team';
/** From then on somebody decides alone, also about her record, and nobody acts for her any more. */
export const fullAge = 18;

export interface FamilyProcedures {
  my_represented_patients: { answer: RepresentedPatient[] | null };
  register_minor: { params: MinorParams; answer: { patient_id: string } };
  claim_record_at_majority: {
    params: { p_record_number: string; p_date_of_birth: string };
    answer: { ok: boolean };
  };
  child_care_overview: { params: { p_patient: string }; answer: ChildCareOverviewRow };
}

export type Relationship = 'PARENT' | 'LEGAL_GUARDIAN' | 'OTHER_LEGAL_REPRESENTATIVE';

/** How far an agent has got with the proof of the link. */
export type LinkStatus = 'PENDING' | 'VERIFIED' | 'REJECTED' | 'ENDED';

export interface RepresentedPatient {
  patient_id: string;
  full_name: string | null;
  date_of_birth: string;
  relationship: Relationship | null;
  status: LinkStatus | null;
  rejection_reason: string | null;
  record_number: string | null;
  /** The day on which the child comes of age and the link ends. */
  majority_on: string | null;
}

export interface MinorParams {
  p_full_name: string;
  p_date_of_birth: string;
  p_relationship: Relationship;
  /** In the bucket "compliance-documents". */
  p_proof_path: string;
  p_sex: 'FEMALE' | 'MALE' | 'UNDISCLOSED';
}

export interface ChildCareOverviewRow {
  team: { name: string | null; care_role: CareRole }[] | null;
  requests: { id: string; doctor_name: string | null; status: string; reason: string | null }[] | null;
}

export interface FamilyTables {
  majority_claims: { id: string; status: string; created_at: string; reason: string | null };
}
