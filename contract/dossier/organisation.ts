import type { DocumentParams, RequiredDocumentRow, SubmissionRow } from './documents';
import type { VerificationStatus } from './verification';

export interface OrganisationApplicationProcedures {
  my_organization_applications: { answer: OrganisationApplicationRow[] | null };
  /** Without an id it opens the application of a new organisation. */
  save_organization_application: {
    params: OrganisationApplicationParams;
    answer: { org_id: string; missing: string[] | null };
  };
  save_organization_contacts: { params: { p_org: string; p_contacts: ContactParams[] }; answer: null };
  submit_facility_license: { params: DocumentParams & { p_org_id: string }; answer: null };
  sign_organization_application: {
    params: { p_org: string; p_signatory_name: string; p_function: string };
    answer: null;
  };
  submit_organization_application: { params: { p_org: string }; answer: SubmissionRow };
}

export const organisationTypes = [
  'HOSPITAL',
  'CLINIC',
  'HEALTH_CENTER',
  'PHARMACY',
  'LABORATORY',
  'IMAGING_CENTER',
  'AMBULANCE_SERVICE',
  'INSURANCE',
  'MUTUAL',
] as const;
export type OrganisationType = (typeof organisationTypes)[number];

export interface OrganisationApplicationRow {
  org_id: string;
  type: string;
  status: VerificationStatus | null;
  /** Why it was refused or must be corrected. */
  rejection_reason: string | null;
  zone_code: string | null;
  legal_name: string;
  address: string | null;
  phone: string | null;
  registration_number: string | null;
  details: Record<string, unknown> | null;
  documents: RequiredDocumentRow[] | null;
}

export interface OrganisationApplicationParams {
  p_org: string | null;
  p_type: string;
  p_legal_name: string;
  p_zone_code: string | null;
  p_address: string | null;
  p_phone: string | null;
  p_registration_number: string | null;
  p_details: Record<string, unknown>;
}

export interface ContactParams {
  role: string;
  last_name: string;
  middle_name: string | null;
  first_name: string;
  function_title: string | null;
  phone: string | null;
  email: string | null;
}

export interface OrganisationApplicationTables {
  organization_contacts: OrganisationContactRow;
}

export interface OrganisationContactRow extends ContactParams {
  id: string;
  org_id: string;
}
